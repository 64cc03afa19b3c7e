import type { Fields, Values } from '#app/platform';
import type { Table } from '#app/platform/store/sql/tables';
import type { Within } from '#app/platform/store/store';

/** In parts: a statement takes only so many parameters. */
export function inParts<T>(all: readonly T[]): T[][] {
  const atOnce = 5000;
  return Array.from({ length: Math.ceil(all.length / atOnce) }, (_, i) =>
    all.slice(i * atOnce, (i + 1) * atOnce),
  );
}

const idOf = (row: object) => (row as { Id: number | string }).Id;

/** Writes the rows that are new or other than what stands there; answers all of them as they stand now. */
export async function writeChanged<F extends Fields>(
  table: Table<string, F>,
  rows: Values<F>[],
  within: Within,
  merge: (row: Values<F>, old: Values<F>) => Values<F> = (row) => row,
): Promise<Values<F>[]> {
  const standing: Values<F>[] = [];
  for (const part of inParts(rows)) {
    const found = await table.rows((q) => q.where('Id' as never, 'in', part.map(idOf) as never), within);
    const held = new Map(found.map((row) => [idOf(row), row]));
    const changed = part.flatMap((row) => {
      const old = held.get(idOf(row));
      const next = old ? merge(row, old) : row;
      standing.push(next);
      return old && table.rec.equal(next, old) ? [] : [next];
    });
    await table.createOrUpdateAll(changed, within);
  }
  return standing;
}
