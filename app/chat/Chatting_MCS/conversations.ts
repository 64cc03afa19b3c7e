// Starting, changing, leaving and deleting conversations: the server first, then the phone's tables.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { CommunicationFailure } from '#app/platform';
import { transaction } from '#app/platform/store/store';
import { forgetConversation, storeAnswer } from './answers';
import { removeConversation } from './cleaning';
import { LocalConversationDraft_Delete } from './drafts';
import { ConversationException, outcomeOf } from './outcome';
import { GetLocalConversationById, GetLocalUserById } from './queries';
import { LocalUserRec } from './records';
import {
  Conversation_Leave_Mobile,
  Wrapper_ConversationDelete,
  Wrapper_LocalConversationStartOrChange,
} from './serverActions';

type Inputs<A extends { inputs: { make(): unknown } }> = ReturnType<A['inputs']['make']>;

/** Screens tell a missing connection by this beginning. */
const withCommunication = {
  isChange: true,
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
      const answer = mustBeAccepted(
        await Wrapper_LocalConversationStartOrChange(wish),
        ConversationException,
      );
      const LocalUsers = [];
      for (const { LocalUserId, UserDisplayName, UserAvatar, ...more } of wish.UserShortInfoList) {
        if (await GetLocalUserById(LocalUserId)) continue;
        LocalUsers.push(
          LocalUserRec({ Id: LocalUserId, Name: UserDisplayName, BinaryData: UserAvatar, ...more }),
        );
      }
      await storeAnswer({ ...answer, LocalUsers });
      outputs.LocalConversationId_CreatedOrUpdated = answer.LocalConversation.Id;
    },
    withCommunication,
  );

export const LocalConversation_Leave = (wish: Inputs<typeof Conversation_Leave_Mobile>) =>
  outcomeOf(
    'LocalConversation_Leave',
    {},
    async () => {
      const answer = await Conversation_Leave_Mobile(wish);
      await storeAnswer(mustBeAccepted(answer, ConversationException));
    },
    withCommunication,
  );

/** Deletes it for the user alone; the next message brings it back unless the user has left. */
export const LocalConversationWrapper_Delete = (wish: Inputs<typeof Wrapper_ConversationDelete>) =>
  outcomeOf(
    'LocalConversationWrapper_Delete',
    {},
    async () => {
      const { AnsweredOn } = mustBeAccepted(await Wrapper_ConversationDelete(wish), ConversationException);
      await forgetConversation(wish.ConversationId, AnsweredOn);
      await LocalConversationDraft_Delete(wish.ConversationId);
    },
    { isChange: true },
  );

/** Removes a conversation from the phone without telling the server. */
export const LocalConversation_Delete = (LocalConversationId: number) =>
  outcomeOf('LocalConversation_Delete', { StoreId: 0 }, (outputs) =>
    transaction(async (within) => {
      outputs.StoreId = (await GetLocalConversationById(LocalConversationId, within))?.StoreId ?? 0;
      await removeConversation(LocalConversationId, within);
    }),
  );
