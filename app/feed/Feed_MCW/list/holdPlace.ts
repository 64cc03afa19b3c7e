/**
 * Keeps the card that is being read where it is when the list changes above it, which iPhones do not do by
 * themselves. At the very top nothing is held: there new posts come into sight. Answers how to end it.
 */
export function holdPlace(list: HTMLElement, scroller: Element): () => void {
  const topOf = (spot: Element) => spot.getBoundingClientRect().top - list.getBoundingClientRect().top;
  let held: { spot: Element; top: number; scrollTop: number } | undefined;

  function hold() {
    if (held?.spot.isConnected) {
      const moved = topOf(held.spot) - held.top;
      if (Math.abs(moved) >= 1) scroller.scrollTop = held.scrollTop + moved;
    }
    const { scrollTop } = scroller;
    const edge = scroller.getBoundingClientRect().top;
    const drawn = [...list.querySelectorAll(':scope > :not(:empty)')];
    const spot = drawn.find((one) => one.getBoundingClientRect().bottom > edge);
    held = spot && scrollTop > 0 ? { spot, top: topOf(spot), scrollTop } : undefined;
  }

  const sizes = new ResizeObserver(hold);
  sizes.observe(list);
  scroller.addEventListener('scroll', hold, { passive: true });
  hold();
  return () => {
    sizes.disconnect();
    scroller.removeEventListener('scroll', hold);
  };
}
