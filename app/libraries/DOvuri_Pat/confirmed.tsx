import { ref } from 'vue';
import { useBusy } from '#app/platform/blocks/busy';
import { WB_ActionSheet } from './WB_ActionSheet';

/** Work that cannot be undone: `ask` opens the sheet, which the block draws with `sheet`, and its one button does it. */
export function useConfirmed(ActionSheetCallerId: number, work: () => Promise<void>) {
  const isAsking = ref(false);
  const { isBusy, run } = useBusy(work);
  function ask() {
    isAsking.value = true;
  }
  function close() {
    isAsking.value = false;
  }
  function confirm() {
    close();
    return run();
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
