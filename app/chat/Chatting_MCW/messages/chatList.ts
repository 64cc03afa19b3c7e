// The messages that the list holds. Loads, pages and pushes change them one after the other, so that a slow read
// never undoes a quick one.
import { computed, ref, shallowReactive, shallowRef } from 'vue';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId, isNullDateTime, nullDateTime } from '#app/platform';
import { inTurn } from '#app/platform/turns';
import { writingIn } from '../../Chatting_MCS/drafts';
import { gaplessFrom } from '../../Chatting_MCS/pieces';
import type { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { ChatRec } from '../records';
import { linesOf, type Pages, pagesOf } from './lines';
import * as queries from './queries';

/** So many rows may come in at once beside those that stand there; after more the list begins anew at its end. */
const mostAtOnce = 500;

export const isOwn = (message: ChatRec): boolean => message.ConversationMessageCreatedBy === currentUserId();
export const isUnread = (message: ChatRec): boolean =>
  message.LocalConversationMessageMessageStatusId === MessageStatus.sent &&
  message.ConversationMessageTypeId !== MessageType.automatic &&
  !isOwn(message);
const idOf = (message: ChatRec) => message.ConversationMessageId;
const placeOf = (message: ChatRec) => message.ConversationMessageCreatedOn + idOf(message);

export function chatList(ConversationId: number, NumberRecordsPerPage: number) {
  /** Newest first. */
  const ChatList = shallowRef<ChatRec[]>([]);
  const ShowLoadMore = ref(false);
  /** The user's own messages that everybody has read, while their rows still say "sent". */
  const readByAll = shallowReactive(new Set<string>());
  /** The newest message of each page that was loaded after the first. */
  const pageStarts = new Set<string>();
  let MaxRecords = NumberRecordsPerPage;
  /** Texts that the server may not have yet. They are drawn in front; each gives way to its message in the list. */
  const onTheirWay = computed(() =>
    writingIn(ConversationId).onTheirWay.value.map(queries.chatRecOfText).reverse(),
  );
  const has = (id: string) => ChatList.value.some((message) => idOf(message) === id);
  const lines = computed(() => {
    const ahead = onTheirWay.value.filter((text) => !has(idOf(text)));
    return linesOf([...ahead, ...ChatList.value]);
  });
  const turn = <T>(step: () => Promise<T>) => inTurn(`message list ${ConversationId}`, step);
  const listed = () => new Map(ChatList.value.map((message) => [idOf(message), message]));
  const oldestMoment = () => ChatList.value.at(-1)?.ConversationMessageCreatedOn ?? nullDateTime;
  const newestMoment = () => ChatList.value[0]?.ConversationMessageCreatedOn ?? nullDateTime;
  const count = (since: string) =>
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

  /**
   * Pictures that were sent together are drawn as one, so a page does not end between them. Messages beyond a gap wait
   * for those in between, which are on their way.
   */
  async function readPage(limit: number, below?: ChatRec) {
    const [from, found] = await Promise.all([
      gaplessFrom(ConversationId),
      queries.GetLocalConversationMessagesByConversationId(ConversationId, limit, below),
    ]);
    const last = found.at(-1);
    const rest = last?.GroupImageGUID ? await queries.GetRestOfGroup(last, mostAtOnce) : [];
    const rows = [...found, ...rest].filter((row) => row.CreatedOn >= from);
    return { rows, hasOlder: found.length === limit || !isNullDateTime(from) };
  }

  async function read(limit: number) {
    const { rows, hasOlder } = await readPage(limit);
    const messages = converted(rows);
    await refreshReadMarks(messages);
    MaxRecords = limit;
    ChatList.value = messages;
    ShowLoadMore.value = hasOlder;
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

  /** Answers those of the rows that are new in the list. */
  function add(rows: LocalConversationMessageRec[]): ChatRec[] {
    const before = listed();
    const added = rows.filter((row) => !before.has(row.Id)).map(queries.chatRecOf);
    if (added.length === 0) return added;
    MaxRecords += added.length;
    ChatList.value = [...added, ...ChatList.value].sort((a, b) => (placeOf(a) < placeOf(b) ? 1 : -1));
    return added;
  }

  /** Reads a message again, and those that quote it. */
  const update = (id: string) =>
    turn(async () => {
      const ids = ChatList.value.filter((one) => idOf(one) === id || one.ReplyMsgGuid === id).map(idOf);
      const fresh = new Map(converted(await queries.messagesAmong(ids)).map((one) => [idOf(one), one]));
      const next = ChatList.value.map((one) => fresh.get(idOf(one)) ?? one);
      if (next.some((one, i) => one !== ChatList.value[i])) ChatList.value = next;
    });

  return {
    update,
    lines,
    pages: computed<Pages>((before) => pagesOf(lines.value, pageStarts, before)),
    ChatList,
    has,
    ShowLoadMore,
    readByAll,
    refreshReadMarks: () => turn(refreshReadMarks),

    load: (atLeast = 0) => turn(() => read(Math.max(atLeast, MaxRecords))),

    /** Reads only the page itself: the twentieth costs no more than the first. Answers whether there was any. */
    loadMore: () =>
      turn(async () => {
        const { rows, hasOlder } = await readPage(NumberRecordsPerPage, ChatList.value.at(-1));
        const older = rows.map(queries.chatRecOf);
        await refreshReadMarks(older);
        if (older.length > 0) pageStarts.add(idOf(older[0]));
        MaxRecords += NumberRecordsPerPage;
        ChatList.value = [...ChatList.value, ...older];
        ShowLoadMore.value = hasOlder;
        return older.length > 0;
      }),

    /** Reads all rows again, as after a sync; answers the new ones. */
    catchUp: () => turn(readAgain),

    /** Answers the messages that are new in the list. */
    takeNewer: () =>
      turn(async () => {
        const rows = await queries.GetNewerMessages(ConversationId, newestMoment());
        if (ChatList.value.length === 0 || rows.length > mostAtOnce) return readAgain();
        const added = add(rows);
        // the answers to two pushes can cross: then one belongs between those that are listed. A deletion takes them away
        const oldest = ChatList.value.at(-1)!.ConversationMessageCreatedOn;
        const isWhole = (await count(oldest)) === ChatList.value.length;
        return isWhole ? added : [...added, ...(await readAgain())];
      }),

    /**
     * Takes read marks and a single new message straight from the server's answer; all else comes by way of the
     * store. Answers the new one, which is to be read again: the store may know better than a late answer.
     */
    async takeArrived(messages: LocalConversationMessageRec[]): Promise<ChatRec[]> {
      const ours = messages.filter((row) => row.ConversationId === ConversationId);
      for (const row of ours) if (row.MessageStatusId === MessageStatus.read) readByAll.add(row.Id);
      if (ours.length !== 1 || ours[0].MessageStatusId !== MessageStatus.sent) return [];
      return turn(async () => (ours[0].CreatedOn >= oldestMoment() ? add(ours) : []));
    },
  };
}
export type ChatListState = ReturnType<typeof chatList>;
