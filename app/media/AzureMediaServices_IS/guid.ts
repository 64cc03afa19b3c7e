/** Random digits, over which the time is laid. */
export function GenerateGuid(): string {
  let milliseconds = Date.now();
  let sincePageLoad = (globalThis.performance?.now() ?? 0) * 1000;
  const digit = () => {
    const random = Math.random() * 16;
    // Takes the time from its lowest hexadecimal digit up and adds a random amount: digit 5 with
    // 12.3 gives 17.3, so 1. When the milliseconds are used up, the time since page load follows.
    if (milliseconds > 0) {
      const made = Math.floor((milliseconds + random) % 16);
      milliseconds = Math.floor(milliseconds / 16);
      return made;
    }
    const made = Math.floor((sincePageLoad + random) % 16);
    sincePageLoad = Math.floor(sincePageLoad / 16);
    return made;
  };
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const made = digit();
    // A y keeps two bits and gets the top one set, so it is 8, 9, a or b: 13 gives 1 | 8 = 9.
    return (place === 'x' ? made : (made & 3) | 8).toString(16);
  });
}
