// A SQL database behind one connection: typed queries through Kysely, one statement or transaction at a time in
// the order of their calls. The phone's store and the server's database are two of these.
import {
  type CompiledQuery,
  type DatabaseConnection,
  type Driver,
  Kysely,
  type QueryResult,
  SqliteAdapter,
  SqliteIntrospector,
  SqliteQueryCompiler,
} from 'kysely';

export interface Statement {
  sql: string;
  /** One set of parameters, or many to run the statement once for each. */
  params?: readonly unknown[];
  many?: readonly (readonly unknown[])[];
}
export interface StatementResult {
  rows: Record<string, unknown>[];
  changes: number;
  lastId: number;
}
/** Runs the statements in order; more than one is all or nothing. */
export type Run = (statements: Statement[]) => StatementResult[] | Promise<StatementResult[]>;

export class DatabaseFailure extends Error {
  override name = 'DatabaseFailure';
}

/** What a step inside a transaction is given, so that it takes part in it. */
export type Within = Kysely<any>;

export type Database = ReturnType<typeof createDatabase>;

const sqlValue = (value: unknown) => (typeof value === 'boolean' ? Number(value) : value);

export function createDatabase() {
  let run: Run | undefined;
  let opened!: () => void;
  let whenOpen = Promise.resolve();
  function disconnect() {
    run = undefined;
    whenOpen = new Promise((done) => {
      opened = done;
    });
  }
  disconnect();

  const schema: Statement[] = [];
  let schemaDone = 0;
  let prepared = Promise.resolve();

  /** Ends when the tables that are declared by now exist. */
  function whenPrepared(): Promise<void> {
    if (schemaDone === schema.length) return prepared;
    const from = schemaDone;
    schemaDone = schema.length;
    prepared = prepared
      .then(() => prepare(schema.slice(from), from === 0))
      .catch((error) => {
        schemaDone = from;
        prepared = Promise.resolve();
        throw error;
      });
    return prepared;
  }

  async function prepare(fresh: Statement[], isFirst: boolean) {
    await whenOpen;
    const version = numberOf(fresh);
    if (isFirst) {
      const [{ rows }] = await run!([{ sql: 'pragma user_version' }]);
      if (rows[0].user_version === version) return; // these very tables were made at an earlier start
    }
    await run!(await missing(fresh));
    if (isFirst) await run!([{ sql: `pragma user_version=${version}` }]);
  }

  /** An update may bring columns that a stored table lacks: they are added, the rows stay. */
  async function missing(fresh: Statement[]): Promise<Statement[]> {
    const columns = new Map<string, Set<unknown>>();
    const tables = [...new Set(fresh.map(({ sql }) => alteredColumn(sql)?.[1] ?? ''))].filter(Boolean);
    const infos = await run!(tables.map((table) => ({ sql: `pragma table_info("${table}")` })));
    for (const [i, { rows }] of infos.entries()) columns.set(tables[i], new Set(rows.map((row) => row.name)));
    return fresh.filter(({ sql }) => {
      const [, table = '', column = ''] = alteredColumn(sql) ?? [];
      const known = columns.get(table);
      return !known || (known.size > 0 && !known.has(column));
    });
  }

  /** When all transactions have ended that were asked for by now. */
  let transactionsEnd = Promise.resolve();

  /**
   * Statements go to the engine in the order of their calls, without waiting for each other's answers. Those of a
   * transaction have no turn to wait for, and make no tables, which would go again when it fails.
   */
  async function send(statements: Statement[], turn?: Promise<void>): Promise<StatementResult[]> {
    try {
      await turn;
      if (turn) await whenPrepared();
      await whenOpen;
      return await run!(statements);
    } catch (error) {
      throw new DatabaseFailure(error instanceof Error ? error.message : String(error));
    }
  }

  class Connection implements DatabaseConnection {
    /** Set while the connection is in a transaction, during which it alone is served. */
    private end: (() => void) | undefined;

    run = (statements: Statement[]) => send(statements, this.end ? undefined : transactionsEnd);

    begin() {
      const turn = transactionsEnd;
      transactionsEnd = new Promise((done) => {
        this.end = done;
      });
      return send([{ sql: 'begin' }], turn).catch((error) => {
        this.release();
        throw error;
      });
    }
    release() {
      this.end?.();
      this.end = undefined;
    }

    async executeQuery<R>({ sql, parameters }: CompiledQuery): Promise<QueryResult<R>> {
      const [result] = await this.run([{ sql, params: parameters.map(sqlValue) }]);
      return {
        rows: result.rows as R[],
        insertId: BigInt(result.lastId),
        numAffectedRows: BigInt(result.changes),
      };
    }
    async *streamQuery<R>(): AsyncIterableIterator<QueryResult<R>> {
      yield* [];
      throw new Error('this database answers whole results');
    }
  }

  const driver: Driver = {
    init: async () => {},
    acquireConnection: async () => new Connection(),
    releaseConnection: async (connection) => (connection as Connection).release(),
    beginTransaction: async (connection) => void (await (connection as Connection).begin()),
    commitTransaction: async (connection) => void (await (connection as Connection).run([{ sql: 'commit' }])),
    rollbackTransaction: async (connection) =>
      void (await (connection as Connection).run([{ sql: 'rollback' }])),
    destroy: async () => {},
  };

  const kysely = new Kysely<any>({
    dialect: {
      createDriver: () => driver,
      createAdapter: () => new SqliteAdapter(),
      createIntrospector: (db) => new SqliteIntrospector(db),
      createQueryCompiler: () => new SqliteQueryCompiler(),
    },
  });

  return {
    kysely,
    /** Hands the database its engine; everything that was asked before now runs. */
    connect(engine: Run) {
      run = engine;
      schemaDone = 0;
      prepared = Promise.resolve();
      opened();
    },
    disconnect,
    /** Statements that make a table, run once before the first query after their declaration. */
    declareSchema: (...statements: Statement[]) => void schema.push(...statements),
    /** All or nothing; pass `within` to every step, since nobody else is served meanwhile. */
    transaction: <T>(steps: (within: Within) => Promise<T>): Promise<T> =>
      kysely.transaction().execute(steps),
    /** Several ready statements in one message to the engine, all or nothing. */
    runTogether: (statements: Statement[], within: Within = kysely) =>
      within.getExecutor().provideConnection((connection) => (connection as Connection).run(statements)),
  };
}

const alteredColumn = (sql: string) => /^alter table "(\w+)" add column "(\w+)"/.exec(sql);

/** Tells one set of statements from another. */
function numberOf(statements: Statement[]): number {
  let number = 7;
  for (const { sql } of statements)
    for (let i = 0; i < sql.length; i++) number = (number * 31 + sql.charCodeAt(i)) | 0;
  return number;
}
