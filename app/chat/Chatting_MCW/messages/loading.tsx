/*
 * Tracks how far the message list is and draws a loader, an empty notice or a failure with a retry
 * where messages would be. The caller moves `state` on when a load succeeds; a reported failure
 * changes it only during the first load.
 */
import { ref, shallowRef } from 'vue';
import { failureText } from '#app/libraries/DOvuri_Lib/failures';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { EmptyState, FailedRow } from '#app/look/SourceView';
import { caught, trace } from '#app/platform';
import { showFailure } from '#app/platform/screens/messages';

/** How far the message list is, and what stands in the place of messages that are not there. */
export function useLoading(retry: () => unknown) {
  const state = ref<'loading' | 'ready' | 'failed'>('loading');
  const failure = shallowRef<Error>();
  const places = {
    loading: () => <WB_LoaderPageOverlay />,
    ready: () => <EmptyState title="Je hebt nog geen gesprek gestart" />,
    failed: () => <FailedRow retry={retry} error={failure.value} />,
  };
  return {
    state,
    inPlaceOfMessages: () => places[state.value](),
    async Handler_LoadFailed(reason: unknown) {
      const error = caught(reason);
      const source = 'WB_Chat.OnAfterFetch_GetLocalConversationMessagesByConvId';
      trace(source, error.message);
      // Once the list is 'ready', a later failure leaves its messages standing and is only
      // reported.
      if (state.value === 'loading') state.value = 'failed';
      failure.value = error;
      showFailure(await failureText(source, error), error);
    },
  };
}
