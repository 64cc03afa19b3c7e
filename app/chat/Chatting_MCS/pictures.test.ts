/*
 * Checks how long kept pictures stay, with the real storing and cleaning code on an in-memory
 * database. The connection to the store is wrapped, so that the query plan of parameterised
 * updates and deletes is noted before they run. Both tests share that one store: the second counts
 * on the first having emptied it, since pictures left over would change what remains.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { openMemory } from '#app/platform/store/engine/engine';
import { store, transaction } from '#app/platform/store/store';
import { CleanLocalStorage, removeConversation } from './cleaning';
import { storeMessages } from './messageAnswers';
import { keepPicture, keptPicture } from './pictures';
import { LocalConversationMessageRec } from './records';
import { LocalConversationMessage, LocalConversationPicture } from './tables';

/** How the engine finds the rows that statements change. */
const plans: string[] = [];
beforeAll(async () => {
  const { run } = (await openMemory()).engine;
  store.connect((statements) => {
    // Asked before the batch itself runs; explaining a statement does not carry it out.
    for (const { sql, params } of statements.filter(
      (one) => /^(update|delete)/.test(one.sql) && one.params,
    )) {
      const [{ rows }] = run([{ sql: `explain query plan ${sql}`, params }]);
      plans.push(...rows.map((row) => String(row.detail)));
    }
    return run(statements);
  });
});
const keep = (address: string) => keepPicture(address, new Blob([address]));
const kept = async () =>
  (await LocalConversationPicture.rows((q) => q.orderBy('KeptOn'))).map((row) => row.Id);

test('a picture goes with its message, with its conversation, and at logout', async () => {
  // The index serves as conversation: 'a' is in 0, 'b' in 1 and 'c' in 2, so removing conversation
  // 1 below concerns 'b' alone.
  for (const [ConversationId, Id] of ['a', 'b', 'c'].entries()) {
    await LocalConversationMessage.create(LocalConversationMessageRec({ Id, ConversationId, LQFileURL: Id }));
    await keep(Id);
  }
  const deleted = LocalConversationMessageRec({ Id: 'a', MessageStatusId: MessageStatus.delete });
  await transaction((within) => storeMessages([deleted], [], within));
  // Sorted here, because pictures kept at the same moment have no fixed order by KeptOn.
  expect((await kept()).sort()).toEqual(['b', 'c']);
  // it would hold up a long chat
  expect(plans.filter((plan) => plan.startsWith('SCAN LocalConversationMessage'))).toEqual([]);
  await transaction((within) => removeConversation(1, within));
  expect([await keptPicture('b'), await (await keptPicture('c'))?.text()]).toEqual([undefined, 'c']);
  await CleanLocalStorage();
  expect(await kept()).toEqual([]);
});

test('the oldest make room', async () => {
  // Only the clock is faked; timers that the store may wait for go on as usual.
  vi.useFakeTimers({ toFake: ['Date'] });
  // Each picture gets a second of its own. The 501st pushes out '1' and the 502nd '2', which
  // leaves 500 with '3' as the oldest.
  for (let n = 1; n <= 502; n++) {
    vi.setSystemTime(n * 1000);
    await keep(`${n}`);
  }
  vi.useRealTimers();
  const left = await kept();
  expect([left[0], left.length]).toEqual(['3', 500]);
});
