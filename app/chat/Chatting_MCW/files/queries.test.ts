/*
 * Runs the file queries against a store in memory, to prove that a first page and its continuation
 * together give each file once, newest first.
 */
import { expect, test } from 'vitest';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { LocalConversationMessage } from '../../Chatting_MCS/tables';
import {
  GetLocalConversationFiles,
  GetLocalConversationFilesCount,
  GetMoreLocalConversationFiles,
} from './queries';

test('pages of files skip and repeat none, also between two of the same moment and after a delete', async () => {
  // The store has to be connected first, because the table calls below run through it.
  store.connect((await openMemory()).engine.run);
  const { image, document, video } = MessageType;
  const file = (Id: string, second: number, MessageTypeId: number, more = {}) =>
    LocalConversationMessage.rec({
      ...{ Id, ConversationId: 1, MessageTypeId, CreatedOn: new Date(second * 1000).toISOString() },
      ...{ MessageStatusId: MessageStatus.sent, ...more },
    });
  // 'b' and 'c' share a moment, so only their Id orders them. The last four rows each miss one
  // condition: type, status twice, and conversation.
  await LocalConversationMessage.createOrUpdateAll([
    ...[file('z', 1, image), file('b', 2, document), file('c', 2, image), file('a', 3, image)],
    file('video', 2, video),
    file('deleted', 2, image, { MessageStatusId: MessageStatus.delete }),
    file('not there yet', 2, image, { MessageStatusId: MessageStatus.processing }),
    file('elsewhere', 1, image, { ConversationId: 2 }),
  ]);
  expect(await GetLocalConversationFilesCount(1)).toBe(4);
  const first = await GetLocalConversationFiles(1, 2);
  // Counting on from two would now skip 'b', as only 'c', 'b' and 'z' are left. Going on after 'c'
  // still finds 'b' and 'z'.
  await LocalConversationMessage.delete({ Id: 'a' });
  const next = await GetMoreLocalConversationFiles(first[1], 5);
  expect([...first, ...next].map(({ Id }) => Id)).toEqual(['a', 'c', 'b', 'z']);
});
