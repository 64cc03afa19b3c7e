import { watch } from 'vue';
import { closeOnBack } from '../phone/platform';

/** For a sheet that a block draws: while it is open, Back closes it and the screen stays. */
export const backClosesSheet = (isOpen: () => boolean, close: () => unknown) =>
  watch(isOpen, (isNowOpen, _, onCleanup) => void (isNowOpen && onCleanup(closeOnBack(close))), {
    immediate: true,
  });
