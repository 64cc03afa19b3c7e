// Switches whose position the server keeps.
import { onErrorCaptured, ref } from 'vue';
import { CommunicationFailure, logError } from '#app/platform';
import type { Source, useBlock } from '#app/platform/blocks/blocks';
import { inTurn } from '#app/platform/turns';

/** Changes and fetches of the settings reach the server in the order of their asking. */
export const inOrder = <T>(work: () => Promise<T>) => inTurn('settings', work);

/**
 * A switch follows the finger at once. When the last change has ended, it stands where the server holds it.
 * `save` answers whether the server took the position.
 */
export function useSavedSwitch(save: (isOn: boolean) => Promise<boolean>) {
  const isOn = ref(false);
  let stored = false;
  let underWay = 0;
  function holds(position: boolean) {
    stored = position;
    if (underWay === 0) isOn.value = stored;
  }
  async function change(position: boolean) {
    underWay += 1;
    try {
      if (await inOrder(() => save(position))) stored = position;
    } finally {
      underWay -= 1;
      holds(stored);
    }
  }
  return { isOn, holds, change };
}

type Later = ReturnType<typeof useBlock>['later'];
/** A change whose answer got lost may have been stored: looks again, until the line is back. */
export function untilAnswered(look: () => Promise<unknown>, later: Later) {
  let timer: ReturnType<Later>;
  return async function lookAgain(): Promise<void> {
    clearTimeout(timer);
    try {
      await look();
    } catch (error) {
      logError('settings', error);
      timer = later(lookAgain, 5000);
    }
  };
}

/** For the block around such switches. */
export function refreshAfterLostAnswer(source: Source<object>, later: Later) {
  const lookAgain = untilAnswered(source.refresh, later);
  onErrorCaptured((error) => {
    if (error instanceof CommunicationFailure && source.isFetched) void lookAgain();
  });
}
