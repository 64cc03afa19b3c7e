// Drawings that take the colours of the page, and so stand in it.
import type { FunctionalComponent } from 'vue';

/**
 * Left leaf first, then the right one; the mark picks its colours by this order. Both start and
 * end at 13, 23.5, the foot of the V, and are drawn for a view box of 26.
 */
const leaves = [
  'M13 23.5C5.5 21.5 1.8 14.2 2.6 4.2 9.8 6.4 13.4 13 13 23.5Z',
  'M13 23.5C12.7 14.6 16.4 8.6 23.8 6.6 24.2 15.2 20.6 21.4 13 23.5Z',
];

/** The V of two leaves. On plum, set `--v-brand-fill` to white around it. */
export const BrandMark: FunctionalComponent<{ size?: number }> = ({ size = 26 }) => (
  <svg class="art" width={size} height={size} viewBox="0 0 26 26" aria-hidden="true">
    <path d={leaves[0]} fill="var(--v-brand-fill)" />
    <path d={leaves[1]} fill="var(--v-leaf)" />
  </svg>
);
// Declared without a type or a default. The 26 comes from the destructuring above, which fills in
// for undefined but not for null.
BrandMark.props = ['size'];

/** The mark of a like: the brand's leaves when given, else their outline. */
export const Vorje: FunctionalComponent<{ isGiven: boolean }> = ({ isGiven }) =>
  isGiven ? (
    <BrandMark />
  ) : (
    <svg class="art" width="26" height="26" viewBox="0 0 26 26" aria-hidden="true">
      <g fill="none" stroke="currentColor" stroke-width="1.7" stroke-linejoin="round">
        <path d="M13 23C6 21 2.9 14 3.5 5.2 9.9 7.4 13.3 13.4 13 23Z" />
        <path d="M13 23C12.8 15 16.2 9.6 22.9 7.7 23.1 15 20 21 13 23Z" />
      </g>
    </svg>
  );
// Unlike a list of names, the Boolean type makes Vue turn a missing attribute into false and a
// bare `isGiven` into true.
Vorje.props = { isGiven: Boolean };

/**
 * Later shapes cover earlier ones, so the order is part of the drawing: the pot's rim, from 43.5
 * to 48.5, hides the point at 45 where the leaves meet. The pot ends at 46 + 14.5 = 60.5, exactly
 * the upper edge of the shelf board, whose line is 5 wide around 63. Move one and the other has to
 * follow. The colours are page variables, so the picture changes with them.
 */
export const EmptyShelf: FunctionalComponent = () => (
  <svg class="art" width="168" height="112" viewBox="0 0 168 112" aria-hidden="true">
    <ellipse cx="84" cy="106" rx="74" ry="5" fill="var(--v-sunk)" />
    <path d="M36 98v8M132 98v8" stroke="var(--v-line)" stroke-width="5" stroke-linecap="round" />
    <rect
      x="22"
      y="8"
      width="124"
      height="91"
      rx="9"
      fill="var(--v-surface)"
      stroke="var(--v-line)"
      stroke-width="2.5"
    />
    <path d="M22 63h124" stroke="var(--v-line)" stroke-width="5" />
    <rect x="34" y="68" width="22" height="9" rx="2.5" fill="var(--v-brand-soft)" />
    <rect x="112" y="68" width="22" height="9" rx="2.5" fill="var(--v-brand-soft)" />
    <path d="M84 45C75.5 42.7 71.3 34.5 72.2 23.2 80.3 25.7 84.4 33.2 84 45Z" fill="var(--v-brand)" />
    <path d="M84 45C83.7 35 87.9 28.2 96.2 26 96.7 35.6 92.6 42.6 84 45Z" fill="var(--v-leaf)" />
    <path d="M74.5 46h19l-2.6 14.5H77.1Z" fill="var(--v-tertiary)" />
    <rect x="72.5" y="43.5" width="23" height="5" rx="2" fill="var(--v-tertiary)" />
    <path d="M75 49.5h18" stroke="var(--v-surface)" stroke-width="1.2" opacity=".45" />
  </svg>
);
