// Whether the user has the app's page before them.
export const isVisible = (): boolean =>
  typeof document !== 'undefined' && document.visibilityState === 'visible';

/** The page comes into view again; answers how to stop listening. */
export function onVisible(listener: () => void): () => void {
  const changed = () => isVisible() && listener();
  document.addEventListener('visibilitychange', changed);
  return () => document.removeEventListener('visibilitychange', changed);
}
