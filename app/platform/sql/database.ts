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
  const schema: Statement[] = [];
  let schemaDone = 0;

  function disconnect() {
    run = undefined;
    whenOpen = new Promise((done) => {
      opened = done;
    });
  }
  disconnect();

  async function send(statements: Statement[]): Promise<StatementResult[]> {
    await whenOpen;
    try {
      if (schemaDone < schema.length) {
        const fresh = schema.slice(schemaDone);
        schemaDone = schema.length;
        await run!(await missing(fresh));
      }
      return await run!(statements);
    } catch (error) {
      throw new DatabaseFailure(error instanceof Error ? error.message : String(error));
    }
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

  // one connection, handed from caller to caller: a transaction keeps it until its end
  let lastHolder: Promise<void> = Promise.resolve();
  async function hold(): Promise<() => void> {
    const before = lastHolder;
    let release!: () => void;
    lastHolder = new Promise((done) => {
      release = done;
    });
    await before;
    return release;
  }

  class Connection implements DatabaseConnection {
    constructor(readonly release: () => void) {}
    async executeQuery<R>({ sql, parameters }: CompiledQuery): Promise<QueryResult<R>> {
      const [result] = await send([{ sql, params: parameters.map(sqlValue) }]);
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
    acquireConnection: async () => new Connection(await hold()),
    releaseConnection: async (connection) => (connection as Connection).release(),
    beginTransaction: async () => void (await send([{ sql: 'begin' }])),
    commitTransaction: async () => void (await send([{ sql: 'commit' }])),
    rollbackTransaction: async () => void (await send([{ sql: 'rollback' }])),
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
      within.getExecutor().provideConnection(() => send(statements)),
  };
}

const alteredColumn = (sql: string) => /^alter table "(\w+)" add column "(\w+)"/.exec(sql);
