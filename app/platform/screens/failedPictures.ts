// A browser asks for a picture once. One of the server's that a broken line kept away is asked for again, after a
// moment and then ever more seldom, for as long as it stands in the page.
import { serverOrigin } from '../calls/serverOrigin';

const failures = new WeakMap<EventTarget, number>();

export function watchPictures(): void {
  const failed = ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement) || !target.src.startsWith(serverOrigin())) return;
    const before = failures.get(target) ?? 0;
    failures.set(target, before + 1);
    const askAgain = () => {
      // WebKit remembers of an address that it failed, but not of another place in it
      if (target.isConnected && !target.naturalWidth) target.src = `${target.src.split('#')[0]}#${before}`;
    };
    setTimeout(askAgain, Math.min(60_000, 2000 * 2 ** before));
  };
  addEventListener('error', failed, true); // it goes no further than the picture itself
}
