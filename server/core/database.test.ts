/*
 * Runs one Plant table against real SQLite databases, in a file and in memory. The first test
 * deletes the newest row, reopens the file and checks that the next row gets a higher number; the
 * second checks what a transaction does with a step that lacks `within`.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Sqlite from 'libsql';
import { expect, onTestFinished, test } from 'vitest';
import { longInteger, record, text } from '#app/platform';
import { openDatabase, table, transaction } from './database';

const Plant = table('Plant', record('Plant', { Id: longInteger, Name: text }), {
  numbered: true,
  indexes: [['Name']],
});

test.each([
  ['a new data folder', ''],
  [
    'an older data folder',
    `create table "Plant" ("Id" integer primary key,"Name" text); create index "Plant_Name" on "Plant" ("Name");
     insert into "Plant" values (7, 'palm')`,
  ],
])('in %s no number is given twice, also after a restart', async (_, before) => {
  const folder = mkdtempSync(join(tmpdir(), 'velaro-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const file = join(folder, 'velaro.db');
  const db = new Sqlite(file);
  db.exec(before || 'select 1');

  let close = openDatabase(file);
  // In the older folder the highest row is 7, so this one gets 8. A plain integer primary key
  // counts on from the highest row left, and would give 8 again after the delete.
  const gone = await Plant.create({ Id: 0, Name: 'varen' });
  await Plant.delete({ Id: gone });
  close();
  close = openDatabase(file);
  const next = await Plant.create({ Id: 0, Name: 'cactus' });

  expect(next).toBeGreaterThan(gone);
  expect((await Plant.rows((q) => q.orderBy('Id'))).map(({ Name }) => Name)).toEqual(
    before ? ['palm', 'cactus'] : ['cactus'],
  );
  // The old index goes when its table is dropped, so the declaration must have made it anew.
  expect(db.prepare(`select name from sqlite_master where type = 'index'`).all()).toEqual([
    { name: 'Plant_Name' },
  ]);
  close();
  db.close();
});

test('a step that forgets its transaction fails at once, and holds up nobody', async () => {
  const close = openDatabase(':memory:');
  onTestFinished(close);
  let later = Promise.resolve(0);
  const forgetful = transaction(async (within) => {
    await Plant.create({ Id: 0, Name: 'varen' }, within);
    // The timer inherits the transaction's async context but fires after its end, when `isOpen` is
    // false. So this count may run without `within`, and finds 0 because the row was rolled back.
    later = new Promise<void>((done) => setTimeout(done)).then(() => Plant.count());
    await Plant.count();
  });
  await expect(forgetful).rejects.toThrow('within');
  expect(await later).toBe(0);
});
