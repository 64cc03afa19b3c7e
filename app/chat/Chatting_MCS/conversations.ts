// Starting, changing, leaving and deleting conversations: the server first, then the phone's tables.
import { CommunicationFailure, currentUserId } from '#app/platform';
import { transaction } from '#app/platform/store/store';
import { forgetConversation, storeAnswer } from './answers';
import { removeConversation } from './cleaning';
import { rowOf } from './details';
import { LocalConversationDraft_Delete } from './drafts';
import { accept, ConversationException, outcomeOf } from './outcome';
import {
  GetLocalConversationById,
  GetLocalConversationUsersByConversationId,
  GetLocalUserById,
} from './queries';
import { LocalConversationMessageRec, type LocalConversationMessageStrRec, LocalUserRec } from './records';
import { LocalConversationMessage_CreateOrUpdate, LocalConversationUser_Delete } from './rows';
import {
  Conversation_Leave_Mobile,
  Wrapper_ConversationDelete,
  Wrapper_LocalConversationStartOrChange,
} from './serverActions';

type Inputs<A extends { inputs: { make(): unknown } }> = ReturnType<A['inputs']['make']>;

/** Screens tell a missing connection by this beginning. */
const withCommunication = {
  isExpected: (error: Error) => error instanceof CommunicationFailure,
  textFor: (error: Error) =>
    error instanceof CommunicationFailure ? `[COMMERROR]${error.message}` : error.message,
};

export const LocalConversation_StartOrChange = (
  wish: Inputs<typeof Wrapper_LocalConversationStartOrChange>,
) =>
  outcomeOf(
    'LocalConversation_StartOrChange',
    { LocalConversationId_CreatedOrUpdated: 0 },
    async (outputs) => {
      const answer = accept(await Wrapper_LocalConversationStartOrChange(wish), ConversationException);
      const { LocalConversation, LocalConversationUsers, AnsweredOn } = answer;
      const users = [];
      for (const { LocalUserId, UserDisplayName, UserAvatar, ...more } of wish.UserShortInfoList) {
        if (await GetLocalUserById(LocalUserId)) continue;
        users.push(LocalUserRec({ Id: LocalUserId, Name: UserDisplayName, BinaryData: UserAvatar, ...more }));
      }
      await storeAnswer({
        AnsweredOn,
        users,
        conversations: [LocalConversation],
        members: LocalConversationUsers,
      });
      outputs.LocalConversationId_CreatedOrUpdated = LocalConversation.Id;
      await removeMembers(LocalConversation.Id, wish.UserIdsToDeleteList);
      await storeFirstMessage(answer.LocalConversationMessageStr);
    },
    withCommunication,
  );

async function removeMembers(ConversationId: number, userIds: number[]) {
  const members = await GetLocalConversationUsersByConversationId(ConversationId);
  for (const userId of userIds) {
    const member = members.find(({ LocalUserId }) => LocalUserId === userId);
    if (member) await LocalConversationUser_Delete(member.Id);
  }
}

async function storeFirstMessage({ ReplyMsgMessageTypeId, ...message }: LocalConversationMessageStrRec) {
  if (!message.Id) return;
  const ReplyMsgMessageType = String(ReplyMsgMessageTypeId);
  accept(
    await LocalConversationMessage_CreateOrUpdate(
      LocalConversationMessageRec({ ...message, ReplyMsgMessageType }),
    ),
    ConversationException,
  );
}

export const LocalConversation_Leave = (wish: Inputs<typeof Conversation_Leave_Mobile>) =>
  outcomeOf(
    'LocalConversation_Leave',
    {},
    async () => {
      const answer = accept(await Conversation_Leave_Mobile(wish), ConversationException);
      await removeMembers(wish.ConversationId, [currentUserId()]);
      const { AnsweredOn, ConversationRec } = answer;
      await storeAnswer({ AnsweredOn, conversations: [rowOf(ConversationRec, currentUserId())] });
    },
    withCommunication,
  );

/** Deletes it for the user alone; the next message brings it back unless the user has left. */
export const LocalConversationWrapper_Delete = (wish: Inputs<typeof Wrapper_ConversationDelete>) =>
  outcomeOf('LocalConversationWrapper_Delete', {}, async () => {
    const { AnsweredOn } = accept(await Wrapper_ConversationDelete(wish), ConversationException);
    forgetConversation(wish.ConversationId, AnsweredOn);
    accept(await LocalConversation_Delete(wish.ConversationId), ConversationException);
    await LocalConversationDraft_Delete(wish.ConversationId);
  });

/** Removes a conversation from the phone without telling the server. */
export const LocalConversation_Delete = (LocalConversationId: number) =>
  outcomeOf('LocalConversation_Delete', { StoreId: 0 }, (outputs) =>
    transaction(async (within) => {
      outputs.StoreId = (await GetLocalConversationById(LocalConversationId, within))?.StoreId ?? 0;
      await removeConversation(LocalConversationId, within);
    }),
  );
