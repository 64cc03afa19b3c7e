import { ref } from 'vue';
import { WB_ActionSheet } from './WB_ActionSheet';

/** Work that cannot be undone: `ask` opens the sheet, which the block draws with `sheet`, and its one button does it. */
export function useConfirmed(ActionSheetCallerId: number, work: () => Promise<void>) {
  const isAsking = ref(false);
  const isBusy = ref(false);
  function ask() {
    isAsking.value = true;
  }
  function close() {
    isAsking.value = false;
  }
  async function confirm() {
    close();
    isBusy.value = true;
    try {
      await work();
    } finally {
      isBusy.value = false;
    }
  }
  const sheet = () => (
    <WB_ActionSheet
      ActionSheetCallerId={ActionSheetCallerId}
      IsOpen={isAsking.value}
      Action={confirm}
      Cancel={close}
    />
  );
  return { ask, isBusy, sheet };
}
