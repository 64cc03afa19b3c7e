// What is on screen grows old while the phone is away or out of reach, and when a push tells of a change.
import { callWithAsyncErrorHandling, getCurrentInstance, onBeforeUnmount, watch } from 'vue';
import { CommunicationFailure } from '../failures';
import { isOnline } from '../phone/network';
import { isVisible } from '../phone/visibility';

type Occasion = 'back' | 'synced' | 'stored';
/** Each with whether a sync, or what the phone has stored, helps it too. */
const readers = new Map<() => unknown, (when: Occasion) => boolean>();
let timesSynced = 0;

/**
 * Has the blocks on screen read again what may have changed; `synced`: only those that a sync has helped; `stored`:
 * only those that show the phone's own tables, which asks the server for nothing.
 */
export function readAgain(when: Occasion = 'back'): void {
  if (when === 'synced') timesSynced += 1;
  for (const [read, isHelped] of [...readers]) if (when === 'back' || isHelped(when)) read();
}

const soonest = 5000;

/**
 * For a block that does more than fetch a source again, which `useSource(…, { live: true })` does by itself. What the
 * source lacks since a broken line is asked for after the next sync too, which has found the line whole. After a short
 * dead spot there is none, as nobody has noticed it: so it is also asked for soon, on a dead line ever more seldom.
 */
export function useReadAgain(
  read: () => Promise<unknown>,
  source: { error: Error | undefined; isLoading: boolean },
  isSynced = false,
): void {
  const instance = getCurrentInstance();
  let hasMissed = false;
  let wait = soonest;
  let timer: ReturnType<typeof setTimeout> | undefined;
  async function quietly(): Promise<void> {
    const before = timesSynced;
    try {
      await read();
      hasMissed = false;
      wait = soonest;
    } catch (error) {
      // nobody asked for it, so the old stays without a word
      hasMissed = error instanceof CommunicationFailure;
      if (!hasMissed) throw error;
      if (timesSynced > before)
        await quietly(); // its call hung while a sync got through: no other may come
      else trySoon();
    }
  }
  const reader = () => callWithAsyncErrorHandling(quietly, instance, 0);
  const lacks = () => hasMissed || source.error instanceof CommunicationFailure;
  function trySoon() {
    clearTimeout(timer);
    timer = setTimeout(() => {
      // what the user asked for meanwhile is not overtaken; a network and a reader that come back have all read again
      if (!lacks() || source.isLoading || !isOnline() || !isVisible()) return;
      wait = Math.min(3 * wait, 60_000);
      reader();
    }, wait);
  }
  watch(
    () => source.error,
    () => lacks() && trySoon(),
  );
  readers.set(reader, (when) => isSynced || (when === 'synced' && lacks()));
  onBeforeUnmount(() => {
    clearTimeout(timer);
    readers.delete(reader);
  });
}
