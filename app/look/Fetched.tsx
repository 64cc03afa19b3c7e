import { defineComponent, type PropType, ref, watchSyncEffect } from 'vue';
import { ServerFailure } from '../platform';
import type { Source } from '../platform/blocks/blocks';
import { closeMessage, messageAbout } from '../platform/screens/messages';
import { EmptyState, FailedRow, SkeletonRows } from './SourceView';

const isRefusal = (error: Error) => error instanceof ServerFailure && error.code === 'forbidden';

/** A `SourceView` for what comes from the server: why it is refused or out of reach stands in place of the data. */
export const Fetched = defineComponent({
  name: 'Fetched',
  props: {
    source: {
      type: Object as PropType<Pick<Source<object>, 'isFetched' | 'error' | 'refresh'>>,
      required: true,
    },
  },
  setup(props, { slots }) {
    const reason = ref('');
    // the common handler's message would say the same once more, and lie over the button
    watchSyncEffect(() => {
      const { error, isFetched } = props.source;
      const told = error && (isRefusal(error) || !isFetched) && messageAbout(error);
      if (!told) return;
      reason.value = told;
      closeMessage();
    });
    return () => {
      const { error, isFetched, refresh } = props.source;
      if (error && isRefusal(error))
        return <EmptyState title="Dit kun je niet bekijken" text={error.message} />;
      if (error && !isFetched) return <FailedRow retry={refresh} reason={reason.value} />;
      return isFetched ? slots.default?.() : <SkeletonRows />;
    };
  },
});
