// What stands in place of a list that is loading, out of reach or empty.
import { defineComponent, type FunctionalComponent, type PropType } from 'vue';
import { EmptyShelf } from '../art/marks';
import type { Source } from '../platform/blocks/blocks';
import { Icon } from '../platform/blocks/Icon';
import { Button } from './Button';

/** Grey rows; they show after 200 ms, so that a quick answer comes without a flash. */
export const SkeletonRows: FunctionalComponent<{ count?: number }> = ({ count = 3 }) => (
  <div class="section skeleton" role="status" aria-label="Laden">
    {Array.from({ length: count }, (_, i) => (
      <div class="row" key={i}>
        <div class="row-left">
          <span />
        </div>
        <div class="row-main">
          <div class="row-text">
            <span class="row-title" />
            <span class="row-content" />
          </div>
        </div>
      </div>
    ))}
  </div>
);
SkeletonRows.props = ['count'];

export const EmptyState: FunctionalComponent<{ title: string; text?: string }> = ({ title, text }) => (
  <div class="section empty">
    <EmptyShelf />
    <h2>{title}</h2>
    {text && <p>{text}</p>}
  </div>
);
EmptyState.props = ['title', 'text'];

export const FailedRow: FunctionalComponent<{ retry: () => unknown; reason?: string }> = ({
  retry,
  reason,
}) => (
  <div class="section failed">
    <div class="row unavailable">
      <div class="row-left">
        <span class="icon-circle">
          <Icon name="cloud_off" />
        </span>
      </div>
      <div class="row-main">
        <div class="row-text">
          <div class="row-title">Laden is niet gelukt</div>
        </div>
        <Button kind="secondary" short onClick={retry}>
          {() => 'Opnieuw'}
        </Button>
      </div>
    </div>
    {reason && (
      <p class="failed-reason" role="alert">
        {reason}
      </p>
    )}
  </div>
);
FailedRow.props = ['retry', 'reason'];

/**
 * A source's content, or the state that it is in. Once something has been fetched it stays, also while it is
 * fetched again and when that fails.
 */
export const SourceView = defineComponent({
  name: 'SourceView',
  props: {
    source: {
      type: Object as PropType<Pick<Source<object>, 'isFetched' | 'error' | 'refresh'>>,
      required: true,
    },
    isEmpty: Boolean,
    emptyTitle: { type: String, default: 'Dit schap is leeg' },
    emptyText: { type: String, default: '' },
    rows: { type: Number, default: 3 },
  },
  setup:
    (props, { slots }) =>
    () => {
      if (!props.source.isFetched) {
        return props.source.error ? (
          <FailedRow retry={props.source.refresh} />
        ) : (
          <SkeletonRows count={props.rows} />
        );
      }
      return props.isEmpty ? (
        <EmptyState title={props.emptyTitle} text={props.emptyText} />
      ) : (
        slots.default?.()
      );
    },
});
