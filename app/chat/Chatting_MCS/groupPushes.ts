// Pushes about who belongs to a conversation.

import { updateGroup } from './members';
import { loggingAll, outcomeOf } from './outcome';
import { bringMessages } from './pieces';

interface GroupUpdate {
  LocalConversationId: number;
  /** The conversation's own lines about who came and who went; they come with all that is missing here. */
  ConversationMessageId_UsersAdded: string;
  ConversationMessageId_UsersRemoved: string;
}
export const ProcessNotification_GroupChannelUpdated = (push: GroupUpdate) =>
  outcomeOf(
    'ProcessNotification_GroupChannelUpdated',
    { StoreId: 0 },
    (outputs) => catchUp(push.LocalConversationId, '', outputs),
    loggingAll,
  );

/** The push may be late, and earlier ones lost: the server says how it stands now, and what was said meanwhile. */
async function catchUp(ConversationId: number, DesktopApplicationId: string, outputs: { StoreId: number }) {
  outputs.StoreId = await updateGroup(ConversationId);
  await bringMessages({ ConversationId, ApplicationId: '', DesktopApplicationId });
}

export const ProcessNotification_GroupChannelUserAdded = (push: {
  LocalConversationId: number;
  DesktopApplicationId: string;
}) =>
  outcomeOf(
    'ProcessNotification_GroupChannelUserAdded',
    { StoreId: 0 },
    (outputs) => catchUp(push.LocalConversationId, push.DesktopApplicationId, outputs),
    loggingAll,
  );

/** A channel goes with its messages; a group stays to read, up to the removal. */
export const ProcessNotification_GroupChannelUserRemoved = (push: {
  LocalConversationId: number;
  ConversationTypeId: number;
}) =>
  outcomeOf('ProcessNotification_GroupChannelUserRemoved', { StoreId: 0 }, (outputs) =>
    catchUp(push.LocalConversationId, '', outputs),
  );
