import { plain, type Source, useSource } from '#app/platform/blocks/blocks';

export interface Rows<Row> {
  source: Source<Row[]>;
  /** Absent for a list that comes whole. */
  OnScrollEnding?: () => Promise<void>;
  /** The page after the last row could not be fetched. */
  lacksMore?: () => boolean;
  /** Another search: its rows begin with their first page. */
  startAnew?: () => Promise<void>;
}

/** Rows from the server: a page at first, and one more whenever the user reaches their end. */
export function useGrowingRows<Row>(
  fetch: (MaxRecords: number) => Promise<Row[]>,
  { IncrementRecords = 20, after }: { IncrementRecords?: number; after?: () => unknown } = {},
): Required<Rows<Row>> {
  let MaxRecords = IncrementRecords;
  let answered = MaxRecords;
  async function fetchRows() {
    const asked = MaxRecords;
    const rows = await fetch(asked);
    answered = asked;
    return rows;
  }
  const source: Source<Row[]> = useSource([], fetchRows, { after, live: true });
  const lacksMore = () => source.error !== undefined && answered < MaxRecords;
  async function OnScrollEnding() {
    if (!source.isFetched || source.data.length < MaxRecords - IncrementRecords) return;
    MaxRecords += IncrementRecords;
    await source.refresh();
  }
  function startAnew() {
    MaxRecords = IncrementRecords;
    return source.refresh();
  }
  return { source, OnScrollEnding, lacksMore, startAnew };
}

/** Rows that the server sends all at once. They are drawn step by step too: hundreds would hold up a search. */
export function useWholeRows<Row>(fetch: () => Promise<Row[]>): Rows<Row> {
  let all: Row[] = [];
  let drawn = 20;
  const source: Source<Row[]> = useSource([], fetch, {
    after() {
      all = plain(source.data);
      draw();
    },
    live: true,
  });
  function draw() {
    source.data = all.slice(0, drawn);
  }
  async function OnScrollEnding() {
    drawn = source.data.length + 20;
    draw();
  }
  return { source, OnScrollEnding };
}
