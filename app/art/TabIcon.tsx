// The bottom bar's icons: outlined, and filled for the tab that is open.
import type { FunctionalComponent, VNode } from 'vue';

/**
 * Given to a group, these attributes are inherited by the shapes inside it; given to a single
 * path, they act on it directly. With no fill only the contour shows, in the text colour around
 * the icon. Widths are in units of the 24-unit view box: 1.9 drawn at 26 pixels comes to about
 * 2.06 pixels.
 */
const line = {
  fill: 'none',
  stroke: 'currentColor',
  'stroke-width': 1.9,
  'stroke-linecap': 'round',
  'stroke-linejoin': 'round',
} as const;
/**
 * Under the even-odd rule a shape inside another one of the same path becomes a hole. That is how
 * text lines and ticks are cut out of a filled icon, letting the background through. Without the
 * rule, inner shapes drawn in the same direction as the outer one would be painted over.
 */
const full = { fill: 'currentColor', 'fill-rule': 'evenodd' } as const;

const outlined = {
  news: () => (
    <g {...line}>
      <rect x="3.5" y="4.5" width="17" height="15" rx="3.5" />
      <path d="M7.5 9h9M7.5 12.5h9M7.5 16h5" />
    </g>
  ),
  chat: () => (
    <g {...line}>
      <path d="M7 4.5h10A3.5 3.5 0 0 1 20.5 8v6a3.5 3.5 0 0 1-3.5 3.5h-5.5L7 21v-3.5A3.5 3.5 0 0 1 3.5 14V8A3.5 3.5 0 0 1 7 4.5Z" />
      <path d="M8 9.5h8M8 13h5" />
    </g>
  ),
  planning: () => (
    <g {...line}>
      <rect x="3.5" y="5" width="17" height="15.5" rx="3.5" />
      <path d="M8 3v3.5M16 3v3.5M3.7 10h16.6M9 15l2 2 4-4" />
    </g>
  ),
  documents: () => (
    <path
      {...line}
      d="M3.5 8A3 3 0 0 1 6.5 5h3.2c.8 0 1.5.3 2 .9L13 7.5h4.5a3 3 0 0 1 3 3V16a3 3 0 0 1-3 3h-11a3 3 0 0 1-3-3Z"
    />
  ),
  settings: () => (
    <g {...line}>
      <path d="M4 8h8M18.5 8H20M4 16h1.5M12 16h8" />
      <circle cx="15.2" cy="8" r="2.7" />
      <circle cx="8.8" cy="16" r="2.7" />
    </g>
  ),
};
/**
 * Taken from the keys of the outlined set, so a new icon begins there. The type of the filled set
 * then demands a drawing under the same name.
 */
export type TabIconName = keyof typeof outlined;

const filled: Record<TabIconName, () => VNode> = {
  // The bars repeat the outlined text lines as closed shapes: a stroke 1.9 wide at height 9 covers
  // 8.05 to 9.95, just where the first bar begins and ends.
  news: () => (
    <path
      {...full}
      d="M6.8 3.6h10.4a4.2 4.2 0 0 1 4.2 4.2v8.4a4.2 4.2 0 0 1-4.2 4.2h-10.4a4.2 4.2 0 0 1-4.2-4.2v-8.4a4.2 4.2 0 0 1 4.2-4.2ZM7.5 8.05h9a.95.95 0 0 1 0 1.9h-9a.95.95 0 0 1 0-1.9ZM7.5 11.55h9a.95.95 0 0 1 0 1.9h-9a.95.95 0 0 1 0-1.9ZM7.5 15.05h5a.95.95 0 0 1 0 1.9h-5a.95.95 0 0 1 0-1.9Z"
    />
  ),
  chat: () => (
    <path
      {...full}
      d="M7 3.6h10A4.4 4.4 0 0 1 21.4 8v6a4.4 4.4 0 0 1-4.4 4.4h-5.2L7.2 22a.8.8 0 0 1-1.1-.7v-3A4.4 4.4 0 0 1 2.6 14V8A4.4 4.4 0 0 1 7 3.6ZM8 8.55h8a.95.95 0 0 1 0 1.9h-8a.95.95 0 0 1 0-1.9ZM8 12.05h5a.95.95 0 0 1 0 1.9h-5a.95.95 0 0 1 0-1.9Z"
    />
  ),
  // The two pins are strokes of their own because they stand out above the body, which begins at
  // 4.1 while they start at 2.8. In the body's path they could not be open lines.
  planning: () => (
    <>
      <path
        {...full}
        d="M6.8 4.1h10.4a4.2 4.2 0 0 1 4.2 4.2v8.9a4.2 4.2 0 0 1-4.2 4.2h-10.4a4.2 4.2 0 0 1-4.2-4.2v-8.9a4.2 4.2 0 0 1 4.2-4.2ZM3.5 8.75h17a.95.95 0 0 1 0 1.9h-17a.95.95 0 0 1 0-1.9ZM9.372 14.328 10.9 15.857l3.728-3.729a.95.95 0 0 1 1.344 1.344L10.9 18.543l-2.872-2.871a.95.95 0 0 1 1.344-1.344Z"
      />
      <path stroke="currentColor" stroke-width="2.2" stroke-linecap="round" d="M8 2.8v3.5M16 2.8v3.5" />
    </>
  ),
  documents: () => (
    <path
      {...full}
      d="M2.6 8A3.9 3.9 0 0 1 6.5 4.1h3.2c1 0 2 .5 2.7 1.2l1.1 1.3h4a3.9 3.9 0 0 1 3.9 3.9V16a3.9 3.9 0 0 1-3.9 3.9h-11A3.9 3.9 0 0 1 2.6 16Z"
    />
  ),
  // The width after the spread replaces the 1.9 from it, so the order of the attributes counts.
  // The knobs cover the gaps in the lines: the upper one reaches from 11.7 to 18.7, over ends at
  // 12 and 18.5.
  settings: () => (
    <>
      <path {...line} stroke-width={2.6} d="M4 8h8M18.5 8H20M4 16h1.5M12 16h8" />
      <circle cx="15.2" cy="8" r="3.5" fill="currentColor" />
      <circle cx="8.8" cy="16" r="3.5" fill="currentColor" />
    </>
  ),
};

export const TabIcon: FunctionalComponent<{ name: TabIconName; isActive: boolean }> = ({
  name,
  isActive,
}) => (
  <svg class="art" width="26" height="26" viewBox="0 0 24 24" aria-hidden="true">
    {(isActive ? filled : outlined)[name]()}
  </svg>
);
// Names given as a list get no conversion to Boolean in Vue: a bare `isActive` attribute would
// arrive as an empty string and choose the outline. Pass a real true or false.
TabIcon.props = ['name', 'isActive'];
