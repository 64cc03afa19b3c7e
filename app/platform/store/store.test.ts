/*
 * Exercises the local store against a real SQL engine that lives in memory and is connected once
 * for the whole run. The two tables declared at the top share that database, so both are emptied
 * before each test and every test may count its rows from nothing. Most tests write through a
 * table and read back through it, which checks the round trip rather than the SQL in between. The
 * test of an app update opens an engine of its own, because it has to connect several database
 * objects to the same data.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { binary, boolean, dateTime, type Fields, longInteger, now, record, reference, text } from '../index';
import { openMemory } from './engine/engine';
import { createDatabase } from './sql/database';
import { tablesOf } from './sql/tables';
import { joined, localTable, refersTo, store, transaction } from './store';

/**
 * Its rows are written without an Id, and `create` answers the one they got; the rows of Plant
 * bring their own.
 */
const Shelf = localTable(
  'Shelf',
  record('ShelfRec', {
    Id: longInteger,
    StoreId: reference,
    Name: text,
    IsFull: boolean,
    MadeOn: dateTime,
    Photo: binary,
  }),
  { numbered: true, indexes: [['StoreId']] },
);
const Plant = localTable('Plant', record('PlantRec', { Id: longInteger, ShelfId: reference, Name: text }));

beforeAll(async () => store.connect((await openMemory()).engine.run));
beforeEach(async () => {
  await Shelf.deleteAll();
  await Plant.deleteAll();
});

test('a row comes back as it was written', async () => {
  // The quotes in the name would break a statement that had the value pasted into its text, and
  // the bytes 0 and 255 are the ends of the range a photo must survive.
  const row = Shelf.rec({
    StoreId: 4,
    Name: "Kast '1'",
    IsFull: true,
    MadeOn: now(),
    Photo: new Uint8Array([0, 255, 7]),
  });
  const Id = await Shelf.create(row);
  expect(Id).toBeGreaterThan(0);
  expect(await Shelf.first((q) => q.where('IsFull', '=', true))).toEqual({ ...row, Id });
});

test('the null identifier is stored as NULL and read as 0', async () => {
  // The first row leaves StoreId out, so `rec` fills in 0, the null identifier.
  await Shelf.createOrUpdateAll([
    Shelf.rec({ Name: 'van niemand' }),
    Shelf.rec({ Name: 'van drie', StoreId: 3 }),
  ]);
  const names = async (id: number) =>
    (await Shelf.rows((q) => q.where(refersTo('StoreId', id)))).map((r) => r.Name);
  // In SQL a comparison `= NULL` matches no row, so `refersTo` cannot simply compare when the
  // identifier is 0.
  expect(await names(0)).toEqual(['van niemand']);
  expect(await names(3)).toEqual(['van drie']);
  expect((await Shelf.first((q) => q.where('Name', '=', 'van niemand')))?.StoreId).toBe(0);
});

test('create-or-update overwrites the row with the same key', async () => {
  await Plant.createOrUpdate(Plant.rec({ Id: 7, Name: 'varen', ShelfId: 1 }));
  // ShelfId is left out here and must come back as 0, not as the earlier 1: the whole row is
  // replaced, nothing is merged.
  await Plant.createOrUpdate(Plant.rec({ Id: 7, Name: 'cactus' }));
  expect(await Plant.rows()).toEqual([{ Id: 7, Name: 'cactus', ShelfId: 0 }]);
});

test('a table whose rows nothing tells apart is refused by its name', () => {
  // The refusal comes at the declaration, before any row is written, and the message must name
  // both the table and the key it lacks.
  expect(() => localTable('Loose', record('LooseRec', { Name: text }))).toThrow(/Loose.*Id/);
});

test('a failed transaction leaves nothing, and others wait for its end', async () => {
  // Not awaited on purpose: the count below is asked for while the transaction is still open. Run
  // in between, it would find the row 'half' and answer 1.
  const failing = transaction(async (within) => {
    await Plant.createOrUpdate(Plant.rec({ Id: 1, Name: 'half' }), within);
    throw new Error('broken off');
  });
  const after = Plant.count();
  await expect(failing).rejects.toThrow('broken off');
  expect(await after).toBe(0);
});

test('on a full phone a transaction is all or nothing, also for steps that did not wait for each other', async () => {
  await Plant.createOrUpdate(Plant.rec({ Id: 1, Name: 'blijft' }));
  // SQLite does not lower this limit below the present size of the database, so asking for 1 page
  // freezes it at what it has now.
  const allow = (pages: number) => store.runTogether([{ sql: `pragma max_page_count=${pages}` }]);
  await allow(1); // as many as there are
  // The long name needs new pages and fails, while the delete by itself would succeed.
  // `Promise.all` rejects at the first failure without waiting for the other step, yet the delete
  // must be undone too.
  const steps = transaction((within) =>
    Promise.all([
      Plant.createOrUpdate(Plant.rec({ Id: 2, Name: 'x'.repeat(1_000_000) }), within),
      Plant.delete({ Id: 1 }, within),
    ]),
  );
  await expect(steps).rejects.toThrow();
  // The limit stays with the connection, which the tests share, so it is raised again before
  // anything else is written.
  await allow(1_000_000);
  expect((await Plant.rows()).map((r) => r.Name)).toEqual(['blijft']);
});

test('a replaced list is all or nothing', async () => {
  await Plant.createOrUpdate(Plant.rec({ Id: 1, Name: 'blijft' }));
  // An object cannot be stored as text, so the list breaks on its second row. The row with Id 1
  // must then still be there and the good row with Id 2 must not.
  const broken = { ...Plant.rec({ Id: 3 }), Name: {} as string };
  await expect(Plant.replaceAll([Plant.rec({ Id: 2 }), broken])).rejects.toThrow();
  expect((await Plant.rows()).map((r) => r.Name)).toEqual(['blijft']);
});

test('an update of the app adds tables and columns, and the rows stay', async () => {
  const { engine } = await openMemory();
  // Each call imitates one start of the app: a fresh database object, its tables declared before
  // `connect`, and the same engine underneath with the data of the start before.
  const open = (fields: Fields, ...more: string[]) => {
    const database = createDatabase();
    const { table } = tablesOf(database);
    const tables = ['Pot', ...more].map((name) => table(name, record(name, fields)));
    database.connect(engine.run);
    return tables;
  };
  const [old] = open({ Id: longInteger, Name: text });
  await old.create({ Id: 1, Name: 'terracotta' });
  // The first round has to add the column IsGlazed and the table Soil; the second finds both there
  // and must not trip over them. Both rounds write Soil row 2, so its count stays 1.
  for (const _start of ['first', 'second']) {
    const [pot, soil] = open({ Id: longInteger, Name: text, IsGlazed: boolean }, 'Soil');
    expect(await pot.rows()).toEqual([{ Id: 1, Name: 'terracotta', IsGlazed: false }]);
    await soil.createOrUpdate({ Id: 2, Name: 'klei', IsGlazed: true });
    expect(await soil.count()).toBe(1);
  }
});

test('a join answers one whole row per table', async () => {
  const ShelfId = await Shelf.create(Shelf.rec({ Name: 'raam' }));
  await Plant.createOrUpdateAll([
    Plant.rec({ Id: 1, Name: 'varen', ShelfId }),
    Plant.rec({ Id: 2, Name: 'los' }),
  ]);
  // Both tables have an Id and a Name, so the answer has to keep them apart by table. Plant 2 has
  // no shelf, and its Shelf part comes back as a row of empty values, '' and 0, instead of nulls.
  const rows = await joined({ Plant, Shelf }, (db) =>
    db.selectFrom('Plant').leftJoin('Shelf', 'Shelf.Id', 'Plant.ShelfId').orderBy('Plant.Id'),
  );
  expect(rows.map((r) => [r.Plant.Name, r.Shelf.Name, r.Shelf.Id])).toEqual([
    ['varen', 'raam', ShelfId],
    ['los', '', 0],
  ]);
});
