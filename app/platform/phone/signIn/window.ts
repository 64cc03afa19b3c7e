// The window in which a browser's user signs in. It opens with the tap: what the sign-in needs first may take longer.
import { openWindow } from '../browserWindow';
import { isNative } from '../platform';

let waiting: Window | null = null;

/** As large as the directory's own library makes it, in the middle of the page; nothing when the browser blocks it. */
export function openSignInWindow(): Window | null {
  const [width, height] = [483, 600];
  const left = Math.max(0, (innerWidth - width) / 2 + screenX);
  const top = Math.max(0, (innerHeight - height) / 2 + screenY);
  return openWindow(`width=${width},height=${height},left=${left},top=${top}`);
}

/** Runs a sign-in that the user has just tapped for; a window that it did not come to is closed again. */
export async function withSignInWindow(signIn: () => Promise<void>): Promise<void> {
  if (!isNative()) waiting = openSignInWindow();
  try {
    await signIn();
  } finally {
    takeSignInWindow()?.close();
  }
}

/** From now on the window is the caller's. */
export function takeSignInWindow(): Window | null {
  const taken = waiting;
  waiting = null;
  return taken;
}
