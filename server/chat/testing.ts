// For tests of the chat: people of the demonstration with phones that can do all that the chat's core offers.
import { type LocalConversationMessageRec, UserShortInfoRec } from '#app/chat/Chatting_MCS/records';
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import type { PushMessage } from '#app/platform/calls/pushMessage';
import { callerOf, cookieName } from '../core/sessions';
import type { startTestServer } from '../core/testing';

/**
 * Handed to `server.person` uncalled, so these modules are imported when that function runs it and
 * not when this file is loaded. The results are spread into one object: if two modules exported
 * the same name, the later one would win.
 */
const load = async () => {
  const { PushNotificationField_GetNotificationFields: fieldsOf } = await import(
    '#app/libraries/DOvuri_Lib/notifications'
  );
  const { ProcessNotification } = await import('#app/chat/Chatting_MCS/pushes');
  const { store } = await import('#app/platform/store/store');
  return {
    ...(await import('#app/chat/Chatting_MCS/cleaning')),
    ...(await import('#app/chat/Chatting_MCS/conversations')),
    ...(await import('#app/chat/Chatting_MCS/deleting')),
    ...(await import('#app/chat/Chatting_MCS/drafts')),
    ...(await import('#app/chat/Chatting_MCS/pieces')),
    ...(await import('#app/chat/Chatting_MCS/reading')),
    ...(await import('#app/chat/Chatting_MCS/sending')),
    ...(await import('#app/chat/Chatting_MCS/sync')),
    endSession: (await import('#app/platform/untilLogout')).endSession,
    AzureBlobStorage_GetFile: (await import('#app/chat/Chatting_MCS/serverActions')).AzureBlobStorage_GetFile,
    recipientsOf: (await import('#app/chat/Chatting_MCS/serverActions'))
      .ConversationMessageUser_GetAllByMessageId,
    Upload_GenerateGUID: (await import('#app/libraries/DOvuri_Pat/uploads')).Upload_GenerateGUID,
    /** The home module's syncs, with their markers. */
    home: {
      ...(await import('#app/home/Velaro/background/sync')),
      ...(await import('#app/home/Velaro/tables')),
      ...(await import('#app/sync/Velaro_MSync/markers')),
      ...(await import('#app/users/Velaro_UserManagement_MCS/tables')),
    },
    settings: await import('#app/libraries/DOvuri_Lib/tables'),
    tables: await import('#app/chat/Chatting_MCS/tables'),
    /** What the layout does with every push. */
    receive: (push: PushMessage, whenBehind?: () => void) =>
      ProcessNotification({ ...fieldsOf(push.ExtraData), ...applications }, whenBehind),
    /** Rows written since the store was opened. */
    async written() {
      // SQLite counts inserted, updated and deleted rows on this connection, also updates that
      // leave a row as it was. The number means little by itself; take it before and after
      // something to see whether that wrote.
      const [{ rows }] = await store.runTogether([{ sql: 'select total_changes() as n' }]);
      return Number(rows[0].n);
    },
  };
};

/** Lets somebody send files over a real connection; each answers its status. */
export async function uploadsOf({ http }: ReturnType<typeof startTestServer>, userId: number) {
  // Filled by the callback below as soon as signing in hands out a token. The sender that is
  // returned reads it at each call, so it has to be signed in before that function is given away.
  let cookie = '';
  const caller = await callerOf(undefined, (token) => {
    cookie = `${cookieName}=${token}`;
  });
  await caller.signIn(userId);
  // Port 0 lets the system choose a free port, so test files that run side by side do not collide.
  // The answer of `listen` holds the port that was chosen.
  const origin = await http.listen({ port: 0, host: '127.0.0.1' });
  return async (about: Record<string, string>, body: BodyInit) => {
    // `about` comes last, so a test can replace any of these, for instance the content type or the
    // cookie, as well as add headers that describe the file.
    const headers = { cookie, 'x-velaro': '1', 'content-type': 'image/jpeg', ...about };
    const address = `${origin}/DOvuri_Pat/rest/DideDovor/Chomp`;
    // Node's `fetch` demands `duplex: 'half'` when the body is a stream; the cast is there because
    // the type does not have to know that field.
    return (await fetch(address, { method: 'POST', headers, body, duplex: 'half' } as RequestInit)).status;
  };
}

export const applications = { ApplicationId: 'Velaro', DesktopApplicationId: 'KOVA' };
/**
 * Every quote field, left empty. It is spread before a test's own quote, which then needs to name
 * only the fields it cares about.
 */
export const noQuote = {
  ReplyMsgGUID: '',
  ReplyMsgDescription: '',
  ReplyMsgFileURL: '',
  ReplyMsgUser: '',
  ReplyMsgMessageType: '',
  ReplyMsgFilename: '',
};

/**
 * Everything below goes through the app's own functions and tables, so a test exercises the
 * phone's code and the server's together. What `server.person` returns stays reachable beside the
 * shorthands.
 */
export async function chatPhone(server: ReturnType<typeof startTestServer>, userId: number) {
  const person = await server.person(userId, load);
  const { app, pushes } = person;
  // Later spreads win. With a quote of `{ ReplyMsgGUID: 'g' }` that one field is replaced and the
  // other five stay empty. A quote could also overwrite `Message` or `LocalConversationId`, as it
  // is spread over the whole input.
  const text = (LocalConversationId: number, Message: string, quote = {}) => ({
    ...{ LocalConversationId, Message, IsFirstMessage: false, GroupImageGUID: '' },
    ...{ ...applications, ...noQuote, ...quote },
  });
  return {
    ...person,
    /** Lets the app treat the pushes that have come. */
    async receiveAll() {
      // Takes pushes off the front one at a time and waits for each, so they are treated in the
      // order of arrival. The list is looked at again after each one: a push that is added to it
      // meanwhile is treated in the same call, and the loop ends when the list is empty.
      for (let push = pushes.shift(); push; push = pushes.shift()) await app.receive(push);
    },
    say: (conversationId: number, words: string, quote?: object) =>
      app.LocalConversationMessageWrapper_SendText(text(conversationId, words, quote)),
    syncMessages: (ConversationId: number) =>
      app.SyncLocalConversationMessages_ByConversationId({
        ...{ ConversationId, LastSynchronizationDateTime: '', DetermineLastSynchronizationDateTime: true },
        ...applications,
      }),
    /** Announces a file. */
    sendFile: (LocalConversationId: number, ConversationMessageGUID: string, more = {}) =>
      app.LocalConversationMessageWrapper_SendFile({
        ...{ LocalConversationId, ConversationMessageGUID, Message: '', IsFirstMessage: false, FileSize: 1 },
        ...{
          MIMEType: 'image/jpeg',
          FileName: 'schap.jpg',
          GroupImageGUID: '',
          CurrentRowNumber: 1,
          ...more,
        },
      }),
    // Works on an existing group. People who are added need a record, of which only the id is
    // filled in here; people who are removed go as plain ids.
    changeGroup: (
      LocalConversationId: number,
      ConversationTitle: string,
      added: number[],
      removed: number[],
    ) =>
      app.LocalConversation_StartOrChange({
        ...{ LocalConversationId, ConversationTypeId: ConversationType.group, ConversationTitle, StoreId: 0 },
        ...{ SessionGUID: '', IsImageToBeDeleted: false, UserIdsToDeleteList: removed, ...applications },
        UserShortInfoList: added.map((LocalUserId) => UserShortInfoRec({ LocalUserId })),
      }),
    remove: ({ Id, ConversationId }: LocalConversationMessageRec) =>
      app.LocalConversationMessageWrapper_Delete({
        ...{ LocalConversationMessageId: Id, LocalConversationId: ConversationId, ...applications },
      }),
    read: (LocalConversationId: number, IsOnline = true) =>
      app.LocalConversationMessageWrapper_MarkAsRead({ LocalConversationId, IsOnline, ...applications }),
    // A conversation that the phone does not hold gives an empty record instead of undefined.
    // Tests can read fields without a check, but one that expects the conversation to be gone has
    // to compare a field such as `Id`.
    conversation: async (id: number) =>
      (await app.tables.LocalConversation.first((q) => q.where('Id', '=', id))) ??
      app.tables.LocalConversation.rec(),
    messages: (id: number) =>
      app.tables.LocalConversationMessage.rows((q) =>
        q.where('ConversationId', '=', id).orderBy('CreatedOn'),
      ),
  };
}
export type ChatPhone = Awaited<ReturnType<typeof chatPhone>>;
