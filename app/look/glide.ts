import { nextTick } from 'vue';

const duration = 250;
const isStill = matchMedia('(prefers-reduced-motion: reduce)');

/**
 * Changes what a list shows after a tap in it. Its parts glide to their new places and take no tap until they are
 * there, so that the second tap of two quick ones does not meet something else.
 */
export async function glide(list: HTMLElement, change: () => void): Promise<void> {
  const topOf = (part: Element) => part.getBoundingClientRect().top;
  const tops = new Map([...list.children].map((part) => [part, topOf(part)]));
  change();
  await nextTick();
  for (const part of list.children) {
    const moved = (tops.get(part) ?? topOf(part)) - topOf(part);
    if (moved && !isStill.matches)
      part.animate({ transform: [`translateY(${moved}px)`, 'none'] }, { duration, easing: 'ease-out' });
  }
  list.style.pointerEvents = 'none';
  setTimeout(() => {
    list.style.pointerEvents = '';
  }, duration);
}
