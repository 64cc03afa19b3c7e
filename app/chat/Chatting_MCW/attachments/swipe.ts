/** Handlers for an element that tell of a swipe over it: 1 when the finger went left, -1 when it went right. */
export function swipeEvents(swiped: (step: 1 | -1) => void) {
  let start = { clientX: 0, clientY: 0 };
  return {
    onPointerdown({ clientX, clientY }: PointerEvent) {
      start = { clientX, clientY };
    },
    onPointerup({ clientX, clientY }: PointerEvent) {
      const sideways = clientX - start.clientX;
      if (Math.abs(sideways) > Math.max(40, Math.abs(clientY - start.clientY))) swiped(sideways < 0 ? 1 : -1);
    },
  };
}
