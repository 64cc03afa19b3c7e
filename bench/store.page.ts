/*
 * Fills local tables with made-up rows and times reading and replacing them from inside the page.
 * Reading expects its table to be filled first; replacing has a table of its own, so neither
 * disturbs the other.
 */
import { dateTime, longInteger, now, record, reference, text } from '#app/platform';
import { localTable } from '#app/platform/store/store';

const Row = record('BenchRow', {
  Id: longInteger,
  ConversationId: reference,
  CreatedOn: dateTime,
  Message: text,
});
const BenchRow = localTable('BenchRow', Row, { numbered: true, indexes: [['ConversationId', 'Id']] });
const Replaced = localTable('BenchReplaced', Row, { numbered: true });

const madeRows = (count: number) =>
  Array.from({ length: count }, (_, index) =>
    Row({
      Id: index + 1,
      ConversationId: (index % 4) + 1,
      CreatedOn: now(),
      Message: `Bericht ${index} over de nieuwe etalage`,
    }),
  );

/** The middle one of several runs, in milliseconds: one hiccup of the machine says nothing. */
export async function timed(runs: number, work: (run: number) => Promise<unknown>): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < runs; run++) {
    const since = performance.now();
    await work(run);
    times.push(performance.now() - since);
  }
  // Nine sorted times give the one at index 4; fifty give index 25, the upper of the two in the
  // middle.
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)];
}

export const fillRows = (count: number) => BenchRow.replaceAll(madeRows(count));

/**
 * Run 0 reads conversation 1 below Id 20,000 and run 49 conversation 2 below 15,100, so no query
 * is repeated.
 */
export const readPages = () =>
  timed(50, (run) =>
    BenchRow.rows((q) =>
      q
        .where('ConversationId', '=', (run % 4) + 1)
        .where('Id', '<', 20_000 - run * 100)
        .orderBy('Id', 'desc')
        .limit(25),
    ),
  );

export const replaceList = (count: number) => {
  // Made outside the timed work, so that only the replacing counts.
  const rows = madeRows(count);
  return timed(9, () => Replaced.replaceAll(rows));
};
