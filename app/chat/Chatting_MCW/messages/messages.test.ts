// The message list without a page: what it holds after loads, pages, pushes and syncs, and how that is drawn.
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { ButtonRec } from '#app/libraries/DOvuri_Pat/records';
import { ActionSheetCaller, MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import {
  LocalConversationMarker,
  LocalConversationMessage,
  LocalConversationMessageUser,
} from '../../Chatting_MCS/tables';
import {
  ChatMessageOption_GetActionRequested,
  ChatMessageOption_GetActionSheetCallerId,
} from '../messageOptions';
import { type ChatListState, chatList } from './chatList';
import { isDeleted, isStuck, linesOf } from './lines';
import { chatRecOf } from './queries';

// The user is number 1, while `message` writes as number 2 unless told otherwise. Messages are
// therefore someone else's by default.
vi.mock('#app/platform/calls/session', async (original) => ({
  ...(await original<object>()),
  currentUserId: () => 1,
}));

const { processing, sent, read, delete: deleted } = MessageStatus;
const start = Date.parse('2026-03-10T12:00:00Z');
/** Message `n` was written `n` seconds after the start. */
const message = (n: number, more: Partial<LocalConversationMessageRec> = {}) =>
  LocalConversationMessageRec({
    ...{ Id: `m${n}`, ConversationId: 7, CreatedBy: 2, MessageStatusId: sent },
    CreatedOn: new Date(start + n * 1000).toISOString(),
    ...more,
  });
/**
 * Both ends are included: span(8, 12) gives five numbers.
 */
const span = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);
/**
 * Writes to the store alone. The list learns of it when a test calls one of its own steps.
 */
const arrive = (numbers: number[]) =>
  LocalConversationMessage.createOrUpdateAll(numbers.map((n) => message(n)));

describe('the list', () => {
  let list: ChatListState;
  // The list is newest first. Turning it round lets the expectations read from old to new, with
  // 'm13' as 13.
  const shown = () => list.ChatList.value.map((one) => Number(one.ConversationMessageId.slice(1))).reverse();
  // One database in memory serves all tests of this block, so whatever `beforeEach` does not
  // replace stays for the next test.
  beforeAll(async () => store.connect((await openMemory()).engine.run));
  beforeEach(async () => {
    // The message of conversation 8 is there to show up if a query forgets to ask for the
    // conversation.
    await LocalConversationMessage.replaceAll([message(0, { ConversationId: 8 })]);
    await arrive(span(1, 12));
    // Conversation 7 in pages of five: after the load the list holds 8 to 12, the starting point
    // for the numbers in the tests below.
    list = chatList(7, 5);
    await list.load();
  });

  // The first further page brings 3 to 7, counted from the oldest listed message, so the pushed 13
  // does not shift it. The second finds just 1 and 2, and then nothing is left to load.
  test('older messages stay within reach after a pushed one, to the very first', async () => {
    await arrive([13]);
    await list.takeNewer();
    await list.loadMore();
    expect([shown(), list.ShowLoadMore.value]).toEqual([span(3, 13), true]);
    await list.loadMore();
    expect([shown(), list.ShowLoadMore.value]).toEqual([span(1, 13), false]);
  });

  // Five more would be 3 to 7, but 3 belongs with 1. The page goes on to 1 and takes 2 along,
  // which lies between them.
  test('a page that would end between pictures sent together goes on to the first of them', async () => {
    const together = [1, 3].map((n) => message(n, { GroupImageGUID: 'g' }));
    await LocalConversationMessage.createOrUpdateAll(together);
    await list.loadMore();
    expect(shown()).toEqual(span(1, 12));
  });

  // The pages hold 8 to 12 and 3 to 7. The push makes the newest six long and so a new list, while
  // the older one must remain the very same object, not merely an equal one.
  test('rows stay in their pages, and only a page that changed is another', async () => {
    await list.loadMore();
    const [newest, older] = list.pages.value.values();
    await arrive([13]);
    await list.takeNewer();
    const after = [...list.pages.value.values()];
    expect([after.map((page) => page.length), after[0] === newest, after[1] === older]).toEqual([
      [6, 5],
      false,
      true,
    ]);
    // The older page is named after its newest message, 'm7', and runs 7, 6, 5, 4, 3. The deleted
    // 4 is therefore at index 3.
    await LocalConversationMessage.createOrUpdate(message(4, { MessageStatusId: deleted }));
    await list.update('m4');
    expect(
      list.pages.value
        .get('m7')
        ?.map((line) => isDeleted(line.message))
        .indexOf(true),
    ).toBe(3);
  });

  // Both messages have the same time, so asking for strictly later ones would miss 13. The three
  // steps run at once and must still add it a single time.
  test('a second message of the same moment comes in, and once', async () => {
    await LocalConversationMessage.create(message(13, { CreatedOn: message(12).CreatedOn }));
    await Promise.all([list.takeNewer(), list.catchUp(), list.takeNewer()]);
    expect(shown()).toEqual(span(8, 13));
  });

  // When 13 reaches the store, 14 is already listed. Looking only beyond the newest listed message
  // would pass it by.
  test('a pushed message that was overtaken by the next one takes its place', async () => {
    await arrive([14]);
    await list.takeNewer();
    await arrive([13]);
    expect(await list.takeNewer()).toHaveLength(1);
    expect(shown()).toEqual(span(8, 14));
  });

  test('messages that have left the phone leave the list', async () => {
    await LocalConversationMessage.delete({ ConversationId: 7 });
    await list.takeNewer();
    expect(shown()).toEqual([]);
  });

  // After the push the list is 8 to 12 and 73. The sync returns the 60 messages from 13 to 72, and
  // the oldest row, last in the list, keeps its identity.
  test('a sync fills the hole that a lone push left, and takes nothing away', async () => {
    await arrive([73]);
    await list.takeNewer();
    const before = list.ChatList.value.at(-1);
    await arrive(span(13, 72));
    expect(await list.catchUp()).toHaveLength(60);
    expect(shown()).toEqual(span(8, 73));
    expect(list.ChatList.value.at(-1)).toBe(before);
  });

  // `catchUp` returns new messages only, hence the empty answer. The rows run 12, 11, 10, 9, 8, so
  // the deleted 10 is the third.
  test('what a sync has changed shows, though no message has come', async () => {
    await LocalConversationMessage.createOrUpdate(message(10, { MessageStatusId: deleted }));
    expect(await list.catchUp()).toEqual([]);
    expect(list.ChatList.value.map(isDeleted)).toEqual([false, false, true, false, false]);
  });

  // The marker says that the phone is complete up to 12 and again from 50 to 53. Messages 8 to 12
  // leave the view, and `loadMore` answers false while the gap stands, though there is more to
  // come. With 13 to 49 stored and the marker gone, the next page is 45 to 49.
  test('messages beyond a gap wait for those that are missing in between', async () => {
    const until = (n: number) => message(n).CreatedOn;
    const marker = { Id: 7, CompleteUntil: until(12), NewestFrom: until(50), NewestUntil: until(53) };
    await LocalConversationMarker.createOrUpdate(marker);
    await arrive(span(50, 53));
    await list.catchUp();
    expect([shown(), list.ShowLoadMore.value, await list.loadMore()]).toEqual([span(50, 53), true, false]);
    await arrive(span(13, 49));
    await LocalConversationMarker.deleteAll();
    await list.loadMore();
    expect(shown()).toEqual(span(45, 53));
  });

  // Here 1988 messages come in at once. The list starts again from the newest page of five instead
  // of growing by all of them.
  test.each(['takeNewer', 'catchUp'] as const)('thousands at once are not all drawn by %s', async (step) => {
    await arrive(span(13, 2000));
    await list[step]();
    expect(shown()).toEqual(span(1996, 2000));
  });

  // `takeArrived` gets 13 without any write to the store. The four that follow must add nothing:
  // the same message again, one older than the loaded page, one of another conversation and one
  // still being processed.
  test('an answer shows before the store has it, once, and gives way to what the store knows better', async () => {
    expect(await list.takeArrived([message(13)])).toHaveLength(1);
    for (const late of [
      message(13),
      message(2),
      message(14, { ConversationId: 8 }),
      message(15, { MessageStatusId: processing }),
    ])
      expect(await list.takeArrived([late])).toEqual([]);
    // The store now knows 13 as deleted. Its row must replace the one taken from the answer, not
    // come beside it, even with three steps at once.
    await LocalConversationMessage.create(message(13, { MessageStatusId: deleted }));
    await Promise.all([list.update('m13'), list.takeNewer(), list.catchUp()]);
    expect([shown(), isDeleted(list.ChatList.value[0])]).toEqual([span(8, 13), true]);
  });

  // One recipient who has not read it keeps 13 unread. Message 14 has no recipient rows and is
  // itself only sent, so it stays out to the end.
  test('an own message is read once its last recipient has read it', async () => {
    const recipient = (LocalUserId: number, MessageStatusId: number) =>
      LocalConversationMessageUser.createOrUpdate({
        Id: `r${LocalUserId}`,
        LocalConversationMessageId: 'm13',
        LocalUserId,
        MessageStatusId,
      });
    await LocalConversationMessage.createOrUpdateAll([13, 14].map((n) => message(n, { CreatedBy: 1 })));
    await Promise.all([recipient(2, read), recipient(3, sent), list.takeNewer()]);
    await list.refreshReadMarks();
    expect([...list.readByAll]).toEqual([]);
    await recipient(3, read);
    await list.refreshReadMarks();
    expect([...list.readByAll]).toEqual(['m13']);
  });
});

// newest first: "p" a picture of the group, "x" a deleted one, "w" one whose file is waited for, "t" a text; drawn as "C" collage, "M" message, "-" nothing
test.each([
  ['tppp', 'MC--'],
  ['ptp', 'CM-'],
  ['xpp', '-C-'],
  ['xpx', '-M-'],
  ['xxx', 'M--'],
  ['pwp', 'CM-'],
])('the rows %s are drawn as %s', (rows, drawn) => {
  // A later letter is an older message, as in the list. In 'xpx' one picture is left, which is too
  // few for a collage, so it is drawn as a plain message; in 'xxx' none is left and the first
  // deleted one stands for the group.
  const messages = [...rows].map((kind, i) =>
    chatRecOf(
      message(-i, {
        GroupImageGUID: kind === 't' ? '' : 'g',
        MessageStatusId: { x: deleted, w: processing }[kind] ?? sent,
      }),
    ),
  );
  const lines = linesOf(messages);
  expect(lines.map(({ isDrawn, pictures }) => (pictures ? 'C' : isDrawn ? 'M' : '-')).join('')).toBe(drawn);
  // All rows share a date, so the day belongs to the oldest drawn row. In 'tppp' that is the
  // collage in second place, not the last row, which is not drawn.
  expect(lines.filter((line) => line.ShowDay)).toEqual([lines.findLast((line) => line.isDrawn)]);
});

// Whole minutes count, and there must be more than five: 359 seconds give 5, 360 give 6.
test('an upload gets its warning in its seventh minute', () => {
  const waiting = chatRecOf(message(0, { MessageStatusId: processing }));
  expect([359, 360].map((seconds) => isStuck(waiting, start + seconds * 1000))).toEqual([false, true]);
});

test('every button of a message sheet asks for what it says', () => {
  const meaning: Record<string, string> = {
    Beantwoorden: 'IsReply',
    Berichtinfo: 'IsMessageInfo',
    Downloaden: 'IsDownload',
    'Alles downloaden': 'IsGroupImageDownload',
    Verwijderen: 'IsDelete',
    'Alles verwijderen': 'IsGroupDelete',
  };
  const sheets = ActionSheetCaller.rows.filter(({ Id }) =>
    /^chat(Own|Text|File|Image|Gallery)/.test(ActionSheetCaller.memberOf(Id)),
  );
  // Without this the loop would pass on an empty selection, for instance after the sheets were
  // renamed.
  expect(sheets).not.toEqual([]);
  for (const { Id, AndroidButtonLabels, DestructiveButton } of sheets) {
    const options: unknown[] = JSON.parse(AndroidButtonLabels);
    // The destructive button is numbered after the options. Where a sheet has none, its label has
    // no meaning in the table, and that number must then ask for nothing.
    const labels = [...options.map((option) => ButtonRec.read(option).Label), DestructiveButton];
    // Buttons count from 1, hence `i + 1`.
    const asked = labels.map(
      (_, i) => Object.entries(ChatMessageOption_GetActionRequested(i + 1, Id)).find(([, is]) => is)?.[0],
    );
    expect(asked).toEqual(labels.map((label) => meaning[label]));
  }
});

/**
 * Starts from an own text in a conversation of type 2; each case overrides what it is about.
 */
const sheetFor = (facts: object) =>
  ActionSheetCaller.row(
    ChatMessageOption_GetActionSheetCallerId({
      ...{
        IsOwnMessage: true,
        IsImage: false,
        IsDocument: false,
        IsGroupImage: false,
        ConversationTypeId: 2,
      },
      ...facts,
    }),
  );
/**
 * A message without a sheet counts as one without labels.
 */
const labelsIn = (sheet: ReturnType<typeof sheetFor>) =>
  (JSON.parse(sheet?.AndroidButtonLabels ?? '[]') as unknown[]).map((option) => ButtonRec.read(option).Label);
// The last two columns are the labels left on an own message and on someone else's.
test.each([
  ['a text', {}, ['Berichtinfo'], []],
  ['a picture', { IsImage: true }, ['Downloaden', 'Berichtinfo'], ['Downloaden']],
  [
    'pictures',
    { IsImage: true, IsGroupImage: true },
    ['Alles downloaden', 'Berichtinfo'],
    ['Alles downloaden'],
  ],
])('who has left neither answers nor deletes %s; who is alone does not answer it', (_, kind, own, others) => {
  const afterLeaving = sheetFor({ ...kind, HasLeft: true });
  expect([labelsIn(afterLeaving), afterLeaving?.DestructiveButton]).toEqual([own, '']);
  const alone = { ...kind, IsPartnerGone: true };
  // The pattern leaves out the first letter, so that it fits both 'Verwijderen' and 'Alles
  // verwijderen'.
  expect([labelsIn(sheetFor(alone)), sheetFor(alone)?.DestructiveButton]).toEqual([
    own,
    expect.stringMatching(/erwijderen$/),
  ]);
  expect(labelsIn(sheetFor({ ...alone, IsOwnMessage: false }))).toEqual(others);
});
