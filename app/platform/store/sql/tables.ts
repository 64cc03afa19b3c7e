// Tables: a record gives the columns. The same calls serve the phone's store and the server's database.
import type { ExpressionBuilder, QueryCreator, SelectQueryBuilder } from 'kysely';
import type { Field, Fields, RecordType, Values } from '../../records/records';
import type { Database, Within } from './database';

const sqlTypes = {
  text: 'text',
  textReference: 'text',
  integer: 'integer',
  reference: 'integer',
  boolean: 'integer',
  decimal: 'real',
  binary: 'blob',
};

interface TableOptions<F extends Fields> {
  /** Columns that tell rows apart; `Id` unless given. */
  key?: (keyof F & string)[];
  /** The store numbers a row whose `Id` is 0. */
  numbered?: boolean;
  indexes?: (keyof F & string)[][];
}

type Row<F extends Fields> = Values<F>;
type Rows<N extends string, F extends Fields> = { [K in N]: Row<F> };
type Query<N extends string, F extends Fields> = SelectQueryBuilder<Rows<N, F>, N, Row<F>>;

export interface Table<N extends string = string, F extends Fields = Fields> {
  readonly tableName: N;
  readonly rec: RecordType<F>;
  /** Rows by a typed query: `rows((q) => q.where('IsInSession', '=', true).limit(1))`. */
  rows(narrow?: (query: Query<N, F>) => Query<N, F>, within?: Within): Promise<Row<F>[]>;
  /** The first of those rows; undefined when there is none. */
  first(narrow?: (query: Query<N, F>) => Query<N, F>, within?: Within): Promise<Row<F> | undefined>;
  /** The first of those rows; a record of defaults when there is none. */
  firstOrEmpty(narrow?: (query: Query<N, F>) => Query<N, F>, within?: Within): Promise<Row<F>>;
  count(narrow?: (query: Query<N, F>) => Query<N, F>, within?: Within): Promise<number>;
  /** Adds a row and answers its identifier. */
  create(row: Row<F>, within?: Within): Promise<number>;
  createOrUpdate(row: Row<F>, within?: Within): Promise<void>;
  createOrUpdateAll(rows: Row<F>[], within?: Within): Promise<void>;
  /** Changes the given columns of the rows that the condition picks; answers how many there were. */
  update(values: Partial<Row<F>>, where: Partial<Row<F>>, within?: Within): Promise<number>;
  delete(where: Partial<Row<F>>, within?: Within): Promise<number>;
  deleteAll(within?: Within): Promise<void>;
  /** Deletes every row and writes these, all or nothing. */
  replaceAll(rows: Row<F>[], within?: Within): Promise<void>;
}

const toColumn = (field: Field<any>, value: unknown) => {
  if (field.column === 'reference' || field.column === 'textReference') return value || null;
  return field.column === 'boolean' ? Number(value) : value;
};

const fromColumn = (field: Field<any>, value: unknown) => {
  if (value === null || value === undefined) return field.make();
  // the server's driver hands out bare buffers
  if (field.column === 'binary') return new Uint8Array(value as ArrayBuffer);
  return field.column === 'boolean' ? Boolean(value) : value;
};

type Tables = Record<string, Table<any, any>>;
type Db<T extends Tables> = {
  [K in keyof T as T[K]['tableName']]: T[K] extends Table<any, infer F> ? Row<F> : never;
};
type Joined<T extends Tables> = { [K in keyof T]: T[K] extends Table<any, infer F> ? Row<F> : never };

function readRow<F extends Fields>(rec: RecordType<F>, row: Record<string, unknown>, prefix = ''): Values<F> {
  const made: Record<string, unknown> = {};
  for (const name of Object.keys(rec.fields)) made[name] = fromColumn(rec.fields[name], row[prefix + name]);
  return made as Values<F>;
}

/** A condition on a reference column: the null identifier picks the rows that refer to nothing. */
export const refersTo = (column: string, id: number | string) => (eb: ExpressionBuilder<any, any>) =>
  id ? eb(column, '=', id as never) : eb(column, 'is', null);

/** The calls that declare and join the tables of one database; `numbering` is how its numbered tables get their `Id`. */
export function tablesOf({ outside, declareSchema, runTogether }: Database, numbering = 'primary key') {
  function table<N extends string, F extends Fields>(
    tableName: N,
    rec: RecordType<F>,
    { key = ['Id'], numbered = false, indexes = [] }: TableOptions<F> = {},
  ): Table<N, F> {
    type R = Row<F>;
    const names = Object.keys(rec.fields);
    const lacking = key.find((name) => !names.includes(name));
    if (lacking) throw new Error(`${tableName} has no ${lacking}: give it one, or a key`);
    const quoted = names.map((name) => `"${name}"`).join(',');
    const columnOf = (name: string) => {
      const kind = rec.fields[name].column;
      if (!kind) throw new Error(`${tableName}.${name} cannot be a column`);
      return `"${name}" ${sqlTypes[kind]}`;
    };
    const withKey = (name: string) =>
      numbered && name === 'Id' ? `${columnOf(name)} ${numbering}` : columnOf(name);
    const index = (columns: string[], unique = '') => ({
      sql: `create ${unique} index if not exists "${tableName}_${columns.join('_')}" on "${tableName}" (${columns.map((c) => `"${c}"`).join(',')})`,
    });
    declareSchema(
      { sql: `create table if not exists "${tableName}" (${names.map(withKey).join(',')})` },
      ...names.map((name) => ({
        sql: `alter table "${tableName}" add column ${columnOf(name)}`,
      })),
      ...(numbered ? [] : [index(key, 'unique')]),
      ...indexes.map((columns) => index(columns)),
    );

    const read = (row: Record<string, unknown>) => readRow(rec, row);
    const write = (row: R) =>
      names.map((name) =>
        numbered && name === 'Id' && !row[name] ? null : toColumn(rec.fields[name], row[name]),
      );
    const marks = names.map(() => '?').join(',');
    const insert = `insert into "${tableName}" (${quoted}) values (${marks})`;
    // an old row of the same key goes first, also where a key column is NULL, which no unique index compares
    const upsert = (rows: readonly R[]) => [
      {
        sql: `delete from "${tableName}" where ${key.map((k) => `"${k}" is ?`).join(' and ')}`,
        many: rows.map((row) => key.map((k) => toColumn(rec.fields[k], row[k]))),
      },
      // of two rows with the same key the later one stands
      { sql: insert.replace('insert', 'insert or replace'), many: rows.map(write) },
    ];
    const from = (within: Within = outside) =>
      (within.queries as QueryCreator<Rows<N, F>>).selectFrom(tableName as never) as unknown as Query<N, F>;
    const conditions = (where: Partial<R>) => {
      const given = Object.keys(where);
      if (given.length === 0) throw new Error('a condition is needed');
      return {
        sql: given.map((name) => `"${name}" is ?`).join(' and '),
        params: given.map((name) => toColumn(rec.fields[name], where[name])),
      };
    };

    const rows: Table<N, F>['rows'] = async (narrow = (q) => q, within) => {
      const found = await narrow(from(within).selectAll() as never).execute();
      return found.map((row) => read(row as Record<string, unknown>));
    };
    const first: Table<N, F>['first'] = async (narrow = (q) => q, within) =>
      (await rows((q) => narrow(q).limit(1), within))[0];

    return {
      tableName,
      rec,
      rows,
      first,
      firstOrEmpty: async (narrow, within) => (await first(narrow, within)) ?? rec(),
      async count(narrow = (q) => q, within) {
        const query = narrow(from(within)).select((eb: any) => eb.fn.countAll().as('n'));
        return Number(((await query.executeTakeFirst()) as { n: number } | undefined)?.n ?? 0);
      },
      async create(row, within) {
        const [result] = await runTogether([{ sql: insert, params: write(row) }], within);
        return result.lastId;
      },
      createOrUpdate: async (row, within) => void (await runTogether(upsert([row]), within)),
      createOrUpdateAll: async (all, within) => void (all.length && (await runTogether(upsert(all), within))),
      async update(values, where, within) {
        const changed = Object.keys(values);
        const condition = conditions(where);
        const sql = `update "${tableName}" set ${changed.map((n) => `"${n}" = ?`).join(',')} where ${condition.sql}`;
        const params = [...changed.map((n) => toColumn(rec.fields[n], values[n])), ...condition.params];
        const [result] = await runTogether([{ sql, params }], within);
        return result.changes;
      },
      async delete(where, within) {
        const condition = conditions(where);
        const sql = `delete from "${tableName}" where ${condition.sql}`;
        const [result] = await runTogether([{ sql, params: condition.params }], within);
        return result.changes;
      },
      deleteAll: async (within) => void (await runTogether([{ sql: `delete from "${tableName}"` }], within)),
      replaceAll: async (all, within) =>
        void (await runTogether(
          [{ sql: `delete from "${tableName}"` }, ...(all.length ? upsert(all) : [])],
          within,
        )),
    };
  }

  /** Typed queries over the given tables, for queries that the table's own calls cannot say. */
  const queryOver = <T extends Tables>(_tables: T, within: Within = outside) =>
    within.queries as QueryCreator<Db<T>>;

  /**
   * One whole row per table: `joined({ LocalConversation, LocalUser }, (db) => db.selectFrom(…).innerJoin(…))`.
   * A table that an outer join did not match gives a record of defaults.
   */
  async function joined<T extends Tables>(
    tables: T,
    query: (db: QueryCreator<Db<T>>) => SelectQueryBuilder<any, any, any>,
    within?: Within,
  ): Promise<Joined<T>[]> {
    const columns = Object.values(tables).flatMap(({ tableName, rec }) =>
      Object.keys(rec.fields).map((name) => `${tableName}.${name} as ${tableName}.${name}`),
    );
    const found = await query(queryOver(tables, within)).select(columns).execute();
    return found.map((row) =>
      Object.fromEntries(
        Object.entries(tables).map(([as, { tableName, rec }]) => [as, readRow(rec, row, `${tableName}.`)]),
      ),
    ) as Joined<T>[];
  }

  return { table, queryOver, joined };
}
