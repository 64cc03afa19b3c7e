// The phone's local store. A module declares its tables with `localTable` and exports what others may read.
import { createDatabase } from './sql/database';
import { tablesOf } from './sql/tables';

export const store = createDatabase();
export const { transaction } = store;
export const { table: localTable, queryOver, joined } = tablesOf(store);
export type { Within } from './sql/database';
export { refersTo } from './sql/tables';
