/**
 * Keeps the card that is being read where it is when the list changes above it, which iPhones do not do by
 * themselves. At the very top it is held only under a finger: there new posts come into sight. Answers how to end it.
 */
export function holdPlace(list: HTMLElement, scroller: Element): () => void {
  const topOf = (spot: Element) => spot.getBoundingClientRect().top - list.getBoundingClientRect().top;
  const firstBelow = (edge: number) =>
    [...list.querySelectorAll(':scope > :not(:empty)')].find(
      (one) => one.getBoundingClientRect().bottom > edge,
    );
  let held: { spot: Element; top: number; scrollTop: number } | undefined;
  let isTouched = false;

  function hold() {
    if (held?.spot.isConnected) {
      const moved = topOf(held.spot) - held.top;
      if (Math.abs(moved) >= 1) scroller.scrollTop = held.scrollTop + moved;
    }
    const { scrollTop } = scroller;
    const edge = scroller.getBoundingClientRect().top;
    const isRead = (one: Element) => {
      const { top, bottom } = one.getBoundingClientRect();
      return top <= edge && bottom > edge;
    };
    const spot = held?.spot.isConnected && isRead(held.spot) ? held.spot : firstBelow(edge);
    held = spot && (scrollTop > 0 || isTouched) ? { spot, top: topOf(spot), scrollTop } : undefined;
  }
  function touch({ type }: Event) {
    isTouched = type === 'pointerdown';
    hold();
  }

  const sizes = new ResizeObserver(hold);
  sizes.observe(list);
  scroller.addEventListener('scroll', hold, { passive: true });
  scroller.addEventListener('pointerdown', touch);
  for (const end of ['pointerup', 'pointercancel']) addEventListener(end, touch);
  hold();
  return () => {
    sizes.disconnect();
    scroller.removeEventListener('scroll', hold);
    scroller.removeEventListener('pointerdown', touch);
    for (const end of ['pointerup', 'pointercancel']) removeEventListener(end, touch);
  };
}
