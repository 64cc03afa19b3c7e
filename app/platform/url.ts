/** Undefined for a text that is no address. `URL.canParse` would do, but older phones lack it. */
export function urlOf(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}
