// Windows of a browser, which opens one only during the user's tap: its address may come later.

/** Answers nothing when the browser held it back. Without a tap it would, with a warning: then it is not even asked. */
export function openWindow(features?: string): Window | null {
  if (navigator.userActivation?.isActive === false) return null;
  const opened = window.open('', '_blank', features);
  if (!opened) return null;
  const { body, documentElement } = opened.document;
  body.textContent = 'Even geduld …';
  documentElement.style.cssText = 'font: 5vmin sans-serif; color-scheme: light dark';
  return opened;
}

/** What comes there may be anybody's page: it hears nothing of the app. */
export function showAlone(opened: Window, address: string): void {
  opened.opener = null;
  const link = opened.document.createElement('a');
  Object.assign(link, { href: address, rel: 'noreferrer' });
  opened.document.body.append(link);
  link.click();
}
