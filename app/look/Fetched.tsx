import { defineComponent, type PropType, watchSyncEffect } from 'vue';
import { ServerFailure } from '../platform';
import type { Source } from '../platform/blocks/blocks';
import { closeMessage, messageShown } from '../platform/screens/messages';
import { EmptyState, SourceView } from './SourceView';

/** A `SourceView` for what the server may refuse: its reason then stands in place of any data. */
export const Fetched = defineComponent({
  name: 'Fetched',
  props: {
    source: {
      type: Object as PropType<Pick<Source<object>, 'isFetched' | 'error' | 'refresh'>>,
      required: true,
    },
  },
  setup(props, { slots }) {
    const refusal = () => {
      const { error } = props.source;
      return error instanceof ServerFailure && error.code === 'forbidden' ? error.message : undefined;
    };
    // the failure also travels on to the common handler, whose message would say the same once more
    watchSyncEffect(() => {
      if (messageShown() === refusal()) closeMessage();
    });
    return () =>
      refusal() === undefined ? (
        <SourceView source={props.source}>{() => slots.default?.()}</SourceView>
      ) : (
        <EmptyState title="Dit kun je niet bekijken" text={refusal()} />
      );
  },
});
