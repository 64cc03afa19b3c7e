// Pushes about who belongs to a conversation.
import { currentUserId, nullDateTime } from '#app/platform';
import { transaction } from '#app/platform/store/store';
import { storeAnswer } from './answers';
import { LocalConversation_Delete } from './conversations';
import { accept, ConversationException, loggingAll, outcomeOf } from './outcome';
import { GetLocalConversationById, GetLocalConversationUsersByConversationId, storeOf } from './queries';
import { LocalConversation_CreateOrUpdate, LocalConversationUser_Delete } from './rows';
import * as server from './serverActions';
import { ConversationType } from './staticLists';
import { SyncLocalConversationMessages_ByConversationId } from './sync';

interface GroupUpdate {
  LocalConversationId: number;
  /** The conversation's own lines about who came and who went. */
  ConversationMessageId_UsersAdded: string;
  ConversationMessageId_UsersRemoved: string;
}
export const ProcessNotification_GroupChannelUpdated = (push: GroupUpdate) =>
  outcomeOf(
    'ProcessNotification_GroupChannelUpdated',
    { StoreId: 0 },
    async (outputs) => {
      await updateGroup(
        push.LocalConversationId,
        push.ConversationMessageId_UsersAdded,
        push.ConversationMessageId_UsersRemoved,
      );
      outputs.StoreId = await storeOf(push.LocalConversationId);
    },
    loggingAll,
  );

/** Fetches a conversation with its members, and the lines about them. */
export async function updateGroup(LocalConversationId: number, added = '', removed = '') {
  const answer = accept(
    await server.ProcessNotification_GroupChannelUpdated({
      LocalConversationId,
      ConversationMessageId_UsersAdded: added,
      ConversationMessageId_UsersRemoved: removed,
    }),
    ConversationException,
  );
  await storeAnswer({
    AnsweredOn: answer.AnsweredOn,
    conversations: [answer.LocalConversationRec],
    messages: answer.LocalConversationMessages,
    members: answer.LocalConversationUsers,
    users: answer.LocalUsers,
  });
}

export const ProcessNotification_GroupChannelUserAdded = ({
  LocalConversationId: ConversationId,
  DesktopApplicationId,
}: {
  LocalConversationId: number;
  DesktopApplicationId: string;
}) =>
  outcomeOf(
    'ProcessNotification_GroupChannelUserAdded',
    { StoreId: 0 },
    async (outputs) => {
      const Result = await SyncLocalConversationMessages_ByConversationId({
        LastSynchronizationDateTime: nullDateTime,
        DetermineLastSynchronizationDateTime: false,
        ApplicationId: '',
        DesktopApplicationId,
        ConversationId,
      });
      await updateGroup(ConversationId);
      outputs.StoreId = await storeOf(ConversationId);
      if (!Result) throw new Error('the messages could not be synchronised');
    },
    loggingAll,
  );

/** A channel goes with its messages; a group stays to read, up to the removal. */
export const ProcessNotification_GroupChannelUserRemoved = ({
  LocalConversationId,
  ConversationTypeId,
}: {
  LocalConversationId: number;
  ConversationTypeId: number;
}) =>
  outcomeOf('ProcessNotification_GroupChannelUserRemoved', { StoreId: 0 }, async (outputs) => {
    if (ConversationTypeId === ConversationType.channel) {
      const deleted = accept(await LocalConversation_Delete(LocalConversationId), ConversationException);
      outputs.StoreId = deleted.StoreId;
      return;
    }
    await transaction(async (within) => {
      const row = await GetLocalConversationById(LocalConversationId, within);
      outputs.StoreId = row?.StoreId ?? 0;
      if (row) await LocalConversation_CreateOrUpdate({ ...row, IsUserPartOfConversation: false }, within);
      for (const member of await GetLocalConversationUsersByConversationId(LocalConversationId, within))
        if (member.LocalUserId === currentUserId()) await LocalConversationUser_Delete(member.Id, within);
    });
  });
