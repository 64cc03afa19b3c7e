// A SQL database behind one connection: typed queries through Kysely, one statement or transaction at a time in
// the order of their calls. The phone's store and the server's database are two of these.
import {
  type CompiledQuery,
  type DatabaseConnection,
  DefaultQueryExecutor,
  QueryCreator,
  type QueryResult,
  SqliteAdapter,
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
export interface Within {
  queries: QueryCreator<any>;
  run(statements: Statement[]): Promise<StatementResult[]>;
}

export type Database = ReturnType<typeof createDatabase>;

const sqlValue = (value: unknown) => (typeof value === 'boolean' ? Number(value) : value);

/** `wait` is around everything that somebody outside waits for. */
export function createDatabase(wait: <T>(work: () => Promise<T>) => Promise<T> = (work) => work()) {
  let run: Run | undefined;
  let opened!: () => void;
  let whenOpen = Promise.resolve();
  const schema: Statement[] = [];
  let schemaDone = 0;
  let prepared = Promise.resolve();

  function forgetTables() {
    schemaDone = 0;
    prepared = Promise.resolve();
  }
  function disconnect() {
    run = undefined;
    forgetTables();
    whenOpen = new Promise((done) => {
      opened = done;
    });
  }
  disconnect();

  let tellAsked!: () => void;
  const asked = new Promise<void>((done) => {
    tellAsked = done;
  });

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
    const version = numberOf(fresh);
    await whenOpen;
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
    tellAsked();
    try {
      await turn;
      if (turn) await whenPrepared();
      await whenOpen;
      return await run!(statements);
    } catch (error) {
      throw new DatabaseFailure(error instanceof Error ? error.message : String(error));
    }
  }

  function connection(run: Within['run']): Within {
    const line: DatabaseConnection = {
      async executeQuery<R>({ sql, parameters }: CompiledQuery): Promise<QueryResult<R>> {
        const [result] = await run([{ sql, params: parameters.map(sqlValue) }]);
        return {
          rows: result.rows as R[],
          insertId: BigInt(result.lastId),
          numAffectedRows: BigInt(result.changes),
        };
      },
      streamQuery() {
        throw new Error('this database answers whole results');
      },
    };
    const executor = new DefaultQueryExecutor(new SqliteQueryCompiler(), new SqliteAdapter(), {
      provideConnection: (use) => use(line),
    });
    return { run, queries: new QueryCreator({ executor }) };
  }

  const outside = connection((statements) => wait(() => send(statements, transactionsEnd)));
  return {
    /** For whoever is in no transaction. */
    outside,
    /** Several ready statements in one message to the engine, all or nothing. */
    runTogether: (statements: Statement[], within = outside) => within.run(statements),
    /** Ends when somebody first asks something. */
    asked,
    /** Hands the database its engine; everything that was asked before now runs. */
    connect(engine: Run) {
      if (run) forgetTables();
      run = engine;
      opened();
    },
    disconnect,
    isConnected: () => run !== undefined,
    /** Statements that make a table, run once before the first query after their declaration. */
    declareSchema: (...statements: Statement[]) => void schema.push(...statements),
    /** All or nothing; pass `within` to every step, since nobody else is served meanwhile. */
    transaction: <T>(steps: (within: Within) => Promise<T>): Promise<T> =>
      wait(async () => {
        const turn = transactionsEnd;
        let end!: () => void;
        transactionsEnd = new Promise((done) => {
          end = done;
        });
        try {
          await send([{ sql: 'begin' }], turn);
          const within = connection(send);
          try {
            const result = await steps(within);
            await within.run([{ sql: 'commit' }]);
            return result;
          } catch (error) {
            await within.run([{ sql: 'rollback' }]).catch(() => {}); // the engine may have done so itself
            throw error;
          }
        } finally {
          end();
        }
      }),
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
