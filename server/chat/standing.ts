// One conversation as it stands for a member, read at one moment: what nearly every call of the chat answers.
import { nullDateTime } from '#app/platform';
import { localConversations, seenBy } from './conversationRows';
import { notAMember } from './members';
import { localMessages, messagesSeenBy, type Which } from './messageRows';
import { asOfNow } from './moments';
import { memberRows } from './syncRows';
import type { Member, Message } from './tables';

/** To somebody who has just come in, everything is new. */
function sinceJoining({ JoinedOn }: Member, { since, newest, ...wanted }: Which): Which {
  // Two things of the phone's request can lie before the joining and then no longer hold. If the
  // phone asks since the 5th and the user joined on the 10th, `since` becomes the null date, so
  // that older messages come along too. A `newest` range that ended before the joining is dropped.
  // What was not asked for stays undefined.
  return {
    ...wanted,
    since: since && JoinedOn > since ? nullDateTime : since,
    newest: newest && JoinedOn > newest.until ? undefined : newest,
  };
}

export async function standingFor(
  userId: number,
  ConversationId: number,
  wanted: Which & { withMembers?: boolean } = {},
) {
  // Tells the phone whose members the answer carries: `[12]` for conversation 12 with
  // `withMembers`, otherwise `[]`. An empty `LocalConversationUsers` beside an empty `MembersOf`
  // therefore does not mean that nobody belongs to it.
  const MembersOf = wanted.withMembers ? [ConversationId] : [];
  const { seen, messages, members, AnsweredOn } = await asOfNow(async (within) => {
    const [seen] = await seenBy(userId, { ids: [ConversationId] }, within);
    // The next reads need this row: its `member` says from when the user sees messages.
    if (!seen) throw notAMember();
    return {
      seen,
      messages: await messagesSeenBy(seen, sinceJoining(seen.member, wanted), within),
      members: wanted.withMembers ? await memberRows(userId, MembersOf, within) : [],
    };
  });
  const [LocalConversation] = await localConversations([seen]);
  return {
    LocalConversation,
    NewestFrom: messages.NewestFrom,
    ...(await localMessages(messages)),
    LastConversationMessageId: seen.last.GUID,
    MembersOf,
    LocalConversationUsers: members,
    AnsweredOn,
  };
}

export const answerToSending = async (message: Message) => ({
  CreationDateTime: message.CreatedOn,
  ...(await standingFor(message.CreatedBy, message.ConversationId, { guids: [message.GUID] })),
});
