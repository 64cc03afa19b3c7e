import { ref } from 'vue';
import { closeOldMessage } from '../screens/messages';

/** Work that the user starts with a tap: it shows that it runs, and further taps do not start it again. */
export function useBusy<A extends unknown[]>(work: (...given: A) => unknown) {
  const isBusy = ref(false);
  async function run(...given: A): Promise<void> {
    if (isBusy.value) return;
    isBusy.value = true;
    closeOldMessage();
    try {
      await work(...given);
    } finally {
      isBusy.value = false;
    }
  }
  return { isBusy, run };
}
