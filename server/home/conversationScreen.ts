// What the conversation screen shows around the messages.
import { GetIsVideoSharingEnabled, GetUserStatus } from '#app/home/Velaro/ConversationFlow/serverActions';
import { otherOf } from '../chat/conversationRows';
import { placeIn } from '../chat/members';
import { serve, signedIn } from '../core/actions';
import { isVideoSharingEnabled } from '../media/videoSharing';
import { outOfOfficeOf } from '../settings/outOfOffice';
import { publicPhoneNumberOf } from '../settings/privacy';
import { isUserOnline } from '../users/presence';

serve(GetUserStatus, signedIn, async ({ LocalConversationId }, { userId }) => {
  const other = otherOf((await placeIn(LocalConversationId, userId)).conversation, userId);
  if (!other) return {};
  return {
    IsOnline: await isUserOnline(other),
    OutOfOffice_Text: await outOfOfficeOf(other),
    PhoneNumber: await publicPhoneNumberOf(other),
  };
});

serve(GetIsVideoSharingEnabled, signedIn, async ({ LocalConversationId }, { userId }) => {
  const { conversation } = await placeIn(LocalConversationId, userId);
  return { IsVideoSharingEnabled: await isVideoSharingEnabled(conversation.StoreId) };
});
