// What phones are told about the chat. Only a new message is shown; everything else just refreshes.
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { ModuleType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { featureCodes, notToBeDisturbed } from '../core/doNotDisturb';
import { sendPush } from '../core/pushes';
import { nameIn, peopleBy } from '../users/people';
import { elsewhereToo } from '../users/stores';
import { Store } from '../users/tables';
import { lineOf } from './conversationRows';
import type { Conversation, Message } from './tables';

/**
 * Builds the pushes of the chat and hands them to sendPush. `tell` sends a silent one that carries
 * only data, by which the phone knows what to refresh. tellNewMessage divides the members into
 * those who see the message, those who see it with the store's name added, and those who do not
 * want to be disturbed. All of them get data of the same shape, made by extraData.
 */
type Kind = Exclude<keyof typeof PushNotificationType, 'rows' | 'idOf' | 'memberOf' | 'row'>;
type About = Pick<Conversation, 'Id' | 'StoreId'>;
interface Details {
  message?: string;
  third?: string | number;
  fourth?: string | number;
}

/**
 * Absent details are sent as empty texts, so the attributes keep their places whatever the kind.
 */
const extraData = (
  kind: Kind,
  { Id, StoreId }: About,
  { message = '', third = '', fourth = '' }: Details,
) => ({
  ModuleTypeId: ModuleType.chatting,
  PushNotificationTypeId: PushNotificationType[kind] as number,
  Attribute1: Id,
  Attribute2: message,
  Attribute3: third,
  Attribute4: fourth,
  StoreId,
});

export const tell = (userIds: Iterable<number>, kind: Kind, about: About, details: Details = {}) =>
  sendPush(userIds, { IsSilent: true }, extraData(kind, about, details));

/** "yyyy-MM-dd HH:mm:ss", in UTC. */
export const momentInPush = (dateTime: string): string => dateTime.slice(0, 19).replace('T', ' ');

const featureOf: Record<number, string> = {
  [ConversationType.oneOnOne]: featureCodes.ConvOneOnOne_FeatureCode,
  [ConversationType.group]: featureCodes.ConvGroup_FeatureCode,
  [ConversationType.channel]: featureCodes.ConvChannel_FeatureCode,
};

export async function tellNewMessage(userIds: number[], conversation: Conversation, message: Message) {
  const muted = await notToBeDisturbed(userIds, featureOf[conversation.ConversationTypeId]);
  const sender = nameIn(await peopleBy([message.CreatedBy]), message.CreatedBy);
  // A conversation without a name is titled with the sender, whose name then need not stand before
  // the text as well.
  const shown = conversation.Name
    ? { Title: conversation.Name, Text: `${sender}: ${lineOf(message)}` }
    : { Title: sender, Text: lineOf(message) };
  const data = extraData('newMessage', conversation, { message: message.GUID });
  const Deeplink = `/Velaro/ConversationPushEntry?LocalConversationId=${conversation.Id}`;
  const reached = userIds.filter((id) => !muted.has(id));
  // every store has channels of the same names
  const isChannel = conversation.ConversationTypeId === ConversationType.channel;
  // Only channels need this; in other conversations the set is empty and everybody gets the plain
  // title.
  const elsewhere = isChannel ? await elsewhereToo(reached, conversation.StoreId) : new Set<number>();
  if (elsewhere.size) {
    const store = await Store.firstOrEmpty((q) => q.where('Id', '=', conversation.StoreId));
    sendPush(elsewhere, { ...shown, Title: `${shown.Title} (${store.Name})`, Deeplink }, data);
  }
  // Whoever was told with the store's name is left out here, so that nobody sees the message
  // twice.
  sendPush(
    reached.filter((id) => !elsewhere.has(id)),
    { ...shown, Deeplink },
    data,
  );
  // No title or text, but the same data: the phone still learns of the message without showing it.
  sendPush(muted, { IsSilent: true }, data);
}
