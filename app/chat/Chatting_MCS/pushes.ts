// Pushes about the chat bring the local tables up to date, whatever screen is open.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { identifierOf } from '#app/libraries/DOvuri_Lib/texts';
import { type DateTime, log, nullDateTime, type Outcome } from '#app/platform';
import { storeAnswer } from './answers';
import {
  ProcessNotification_MsgWithAttachSentError,
  ProcessNotification_MsgWithAttachSentSuccess,
} from './attachmentPushes';
import {
  ProcessNotification_GroupChannelUpdated,
  ProcessNotification_GroupChannelUserAdded,
  ProcessNotification_GroupChannelUserRemoved,
} from './groupPushes';
import { fetchMissingMembers } from './members';
import { ConversationMessageException, loggingAll, outcomeOf } from './outcome';
import { bringMessages, partlyHere } from './pieces';
import { GetLocalConversationMessageById } from './queries';
import * as server from './serverActions';
import { LocalConversationMessage } from './tables';

/**
 * What the third and fourth attribute hold depends on the type of push; `handle` gives them their
 * meaning.
 */
interface Push {
  PushNotificationTypeId: number;
  /** The conversation. */
  Attribute1: string;
  /** The message, when the push is about one. */
  Attribute2: string;
  /**
   * The member for read and received, the file's address for a stored attachment, the line about
   * added users for a group update, the conversation's type for a removal.
   */
  Attribute3: string;
  /**
   * A date-time in UTC for read and received, the address of the small copy for a stored
   * attachment, the line about removed users for a group update.
   */
  Attribute4: string;
  ApplicationId: string;
  DesktopApplicationId: string;
}

/** Answers the store of the conversation that a push concerns. `whenBehind` is told that a sync has to bring more. */
export async function ProcessNotification(push: Push, whenBehind = () => {}): Promise<number> {
  // StoreId can be filled although Result is false: outcomeOf answers what the steps had set
  // before they failed.
  const { Result, ErrorMessage, StoreId } = await handle(push);
  if (!Result) log('ProcessNotification', ErrorMessage);
  // A sync is also wanted after a push that went well, as long as any conversation, not just this
  // one, still lacks older messages.
  if (!Result || (await partlyHere()).length > 0) whenBehind();
  return StoreId;
}

type Handled = Promise<Outcome & { StoreId: number }>;

/**
 * Turns the loose attributes into the named fields that each handler expects, and answers that
 * handler's outcome.
 */
async function handle({ PushNotificationTypeId, ...push }: Push): Handled {
  const { Attribute2, Attribute3, Attribute4, ApplicationId, DesktopApplicationId } = push;
  const LocalConversationId = identifierOf(push.Attribute1);
  const LocalConversationMessageId = Attribute2;
  // A function, so that the attributes are read as a member and a date-time only for the two types
  // that carry these.
  const byMember = () => ({
    LocalConversationId,
    UserId: identifierOf(Attribute3),
    DateTime_From: dateTimeIn(Attribute4),
  });
  switch (PushNotificationTypeId) {
    case PushNotificationType.newMessage:
      return ProcessNotification_NewMessage({
        LocalConversationId,
        LocalConversationMessageId,
        ApplicationId,
        DesktopApplicationId,
      });
    case PushNotificationType.messageDelete:
      return messageDeleted(LocalConversationMessageId);
    case PushNotificationType.messageRead:
      return ProcessNotification_MessageRead(byMember());
    case PushNotificationType.messageReceived:
      return ProcessNotification_MessageReceived(byMember());
    case PushNotificationType.attachmentStored:
      return ProcessNotification_MsgWithAttachSentSuccess({
        LocalConversationMessageId,
        FileURL: Attribute3,
        LQFileURL: Attribute4,
      });
    case PushNotificationType.attachmentFailed:
      return ProcessNotification_MsgWithAttachSentError(LocalConversationMessageId);
    case PushNotificationType.groupUpdated:
      return ProcessNotification_GroupChannelUpdated({
        LocalConversationId,
        ConversationMessageId_UsersAdded: Attribute3,
        ConversationMessageId_UsersRemoved: Attribute4,
      });
    case PushNotificationType.groupUserAdded:
      return ProcessNotification_GroupChannelUserAdded({ LocalConversationId, DesktopApplicationId });
    case PushNotificationType.groupUserRemoved:
      return ProcessNotification_GroupChannelUserRemoved({
        LocalConversationId,
        ConversationTypeId: identifierOf(Attribute3),
      });
    // A type that is not known here counts as handled, with store 0, so it is not logged as a
    // failure.
    default:
      return { Result: true, ErrorMessage: '', StoreId: 0 };
  }
}

/** "yyyy-MM-dd HH:mm:ss" in UTC, as pushes carry it. */
const dateTimeIn = (text: string): DateTime => {
  // "2024-03-05 14:07:09" becomes "2024-03-05T14:07:09Z". Without the Z it would be read in the
  // phone's own time zone. Text that is no date-time gives NaN, and so the null date.
  const time = Date.parse(`${text.replace(' ', 'T')}Z`);
  return Number.isNaN(time) ? nullDateTime : new Date(time).toISOString();
};

interface NewMessage {
  LocalConversationId: number;
  LocalConversationMessageId: string;
  ApplicationId: string;
  DesktopApplicationId: string;
}
/**
 * Stores the message first, then fills the gap before it, then fetches members if none are here.
 * Even a refusal is logged, as with the group pushes that use loggingAll.
 */
export const ProcessNotification_NewMessage = (push: NewMessage) =>
  outcomeOf(
    'ProcessNotification_NewMessage',
    { StoreId: 0 },
    async (outputs) => {
      // Takes the message's id out, so that `applications` holds just the two application ids that
      // bringMessages needs.
      const { LocalConversationId: ConversationId, LocalConversationMessageId: _, ...applications } = push;
      const answer = await server.ProcessNotification_NewMessage(push);
      // Set before the steps that may still fail, so that the caller learns the store even if
      // bringing older messages goes wrong.
      outputs.StoreId = await storeBoth(answer);
      const { PreviousMessageId } = answer;
      // pushes get lost, and the next one is the first to tell
      if (PreviousMessageId && !(await GetLocalConversationMessageById(PreviousMessageId)))
        await bringMessages({ ConversationId, ...applications });
      await fetchMissingMembers(ConversationId);
    },
    loggingAll,
  );

/**
 * The push names only the message; which conversation it belongs to comes from the server's
 * answer.
 */
const messageDeleted = (ConversationMessageId: string) =>
  outcomeOf('ProcessNotification_DeleteMessage', { StoreId: 0 }, async (outputs) => {
    const answer = await server.ProcessNotification_DeleteMessage({ ConversationMessageId });
    await withoutGap(answer.LocalConversationRec.Id, [ConversationMessageId], async () => {
      outputs.StoreId = await storeBoth(answer);
    });
  });

/**
 * Stores messages that should be here already. One that is not came with a push that got lost, as those before it may
 * have; once it is here, no later push would tell.
 */
async function withoutGap(ConversationId: number, ids: string[], store: () => Promise<unknown>) {
  // Must be counted before storing, since afterwards the rows would be here and the gap would no
  // longer show. With three ids of which two are here, 2 < 3 and the conversation's changes are
  // fetched; with no ids nothing is.
  const here = await LocalConversationMessage.count((q) => q.where('Id', 'in', ids));
  await store();
  if (here < ids.length) await bringMessages({ ConversationId, ApplicationId: '', DesktopApplicationId: '' });
}

/**
 * Named after the answer about a deletion, but the one about a new message goes through storeBoth
 * as well, so both must keep this shape.
 */
type Both = Awaited<ReturnType<typeof server.ProcessNotification_DeleteMessage>>;
/** Answers the conversation's store. */
async function storeBoth(answer: Both): Promise<number> {
  const { LocalConversationRec, LocalConversationMessageRec, AnsweredOn } = mustBeAccepted(
    answer,
    ConversationMessageException,
  );
  // The single message goes in as a list of one, together with its conversation, so both are
  // stored by the same call.
  await storeAnswer({
    AnsweredOn,
    LocalConversation: LocalConversationRec,
    LocalConversationMessages: [LocalConversationMessageRec],
  });
  return LocalConversationRec.StoreId;
}

interface ByMember {
  LocalConversationId: number;
  UserId: number;
  /**
   * The null date when the push carried no readable date-time.
   */
  DateTime_From: DateTime;
}

/** Only the server knows which messages that member has read: the user may have written more since. */
const fetchReadMarks = (source: string) => (push: ByMember) =>
  outcomeOf(source, { StoreId: 0 }, async (outputs) => {
    // Read and received ask the same server action; `source` only tells them apart in the trace
    // and the log. The statuses come with the messages in the answer.
    const answer = mustBeAccepted(
      await server.ProcessNotification_MessageReceived(push),
      ConversationMessageException,
    );
    const ids = answer.LocalConversationMessages.map(({ Id }) => Id);
    await withoutGap(push.LocalConversationId, ids, () => storeAnswer(answer));
    // Set last, unlike for a new message: if storing or filling the gap fails, the store is
    // answered as 0.
    outputs.StoreId = answer.LocalConversation.StoreId;
  });
export const ProcessNotification_MessageRead = fetchReadMarks('ProcessNotification_MessageRead');
export const ProcessNotification_MessageReceived = fetchReadMarks('ProcessNotification_MessageReceived');
