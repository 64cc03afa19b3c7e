// Where the message list stands. The content area is laid out from its bottom, so by itself it stays at the newest
// message and takes older ones without moving. Further up, this holds the row that is being read in its place,
// whatever grows or shrinks below it: many iPhones do not do that themselves.
import { onBeforeUnmount, onMounted, type Ref, ref } from 'vue';

/** The height of the mark at the bottom of the list. */
const nearBottom = 12;
/** What the user moves a list with. */
const touches = ['touchstart', 'wheel'];
/** Of the older rows, after a page more. */
const strip = 66;

interface Place {
  ConversationId: number;
  /** Of the element of the row that was being read. */
  id: string;
  top: number;
  /** So many rows there were. */
  count: number;
}
/** Where the last conversation was left; nothing after its newest message. */
let left: Place | undefined;
export const placeLeftIn = (ConversationId: number) =>
  left?.ConversationId === ConversationId ? left : undefined;

export function useScrolling(list: Ref<HTMLElement | undefined>, ConversationId: number) {
  const IsScrolledDown = ref(true);
  /** To the newest message, at the user's wish: nothing but a finger may stop it. */
  const IsGliding = ref(false);
  let area: Element | null | undefined;
  let held: { row: Element; top: number; scrollTop: number } | undefined;

  /** Where the row would stand on the screen with the area at its bottom: scrolling does not change that. */
  const topOf = (row: Element, within: Element) =>
    row.getBoundingClientRect().top + within.scrollTop - within.parentElement!.getBoundingClientRect().top;

  /** At the oldest message the browser moves a list by itself when less of it is left to scroll: by so much. */
  const movedAtEnd = ({ scrollTop, clientHeight, scrollHeight }: Element, before: number) =>
    scrollTop + scrollHeight - clientHeight < 2 ? Math.max(scrollTop - before, 0) : 0;

  /** Runs between a change and its painting. */
  function hold() {
    if (!area || !list.value) return;
    if (held?.row.isConnected && !IsGliding.value) {
      const moved = topOf(held.row, area) - held.top;
      if (Math.abs(moved) >= 0.5) area.scrollTop += moved - movedAtEnd(area, held.scrollTop);
    }
    IsScrolledDown.value = area.scrollTop > -nearBottom;
    if (IsScrolledDown.value) IsGliding.value = false;
    const { top, height } = area.getBoundingClientRect();
    const page = !IsScrolledDown.value && partAt(list.value, top + height / 2);
    const row = page && partAt(page, top + height / 2);
    held = row ? { row, top: topOf(row, area), scrollTop: area.scrollTop } : undefined;
  }

  function moveBy(distance: number) {
    if (area) area.scrollTop += distance;
    held = undefined;
    hold();
  }

  function stopGliding() {
    IsGliding.value = false;
  }

  const ScrollDOWN = () => moveBy(area?.scrollHeight ?? 0);
  let width = 0;
  const sizes = new ResizeObserver(() => {
    if (IsGliding.value) return ScrollDOWN(); // the browser would glide to where the end was before
    const before = { row: held?.row, width };
    hold();
    width = area?.clientWidth ?? 0;
    // a turned phone ends higher up
    if (before.width && before.width !== width) before.row?.scrollIntoView({ block: 'nearest' });
  });
  onMounted(() => {
    area = list.value?.closest('.content');
    if (!area || !list.value) return;
    area.addEventListener('scroll', hold, { passive: true });
    for (const touch of touches) area.addEventListener(touch, stopGliding, { passive: true });
    sizes.observe(area);
    sizes.observe(list.value);
  });
  onBeforeUnmount(() => {
    const count = list.value?.querySelectorAll('.chat-line').length ?? 0;
    left =
      held && area ? { ConversationId, count, id: held.row.id, top: heightIn(area, held.row) } : undefined;
    area?.removeEventListener('scroll', hold);
    for (const touch of touches) area?.removeEventListener(touch, stopGliding);
    sizes.disconnect();
  });

  return {
    IsScrolledDown,
    IsGliding,
    moveBy,
    ScrollDOWN,
    moveTo({ id, top }: Place) {
      const row = document.getElementById(id);
      if (row && area) moveBy(heightIn(area, row) - top);
    },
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

const heightIn = (area: Element, row: Element) =>
  row.getBoundingClientRect().top - area.getBoundingClientRect().top;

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
