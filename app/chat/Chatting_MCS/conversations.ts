// Starting, changing, leaving and deleting conversations: the server first, then the phone's tables.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { CommunicationFailure, currentUserId } from '#app/platform';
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
import { ConversationType } from './staticLists';

type Inputs<A extends { inputs: { make(): unknown } }> = ReturnType<A['inputs']['make']>;

/** Screens tell a missing connection by this beginning. */
const withCommunication = {
  isChange: true,
  isExpected: (error: Error) => error instanceof CommunicationFailure,
  textFor: (error: Error) =>
    error instanceof CommunicationFailure ? `[COMMERROR]${error.message}` : error.message,
};

type Wish = Inputs<typeof Wrapper_LocalConversationStartOrChange>;
/** What makes a new group the same to its maker; nothing for any other wish. */
const newGroupIn = (wish: Wish) =>
  !wish.LocalConversationId &&
  wish.ConversationTypeId === ConversationType.group &&
  String([
    ...[currentUserId(), wish.StoreId, wish.ConversationTitle],
    ...wish.UserShortInfoList.map((user) => user.LocalUserId).sort(),
  ]);
/** The last one that got no answer. The chooser closes then: who makes just that group anew gets no second one. */
let unanswered = { group: '', SessionGUID: '' };
async function startOrChange(wish: Wish) {
  const group = newGroupIn(wish);
  if (!group) return Wrapper_LocalConversationStartOrChange(wish);
  const SessionGUID = group === unanswered.group ? unanswered.SessionGUID : wish.SessionGUID;
  unanswered = { group, SessionGUID };
  let answer = await Wrapper_LocalConversationStartOrChange({ ...wish, SessionGUID });
  // a picture that was chosen this time bears this run's name
  if (answer.Result && SessionGUID !== wish.SessionGUID)
    answer = await Wrapper_LocalConversationStartOrChange({
      ...wish,
      LocalConversationId: answer.LocalConversation.Id,
    });
  unanswered = { group: '', SessionGUID: '' };
  return answer;
}

export const LocalConversation_StartOrChange = (wish: Wish) =>
  outcomeOf(
    'LocalConversation_StartOrChange',
    { LocalConversationId_CreatedOrUpdated: 0 },
    async (outputs) => {
      const answer = mustBeAccepted(await startOrChange(wish), ConversationException);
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
export const LocalConversationWrapper_Delete = (
  wish: Omit<Inputs<typeof Wrapper_ConversationDelete>, 'GUID'>,
) =>
  outcomeOf(
    'LocalConversationWrapper_Delete',
    {},
    async () => {
      const answer = await Wrapper_ConversationDelete({ ...wish, GUID: crypto.randomUUID() });
      const { AnsweredOn } = mustBeAccepted(answer, ConversationException);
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
