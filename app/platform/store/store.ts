// The phone's local store. A module declares its tables with `localTable` and exports what others may read.

import { untilLogout } from '../untilLogout';
import { createDatabase } from './sql/database';
import { tablesOf } from './sql/tables';

/** What is asked before a logout is done before it empties the store, but whoever asked does not go on. */
export const store = createDatabase(untilLogout);
export const { transaction } = store;
export const { table: localTable, queryOver, joined } = tablesOf(store);
export type { Within } from './sql/database';
export { refersTo } from './sql/tables';

/** Empties every other table. The store knows them all, also those of modules that are not loaded yet. */
export async function emptyAllBut(kept: string[]): Promise<void> {
  const [{ rows }] = await store.runTogether([
    { sql: "select name from sqlite_master where type = 'table'" },
  ]);
  const others = rows.map(({ name }) => String(name)).filter((name) => !kept.includes(name));
  await store.runTogether(others.map((name) => ({ sql: `delete from "${name}"` })));
}
