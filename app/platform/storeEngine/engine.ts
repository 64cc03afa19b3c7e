// The SQL engine itself: in a worker on the phone, in memory in tests. It knows statements, not tables.
import sqlite3InitModule, { type Database } from '@evolu/sqlite-wasm';

import type { Statement, StatementResult } from '../sql/database';

export interface Engine {
  run: (statements: Statement[]) => StatementResult[];
  close(): void;
}
export interface Opened {
  engine: Engine;
  /** The stored data could not be read with this key and was thrown away. */
  startedAnew: boolean;
}

const silent = { print: () => {}, printErr: () => {} };
const poolName = 'velaro';
const file = '/velaro.db';

function engineOver(db: Database): Engine {
  function runOne({ sql, params, many }: Statement): StatementResult {
    const rows: Record<string, unknown>[] = [];
    if (many) {
      const prepared = db.prepare(sql);
      try {
        for (const set of many) prepared.bind(set as never).stepReset();
      } finally {
        prepared.finalize();
      }
    } else {
      db.exec({ sql, bind: params as never, rowMode: 'object', resultRows: rows as never });
    }
    const reads = /^\s*(select|pragma)/i.test(sql);
    return {
      rows,
      changes: reads ? 0 : Number(db.changes()),
      lastId: reads ? 0 : Number(db.selectValue('select last_insert_rowid()')),
    };
  }
  return {
    run(statements) {
      if (statements.length === 1 && !statements[0].many) return [runOne(statements[0])];
      // inside a caller's transaction a savepoint nests; outside it is a transaction of its own
      db.exec('savepoint batch');
      try {
        const results = statements.map(runOne);
        db.exec('release batch');
        return results;
      } catch (error) {
        db.exec('rollback to batch; release batch');
        throw error;
      }
    },
    close: () => db.close(),
  };
}

export async function openMemory(): Promise<Opened> {
  const sqlite3 = await sqlite3InitModule(silent);
  return { engine: engineOver(new sqlite3.oo1.DB(':memory:', 'c')), startedAnew: false };
}

/** Opens the encrypted file on the browser's private file system; `key` is 64 hexadecimal digits. */
export async function openEncrypted(key: string): Promise<Opened> {
  if (!/^[0-9a-f]{64}$/.test(key)) throw new Error('unusable store key');
  // its notice about shared memory does not concern this file system
  const warn = console.warn;
  console.warn = () => {};
  const sqlite3 = await sqlite3InitModule(silent).finally(() => {
    console.warn = warn;
  });
  const pool = await sqlite3.installOpfsSAHPoolVfs({ name: poolName });
  const open = () => {
    const db = new sqlite3.oo1.DB(`file:${file}?vfs=multipleciphers-${poolName}`, 'c');
    try {
      db.exec(
        `pragma cipher='sqlcipher'; pragma legacy=4; pragma key="x'${key}'"; select count(*) from sqlite_master`,
      );
      // the pool's files have one reader and writer: a journal in memory is safe enough only with TRUNCATE
      db.exec('pragma journal_mode=truncate; pragma synchronous=normal; pragma cache_size=-8000');
      return db;
    } catch (error) {
      db.close();
      throw error;
    }
  };
  try {
    return { engine: engineOver(open()), startedAnew: false };
  } catch (error) {
    if (!/not a database|malformed|encrypted/i.test(String(error))) throw error;
    // a lost key or a damaged file: everything in it can be fetched again
    pool.unlink(file);
    return { engine: engineOver(open()), startedAnew: true };
  }
}
