// What the message list asks as it opens.
import {
  ConversationUserLastAction_GetIsHealedByConvId,
  GetPrivacySetting_1on1MessageStatus,
} from '#app/chat/Chatting_MCW/serverActions';
import { serve, signedIn } from '../core/actions';
import { showsReadMarks } from '../settings/privacy';
import { placeIn } from './members';

serve(GetPrivacySetting_1on1MessageStatus, signedIn, async (_, { userId }) => ({
  Server_ShowMessageStatus: await showsReadMarks(userId),
}));

// read marks are kept with each message here, so a member's never need mending
serve(ConversationUserLastAction_GetIsHealedByConvId, signedIn, async ({ ConversationId }, { userId }) => {
  await placeIn(ConversationId, userId);
  return { IsHealed: true };
});
