/** Where the application server stands; the page's own origin unless the build names another. */
export const serverOrigin = (): string =>
  import.meta.env?.VITE_SERVER_ORIGIN || (typeof location === 'undefined' ? '' : location.origin);
