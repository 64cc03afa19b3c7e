// What is on screen grows old while the phone is away or out of reach, and when a push tells of a change.
import { callWithAsyncErrorHandling, getCurrentInstance, onBeforeUnmount } from 'vue';
import { CommunicationFailure } from '../failures';

/** Each with whether the next sync helps it: it reads what a sync writes, or has had no answer. */
const readers = new Map<() => unknown, boolean>();

/** Has the blocks on screen read again what may have changed; `synced`: only those that a sync has helped. */
export function readAgain(when: 'back' | 'synced' = 'back'): void {
  for (const [read, isHelped] of [...readers]) if (isHelped || when === 'back') read();
}

/** For a block that does more than fetch a source again, which `useSource(…, { live: true })` does by itself. */
export function useReadAgain(read: () => Promise<unknown>, isSynced = false): void {
  const instance = getCurrentInstance();
  const mark = (hasMissed: boolean) => readers.has(reader) && readers.set(reader, isSynced || hasMissed);
  async function quietly() {
    try {
      await read();
      mark(false);
    } catch (error) {
      // nobody asked for it, so the old stays without a word
      if (!(error instanceof CommunicationFailure)) throw error;
      mark(true);
    }
  }
  const reader = () => callWithAsyncErrorHandling(quietly, instance, 0);
  readers.set(reader, isSynced);
  onBeforeUnmount(() => void readers.delete(reader));
}
