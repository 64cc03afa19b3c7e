import { nextTick } from 'vue';

const duration = 250;
const isStill = matchMedia('(prefers-reduced-motion: reduce)');
const topOf = (part: Element) => part.getBoundingClientRect().top;

/** Scrolls the screen along with a list whose part has moved by so much; one that is too short for that gets room. */
function follow(list: HTMLElement, moved: number) {
  const area = list.closest('.content');
  if (!area) return;
  const scrollTop = area.scrollTop + moved;
  list.style.minHeight = '';
  area.scrollTop = scrollTop;
  const missing = scrollTop - area.scrollTop;
  if (missing < 1) return;
  list.style.minHeight = `${area.getBoundingClientRect().bottom + missing - topOf(list)}px`;
  area.scrollTop = scrollTop;
}

/** What has moved takes no tap until the eye has followed it. */
export function restTaps({ style }: HTMLElement): void {
  style.pointerEvents = 'none';
  setTimeout(() => {
    style.pointerEvents = '';
  }, duration);
}

/**
 * Changes what a list shows after a tap in it. Its last part, the longest, stays under the finger. The others glide to
 * their new places, and none takes a tap until they are there, so that the second tap of two quick ones does not meet
 * something else.
 */
export async function glide(list: HTMLElement, change: () => void): Promise<void> {
  const tops = new Map([...list.children].map((part) => [part, topOf(part)]));
  const movedBy = (part: Element) => topOf(part) - (tops.get(part) ?? topOf(part));
  change();
  await nextTick();
  if (list.lastElementChild) follow(list, movedBy(list.lastElementChild));
  for (const part of list.children) {
    const moved = movedBy(part);
    if (moved && !isStill.matches)
      part.animate({ transform: [`translateY(${-moved}px)`, 'none'] }, { duration, easing: 'ease-out' });
  }
  restTaps(list);
}
