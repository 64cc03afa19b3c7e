// The SQL engine itself: in a worker on the phone, in memory in tests. It knows statements, not tables.
import sqlite3InitModule, { type Database } from '@evolu/sqlite-wasm';

import type { Statement, StatementResult } from '../sql/database';
import { together } from '../sql/together';
import { poolName, storeFolder } from './folder';
import { keptKey, type Safe, storeKey } from './key';
import { gatherWrites } from './wholeCommits';

export interface Engine {
  run: (statements: Statement[]) => StatementResult[];
  /** Takes the log of changes into the file: the next start would have to read it. */
  tidy(): void;
  close(): void;
}
export interface Opened {
  engine: Engine;
}

const file = '/velaro.db';

let loading: ReturnType<typeof sqlite3InitModule> | undefined;
/** Compiling takes longest, and needs no key: a caller may start it early. */
export function loadEngine() {
  // its notice about shared memory does not concern our file system
  const { warn } = console;
  console.warn = () => {};
  loading ??= sqlite3InitModule({ print: () => {}, printErr: () => {} }).finally(() => {
    console.warn = warn;
  });
  return loading;
}

function engineOver(db: Database, { capi }: Awaited<ReturnType<typeof loadEngine>>): Engine {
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
  const run = together((sql) => db.exec(sql), runOne);
  // its types lack this one
  const { sqlite3_get_autocommit } = capi as unknown as { sqlite3_get_autocommit(of: Database): number };
  let isInTransaction = false;
  return {
    run(statements) {
      const sql = statements[0]?.sql;
      // on a full phone the engine ends it by itself, and the steps behind the one that failed would count alone
      if (isInTransaction && sql !== 'rollback' && sqlite3_get_autocommit(db))
        throw new Error('the transaction has ended');
      if (sql === 'commit' || sql === 'rollback') isInTransaction = false;
      const results = run(statements);
      if (sql === 'begin') isInTransaction = true;
      return results;
    },
    tidy: () => void db.exec('pragma wal_checkpoint(truncate)'),
    close: () => db.close(),
  };
}

export async function openMemory(): Promise<Opened> {
  const sqlite3 = await loadEngine();
  return { engine: engineOver(new sqlite3.oo1.DB(':memory:', 'c'), sqlite3) };
}

/**
 * Opens the encrypted file on the browser's private file system. A browser without that file system gets a store in
 * memory: the app works, and fetches everything again next time.
 */
export async function openEncrypted(safe: Safe, isSecondTry: boolean): Promise<Opened> {
  const hasFiles = await Promise.resolve(navigator.storage?.getDirectory?.()).then(Boolean, async (error) => {
    // private windows refuse it for good, by this name or where no key was ever made
    if (error.name !== 'SecurityError' && (await keptKey(safe))) throw error;
    return false;
  });
  if (!hasFiles) return openMemory();
  const key = await storeKey(safe);
  if (!/^[0-9a-f]{64}$/.test(key)) throw new Error('unusable store key');
  const sqlite3 = await loadEngine();
  await whenFree();
  gatherWrites();
  neverDelete();
  const pool = await sqlite3.installOpfsSAHPoolVfs({ name: poolName });
  await pool.reserveMinimumCapacity(6); // a full phone may have given it fewer
  keepFiles();
  const open = () => {
    const db = new sqlite3.oo1.DB(`file:${file}?vfs=multipleciphers-${poolName}`, 'c');
    try {
      // the key is random already, so it needs no stretching; one page at a time has the file, so its log needs
      // no shared memory and what was read stays read; before a look inside it is not known to have that log already
      db.exec(`pragma cipher='chacha20'; pragma kdf_iter=1; pragma key='raw:${key}';
        pragma locking_mode=exclusive; select count(*) from sqlite_master; pragma journal_mode=wal;
        pragma synchronous=normal; pragma cache_size=-8000`);
      return db;
    } catch (error) {
      db.close();
      throw error;
    }
  };
  try {
    return { engine: engineOver(open(), sqlite3) };
  } catch (error) {
    if (!isSecondTry || !/not a database|malformed|encrypted/i.test(String(error))) throw error;
    // a lost key or a damaged file, seen twice: everything in it that was sent can be fetched again
    pool.unlink(file);
    return { engine: engineOver(open(), sqlite3) };
  }
}

/** The pool deletes the whole store when it does not get one of its files, as on a full phone. */
function neverDelete() {
  const { removeEntry } = FileSystemDirectoryHandle.prototype;
  FileSystemDirectoryHandle.prototype.removeEntry = async function (name, options) {
    if (!options?.recursive) await removeEntry.call(this, name, options);
  };
}

/** In a private window Chromium loses all files, also open ones, once nobody has asked for any in ten minutes. */
const keepFiles = () =>
  setInterval(() => {
    storeFolder().catch(() => {}); // that it was asked for is enough
  }, 240_000);

/**
 * The thread of a page that just closed may live on for a moment. We wait for its end: the pool, when it cannot have
 * all its files, deletes those that it got.
 */
const whenFree = () =>
  new Promise<void>((free) => {
    if (!navigator.locks) return free(); // an old web view, which has no second page
    void navigator.locks.request('velaro store files', () => {
      free();
      return new Promise(() => {}); // held until this thread ends
    });
  });
