// What the conversation screen shows around the messages.
import { GetIsVideoSharingEnabled, GetUserStatus } from '#app/home/Velaro/ConversationFlow/serverActions';
import { partnerIn } from '../chat/absences';
import { placeIn } from '../chat/members';
import { serve, signedIn } from '../core/actions';
import { isVideoSharingEnabled } from '../media/videoSharing';
import { outOfOfficeOf } from '../settings/outOfOffice';
import { publicPhoneNumberOf } from '../settings/privacy';
import { isUserOnline } from '../users/presence';

// Starts from the caller's own id, so each side of a conversation gets the details of the other
// side.
serve(GetUserStatus, signedIn, async ({ LocalConversationId }, { userId }) => {
  const other = await partnerIn(LocalConversationId, userId);
  // Without a partner the answer stays empty, and nothing is looked up.
  if (!other) return {};
  return {
    IsOnline: await isUserOnline(other),
    OutOfOffice_Text: await outOfOfficeOf(other),
    PhoneNumber: await publicPhoneNumberOf(other),
  };
});

serve(GetIsVideoSharingEnabled, signedIn, async ({ LocalConversationId }, { userId }) => {
  // Refuses who is not in the conversation, so it must come before the switch is read, which knows
  // only the store.
  const { conversation } = await placeIn(LocalConversationId, userId);
  return { IsVideoSharingEnabled: await isVideoSharingEnabled(conversation.StoreId) };
});
