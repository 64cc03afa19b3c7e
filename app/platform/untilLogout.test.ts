/*
 * Starts three kinds of work, signs out before any has finished, and checks which writes still
 * reach the store. Positive Ids must arrive; negative ones are written by whoever would have gone
 * on after the logout, and must not.
 */
import { expect, test } from 'vitest';
import { dropEarlierCalls } from './calls/serverCall';
import { longInteger, record } from './records/records';
import { openMemory } from './store/engine/engine';
import { localTable, store, transaction } from './store/store';
import { inTurn } from './turns';
import { DroppedAnswer } from './untilLogout';

const Note = localTable('Note', record('NoteRec', { Id: longInteger }));
const write = (Id: number) => Note.createOrUpdate({ Id });

test('a logout lets through what is with the store already; whoever asked for it writes nothing more', async () => {
  store.connect((await openMemory()).engine.run);
  const underWay = [
    write(1).then(() => write(-1)),
    transaction(async (within) => {
      // This wait puts the write below after the logout, yet a transaction that was begun is
      // completed.
      await Note.count(undefined, within);
      await Note.createOrUpdate({ Id: 2 }, within);
    }).then(() => write(-2)),
    inTurn('notes', () => write(-3)),
  ];
  dropEarlierCalls();
  const ends = await Promise.all(underWay.map((one) => one.catch((error) => error)));
  expect(ends.filter((end) => end instanceof DroppedAnswer)).toHaveLength(3);
  // The same key serves the next session: the dropped turn does not block it.
  await inTurn('notes', () => write(3));
  expect((await Note.rows()).map(({ Id }) => Id)).toEqual([1, 2, 3]);
});
