// Where the message list stands. The content area is laid out from its bottom, so by itself it stays at the newest
// message and takes older ones without moving. Further up, this holds the row that is being read in its place,
// whatever grows or shrinks below it: many iPhones do not do that themselves.
import { onBeforeUnmount, onMounted, type Ref, ref } from 'vue';

/** The height of the mark at the bottom of the list. */
const nearBottom = 12;
/** Of the older rows, after a page more. */
const strip = 66;

export function useScrolling(list: Ref<HTMLElement | undefined>) {
  const IsScrolledDown = ref(true);
  let area: Element | null | undefined;
  let held: { row: Element; top: number } | undefined;

  /** Where the row would stand on the screen with the area at its bottom: scrolling does not change that. */
  const topOf = (row: Element, within: Element) =>
    row.getBoundingClientRect().top + within.scrollTop - within.parentElement!.getBoundingClientRect().top;

  /** Runs between a change and its painting. */
  function hold() {
    if (!area || !list.value) return;
    if (held?.row.isConnected) {
      const moved = topOf(held.row, area) - held.top;
      if (Math.abs(moved) >= 0.5) area.scrollTop += moved;
    }
    IsScrolledDown.value = area.scrollTop > -nearBottom;
    const { top, height } = area.getBoundingClientRect();
    const page = !IsScrolledDown.value && partAt(list.value, top + height / 2);
    const row = page && partAt(page, top + height / 2);
    held = row ? { row, top: topOf(row, area) } : undefined;
  }

  function moveBy(distance: number) {
    if (area) area.scrollTop += distance;
    held = undefined;
    hold();
  }

  const sizes = new ResizeObserver(hold);
  onMounted(() => {
    area = list.value?.closest('.content');
    if (!area || !list.value) return;
    area.addEventListener('scroll', hold, { passive: true });
    sizes.observe(area);
    sizes.observe(list.value);
  });
  onBeforeUnmount(() => {
    area?.removeEventListener('scroll', hold);
    sizes.disconnect();
  });

  return {
    IsScrolledDown,
    moveBy,
    ScrollDOWN: () => moveBy(area?.scrollHeight ?? 0),
    /** Brings a row back that is wholly out of sight. */
    keepInSight(ElementId: string) {
      const row = document.getElementById(ElementId);
      if (!row || !area) return;
      const [at, view] = [row.getBoundingClientRect(), area.getBoundingClientRect()];
      if (at.bottom < view.top || at.top > view.bottom) moveBy(at.top - view.top);
    },
    /** Brings the row at this position, counted from the newest, to the top. */
    ScrollListToAddedPositions(PositionsAdded: number) {
      const row = list.value?.querySelectorAll('.chat-line')[PositionsAdded - 1];
      if (row && area) moveBy(row.getBoundingClientRect().top - area.getBoundingClientRect().top - strip);
    },
  };
}

/** Pages and their rows run from the bottom upwards: the first that begins above this height. */
function partAt({ children: parts }: Element, height: number): Element | undefined {
  let [low, high] = [0, parts.length - 1];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (parts[middle].getBoundingClientRect().top <= height) high = middle;
    else low = middle + 1;
  }
  return parts[low];
}
