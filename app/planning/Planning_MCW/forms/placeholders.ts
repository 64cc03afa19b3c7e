/** The first input whose id holds this text loses its placeholder once it has a value. */
export function JS_ChangePlaceholder(InputTimeId: string): void {
  const input = [...document.querySelectorAll('input')].find(({ id }) => id.includes(InputTimeId));
  if (input?.value) input.placeholder = '';
}
