import { type Source, useSource } from '#app/platform/blocks/blocks';

const IncrementRecords = 20;

export interface Rows<Row> {
  source: Source<Row[]>;
  /** Absent for a list that comes whole. */
  OnScrollEnding?: () => Promise<void>;
}

/** Rows from the server: twenty at first, and twenty more whenever the user reaches their end. */
export function useGrowingRows<Row>(fetch: (MaxRecords: number) => Promise<Row[]>): Rows<Row> {
  let MaxRecords = IncrementRecords;
  const source = useSource([], () => fetch(MaxRecords));
  async function OnScrollEnding() {
    if (!source.isFetched || source.data.length < MaxRecords - IncrementRecords) return;
    MaxRecords += IncrementRecords;
    await source.refresh();
  }
  return { source, OnScrollEnding };
}

export const useWholeRows = <Row>(fetch: () => Promise<Row[]>): Rows<Row> => ({
  source: useSource([], fetch),
});
