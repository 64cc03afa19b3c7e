import { defineComponent, type PropType } from 'vue';
import { ServerFailure } from '../platform';
import type { Source } from '../platform/blocks/blocks';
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
  setup:
    (props, { slots }) =>
    () => {
      const { error } = props.source;
      return error instanceof ServerFailure && error.code === 'forbidden' ? (
        <EmptyState title="Dit kun je niet bekijken" text={error.message} />
      ) : (
        <SourceView source={props.source}>{() => slots.default?.()}</SourceView>
      );
    },
});
