// A text area that grows with its text. The listeners are shared, so that adding them twice changes nothing.

export const getStyle = (element: Element, property: string): string =>
  getComputedStyle(element).getPropertyValue(property);

export const getStyleInteger = (element: Element, property: string): number =>
  Number(getStyle(element, property).replace('px', ''));

export function textAreaMaxHeight(element: Element, rows: number): string {
  const [line, bottom, top] = ['line-height', 'padding-bottom', 'padding-top'].map((property) =>
    getStyleInteger(element, property),
  );
  return `${line * rows + bottom + top}px`;
}

/** Waits until the key or change has reached the text. */
const afterEvent = (act: (area: HTMLElement) => void) => (event: Event) => {
  const area = event.currentTarget as HTMLElement;
  setTimeout(() => act(area), 0);
};

export const autosize = afterEvent((area) => {
  area.style.height = area.style.minHeight; // first, so that it can shrink
  area.style.height = `${area.scrollHeight}px`;
});

export const resetSize = afterEvent((area) => {
  area.style.height = area.style.minHeight;
});
