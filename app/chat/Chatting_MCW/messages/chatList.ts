// The messages that the list holds. Loads, pages and pushes change them one after the other, so that a slow read
// never undoes a quick one.
import { ref, shallowReactive, shallowRef } from 'vue';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId, nullDateTime } from '#app/platform';
import { inTurn } from '#app/platform/turns';
import { GetLocalConversationMessageById } from '../../Chatting_MCS/queries';
import type { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import { ChatRec } from '../records';
import * as queries from './queries';

/** So many rows may come in at once beside those that stand there; after more the list begins anew at its end. */
const mostAtOnce = 500;

export const isOwn = (message: ChatRec): boolean => message.ConversationMessageCreatedBy === currentUserId();
const idOf = (message: ChatRec) => message.ConversationMessageId;
const placeOf = (message: ChatRec) => message.ConversationMessageCreatedOn + idOf(message);

export function chatList(ConversationId: number, NumberRecordsPerPage: number) {
  /** Newest first. */
  const ChatList = shallowRef<ChatRec[]>([]);
  const ShowLoadMore = ref(false);
  /** The user's own messages that everybody has read, while their rows still say "sent". */
  const readByAll = shallowReactive(new Set<string>());
  let MaxRecords = NumberRecordsPerPage;
  let TotalMessageByConvId = 0;
  const turn = <T>(step: () => Promise<T>) => inTurn(`message list ${ConversationId}`, step);
  const listed = () => new Map(ChatList.value.map((message) => [idOf(message), message]));
  const count = (since?: string) =>
    queries.GetLocalConversationMessagesByConversationIdTotal(ConversationId, since);

  /** A message that has not changed stays the same object, and its row is not drawn again. */
  function converted(rows: LocalConversationMessageRec[]): ChatRec[] {
    const before = listed();
    return rows.map(queries.chatRecOf).map((message) => {
      const old = before.get(idOf(message));
      return old && ChatRec.equal(old, message) ? old : message;
    });
  }

  async function refreshReadMarks(messages = ChatList.value) {
    const open = messages.filter(
      (message) =>
        isOwn(message) &&
        message.LocalConversationMessageMessageStatusId === MessageStatus.sent &&
        !readByAll.has(idOf(message)),
    );
    for (const id of await queries.readAmong(open.map(idOf))) readByAll.add(id);
  }

  async function read(limit: number) {
    const messages = converted(
      await queries.GetLocalConversationMessagesByConversationId(ConversationId, limit),
    );
    await refreshReadMarks(messages);
    MaxRecords = limit;
    ChatList.value = messages;
    ShowLoadMore.value = messages.length === limit;
  }

  /** Takes in what is newer than the oldest row, and answers the rows that have come. */
  async function readAgain(): Promise<ChatRec[]> {
    const before = listed();
    const oldest = ChatList.value.at(-1)?.ConversationMessageCreatedOn;
    const needed = oldest ? await count(oldest) : 0;
    await read(needed > MaxRecords + mostAtOnce ? MaxRecords : Math.max(needed, MaxRecords));
    return ChatList.value.filter(
      (message) => !before.has(idOf(message)) && message.ConversationMessageCreatedOn >= (oldest ?? ''),
    );
  }

  return {
    ChatList,
    ShowLoadMore,
    readByAll,
    refreshReadMarks: () => turn(refreshReadMarks),

    load: () =>
      turn(async () => {
        // counted first: what comes in between makes the next count differ
        [TotalMessageByConvId] = await Promise.all([count(), read(MaxRecords)]);
      }),

    /** Reads only the page itself: the twentieth costs no more than the first. */
    loadMore: () =>
      turn(async () => {
        const rows = await queries.GetLocalConversationMessagesByConversationId(
          ConversationId,
          NumberRecordsPerPage,
          ChatList.value.at(-1),
        );
        const older = rows.map(queries.chatRecOf);
        await refreshReadMarks(older);
        MaxRecords += NumberRecordsPerPage;
        ChatList.value = [...ChatList.value, ...older];
        ShowLoadMore.value = older.length === NumberRecordsPerPage;
      }),

    /** Reads again when the store holds another number of messages than the list knows of; answers the new ones. */
    catchUp: () =>
      turn(async () => {
        const total = await count();
        if (total === TotalMessageByConvId) return [];
        TotalMessageByConvId = total;
        return readAgain();
      }),

    /** Answers the messages that are new in the list. */
    takeNewer: () =>
      turn(async () => {
        const since = ChatList.value[0]?.ConversationMessageCreatedOn ?? nullDateTime;
        const rows = await queries.GetNewerMessages(ConversationId, since);
        if (rows.length > mostAtOnce) return readAgain();
        const before = listed();
        const added = rows.filter((row) => !before.has(row.Id)).map(queries.chatRecOf);
        if (added.length === 0) return added;
        MaxRecords += added.length;
        TotalMessageByConvId += added.length;
        ChatList.value = [...added, ...ChatList.value].sort((a, b) => (placeOf(a) < placeOf(b) ? 1 : -1));
        return added;
      }),

    update: (id: string) =>
      turn(async () => {
        const row = listed().has(id) && (await GetLocalConversationMessageById(id));
        if (!row) return;
        const [fresh] = converted([row]);
        ChatList.value = ChatList.value.map((message) => (idOf(message) === id ? fresh : message));
      }),
  };
}
export type ChatListState = ReturnType<typeof chatList>;
