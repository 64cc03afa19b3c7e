/*
 * Measures, inside the page, how long the phone takes to store the deletion of one message in a
 * long chat. The local message table is filled first, then the kept pictures, and only then do the
 * timed runs start. A run hands one message, marked as deleted, to `storeMessages` in a
 * transaction of its own.
 */
import { storeMessages } from '#app/chat/Chatting_MCS/messageAnswers';
import { LocalConversationMessage, LocalConversationPicture } from '#app/chat/Chatting_MCS/tables';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { now } from '#app/platform';
import { transaction } from '#app/platform/store/store';
import { timed } from './store.page';

/** Where one message in ten has a picture, and another is an answer. */
const message = (n: number) =>
  LocalConversationMessage.rec({
    Id: `message ${n}`,
    ConversationId: n % 200,
    MessageStatusId: MessageStatus.read,
    CreatedOn: new Date(n * 600_000).toISOString(),
    Message: `Bericht ${n}: de levering staat in het magazijn, wie helpt met uitpakken?`,
    ...(n % 10 === 1 && { FileURL: `/files/${n}`, LQFileURL: `/files/small ${n}` }),
    ...(n % 10 === 2 && { ReplyMsgGUID: `message ${n - 1}`, ReplyMsgDescription: 'Bericht' }),
  });

const kept = (Id: string) => ({ Id, KeptOn: now(), MimeType: 'image/jpeg', Content: new Uint8Array(50_000) });

export async function deleteOneOf(count: number) {
  const messages = Array.from({ length: count }, (_, n) => message(n));
  await LocalConversationMessage.replaceAll(messages);
  // A message without a picture gives an empty list, which `flatMap` drops. With 50,000 messages
  // 5,000 names are left, and the first 500 belong to messages 1, 11 and so on up to 4991.
  const pictures = messages.flatMap(({ LQFileURL }) => LQFileURL || []).slice(0, 500);
  await LocalConversationPicture.replaceAll(pictures.map(kept));
  return timed(9, (run) => {
    // Times ten plus one lands on a message with a picture: a run numbered 3 deletes message 31.
    const deleted = { ...message(run * 10 + 1), MessageStatusId: MessageStatus.delete };
    return transaction((within) => storeMessages([deleted], [], within));
  });
}
