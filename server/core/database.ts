// The server's database: one SQLite file in the data folder, through the same tables as the phone's store.
import { AsyncLocalStorage } from 'node:async_hooks';
import Sqlite from 'libsql';
import { createDatabase, type Statement, type StatementResult } from '#app/platform/store/sql/database';
import { tablesOf } from '#app/platform/store/sql/tables';
import { together } from '#app/platform/store/sql/together';

/** The transaction that a step belongs to, however deep it was called. */
const around = new AsyncLocalStorage<{ isOpen: boolean }>();
const database = createDatabase(async (work) => {
  // it would wait for the end of its own transaction, and everybody behind it
  if (around.getStore()?.isOpen) throw new Error('A step of a transaction was not given its `within`.');
  return work();
});
export const transaction: typeof database.transaction = (steps) =>
  database.transaction(async (within) => {
    const mine = { isOpen: true };
    return around
      .run(mine, () => steps(within))
      .finally(() => {
        mine.isOpen = false;
      });
  });
/** Phones still name a row after it has gone, so no other may get its number. */
const numbering = 'primary key autoincrement';
export const { table, queryOver, joined } = tablesOf(database, numbering);
export type { Within } from '#app/platform/store/sql/database';
export { refersTo } from '#app/platform/store/sql/tables';

/** Opens the file (":memory:" for tests) and answers how to close it. */
export function openDatabase(file: string): () => void {
  const db = new Sqlite(file);
  db.exec('pragma journal_mode=wal; pragma synchronous=full; pragma busy_timeout=2000');
  renumberOldTables(db);

  const prepared = new Map<string, Sqlite.Statement>();
  function prepare(sql: string) {
    const known = prepared.get(sql);
    if (known) return known;
    if (prepared.size > 500) prepared.clear();
    const made = db.prepare(sql);
    prepared.set(sql, made);
    return made;
  }
  function runOne({ sql, params = [], many }: Statement): StatementResult {
    const statement = prepare(sql);
    if (statement.reader)
      return { rows: statement.all(params) as StatementResult['rows'], changes: 0, lastId: 0 };
    let result = { changes: 0, lastInsertRowid: 0 as number | bigint };
    // as one list: the driver takes a lone binary value for named ones, and ends the process
    for (const set of many ?? [params]) result = statement.run(set);
    return { rows: [], changes: result.changes, lastId: Number(result.lastInsertRowid) };
  }
  database.connect(together((sql) => db.exec(sql), runOne));
  return () => {
    database.disconnect();
    // one whole file is left, which can be copied as it is
    db.prepare('pragma wal_checkpoint(truncate)').all();
    db.close();
  };
}

/** Older data folders gave a number again. Such a table can only be made anew; its indexes come back by their declaration. */
function renumberOldTables(db: Sqlite.Database) {
  const old = db
    .prepare(`select name, sql from sqlite_master where type = 'table' and sql like ? and sql not like ?`)
    .all(['%"Id" integer primary key%', `%${numbering}%`]) as { name: string; sql: string }[];
  for (const { name, sql } of old) {
    db.exec(`begin;
      alter table "${name}" rename to "${name} before";
      ${sql.replace('primary key', numbering)};
      insert into "${name}" select * from "${name} before";
      drop table "${name} before";
      pragma user_version=0;
      commit`);
  }
}
