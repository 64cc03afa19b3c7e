// Two functions that every page offers to its scripts. The start script imports this before the first screen.
type Found = Element | null | undefined;

/** True when the element exists, whatever the name says. */
export const isTypeUndefined = (element: Found): element is Element =>
  element !== undefined && element !== null;

/** Whether the whole element lies in the part of the window that can be seen: not scrolled out, nor under the keyboard. */
export function isElementInViewport(element: Element): boolean {
  const { top, left, bottom, right } = element.getBoundingClientRect();
  const view = globalThis.visualViewport;
  const [x, y] = [view?.offsetLeft ?? 0, view?.offsetTop ?? 0];
  const [width, height] = [view?.width ?? innerWidth, view?.height ?? innerHeight];
  // edges fall between pixels on many phones
  return top >= y - 1 && left >= x - 1 && bottom <= y + height + 1 && right <= x + width + 1;
}

Object.assign(globalThis, { isTypeUndefined, isElementInViewport });
