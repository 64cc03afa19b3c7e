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
