// What stands in place of a list that is loading, out of reach or empty.
import { defineComponent, type FunctionalComponent, type PropType, ref, watchSyncEffect } from 'vue';
import { EmptyShelf } from '../art/marks';
import type { Source } from '../platform/blocks/blocks';
import { Icon } from '../platform/blocks/Icon';
import { refusalIn } from '../platform/failures';
import { closeMessage, messageAbout } from '../platform/screens/messages';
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

/** Takes over what the common handler says about an error: its message would say it twice, and lie over the button. */
function useReason(error: () => Error | undefined) {
  const reason = ref('');
  watchSyncEffect(() => {
    const failure = error();
    const told = failure && messageAbout(failure);
    if (!told) return;
    reason.value = told;
    closeMessage();
  });
  return reason;
}

export const FailedRow = defineComponent({
  name: 'FailedRow',
  props: { retry: { type: Function as PropType<() => unknown>, required: true }, error: Error },
  setup(props) {
    const reason = useReason(() => props.error);
    return () => (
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
            <Button kind="secondary" short onClick={props.retry}>
              {() => 'Opnieuw'}
            </Button>
          </div>
        </div>
        {reason.value && (
          <p class="failed-reason" role="alert">
            {reason.value}
          </p>
        )}
      </div>
    );
  },
});

/**
 * A source's content, or the state that it is in. Once something has been fetched it stays, also while it is
 * fetched again and when that fails; only a refusal of the server takes its place.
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
  setup(props, { slots }) {
    useReason(() => refusalIn(props.source.error));
    return () => {
      const { error, isFetched, refresh } = props.source;
      const refusal = refusalIn(error);
      if (refusal) return <EmptyState title="Dit kun je niet bekijken" text={refusal.message} />;
      if (!isFetched)
        return error ? <FailedRow retry={refresh} error={error} /> : <SkeletonRows count={props.rows} />;
      return props.isEmpty ? (
        <EmptyState title={props.emptyTitle} text={props.emptyText} />
      ) : (
        slots.default?.()
      );
    };
  },
});
