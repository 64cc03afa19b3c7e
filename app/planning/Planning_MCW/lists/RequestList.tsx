/*
 * Draws one or two groups of rows as a single list with a shared state for loading, failure and
 * emptiness. Failures of whole lists and of the tab counts are joined into one message, while a
 * failed next page is shown at the end of its own group. `RequestTabs` provides the counts' source
 * by injection; `useRows` supplies the paging functions.
 */
import { Fragment, inject, type VNode } from 'vue';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { EmptyState, SkeletonRows, SourceView } from '#app/look/SourceView';
import { plain, type Source } from '#app/platform/blocks/blocks';
import { RowGroup } from '#app/platform/blocks/LongList';
import { ScrollEnd } from '#app/platform/blocks/ScrollEnd';
import { tabTotals } from './RequestTabs';
import type { Rows } from './useRows';

/**
 * The row type stays inside the `draw` closure, so groups with different kinds of rows fit in one
 * array.
 */
export interface Group {
  rows: Rows<unknown>;
  title: string;
  draw: () => VNode;
}

/** Rows under a title of their own; a list has one group, or two. `row` is as for a `LongList`. */
export const group = <Row,>(rows: Rows<Row>, row: (row: Row) => VNode, title = ''): Group => ({
  rows,
  title,
  draw: () => <RowGroup rows={plain(rows.source.data)} draw={row} />,
});

interface Props {
  groups: Group[];
  emptyTitle: string;
  emptyText?: string;
  /** The rows were searched: that there are none then means something else. */
  isSearched?: boolean;
}

/** What a tab shows: its rows, or that they are loading, out of reach or not there. */
export function RequestList({ groups, emptyTitle, emptyText, isSearched }: Props) {
  const sources = groups.map(({ rows }) => rows.source);
  // The default keeps a list without `RequestTabs` around it working: it then has no counts to
  // watch.
  const totals = inject(tabTotals, undefined);
  // A group whose next page failed is left out here, since `section` already shows that below its
  // rows; otherwise the failure would stand there twice.
  const whole = groups.filter(({ rows }) => !rows.lacksMore?.()).map(({ rows }) => rows.source);
  const failed = [...whole, ...(totals ? [totals] : [])].filter(({ error }) => error);
  // Only the failed sources are asked again, side by side; the message itself shows just the first
  // error.
  const refresh = async () => void (await Promise.all(failed.map((source) => source.refresh())));
  const failure = failed.length > 0 && failureOf({ error: failed[0].error, refresh });
  // Two groups wait for each other: one that has arrived is not drawn before the other has too.
  if (!sources.every(({ isFetched }) => isFetched)) return failure || <SkeletonRows />;

  const filled = groups.filter(({ rows }) => rows.source.data.length > 0);
  if (filled.length > 0) {
    return (
      <>
        {failure}
        {filled.map(section)}
      </>
    );
  }
  if (failure) return failure;
  return isSearched ? (
    <EmptyState title="Niets gevonden" text="Hier staat geen verzoek van iemand met deze naam." />
  ) : (
    <EmptyState title={emptyTitle} text={emptyText} />
  );
}
// The `Props` type is gone at run time. A new prop must be named here as well, or Vue hands it
// over as an attribute.
RequestList.props = ['groups', 'emptyTitle', 'emptyText', 'isSearched'];

const failureOf = ({ error, refresh }: Pick<Source<object>, 'error' | 'refresh'>) => (
  <SourceView source={{ isFetched: false, error, refresh }} />
);

/**
 * Titles serve as keys, so two groups need different ones. `ScrollEnd` is keyed by the number of
 * rows: going from 20 to 40 makes a new one, which can report the end again.
 */
const section = ({ rows: { source, OnScrollEnding, lacksMore }, title, draw }: Group) => (
  <Fragment key={title}>
    <WB_Section HasTitle={title !== ''}>{{ title: () => title, content: draw }}</WB_Section>
    {lacksMore?.()
      ? failureOf(source)
      : OnScrollEnding && <ScrollEnd key={source.data.length} Reached={OnScrollEnding} />}
  </Fragment>
);
