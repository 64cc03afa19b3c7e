// Steps on the elements of the present screen. An element that is not there is no error.

export const JS_ChangeVisibility = (ElementId: string, ToShow: boolean): void =>
  void document.getElementById(ElementId)?.classList.toggle('hidden', !ToShow);

/** Shows the screen's jump-to-bottom indicator while nothing of the element is in sight. */
export function JS_IntersectionObserverShowHide(IntersectionElementId: string): IntersectionObserver {
  const observer = new IntersectionObserver((reports) => {
    const indicator = document.querySelector('.active-screen .js-load-more');
    for (const { isIntersecting } of reports) indicator?.classList.toggle('hidden', isIntersecting);
  });
  const element = document.getElementById(IntersectionElementId);
  if (element) observer.observe(element);
  return observer;
}

export const JS_IntersectionObserverUnobserve = (IntersectionObserverObj?: IntersectionObserver): void =>
  IntersectionObserverObj?.disconnect();

export const isIOS = (): boolean => document.body.classList.contains('ios');
export const contentArea = () => document.querySelector('.active-screen .content');

export function JS_ScrollIntoViewSmooth(ElementId: string): void {
  const element = document.getElementById(ElementId);
  if (element && isIOS()) SmoothVerticalScrolling(element, 500, 'top');
  else element?.scrollIntoView({ behavior: 'smooth', block: 'end' });
}

const shareOfWay: Record<string, number> = { top: 1, center: 0.5, '': 0.5 };

/** Older iPhones have no smooth scroll of their own. */
export function SmoothVerticalScrolling(element: Element, duration: number, position: string): void {
  const area = contentArea();
  const way = element.getBoundingClientRect().top * (shareOfWay[position] ?? 0);
  // the area moves by whole pixels: what a step leaves over goes to the next
  const after = (steps: number) => Math.round((way * steps) / 100);
  for (let step = 0; step < 100; step++)
    setTimeout(() => area?.scrollBy(0, after(step + 1) - after(step)), (step * duration) / 100);
}
