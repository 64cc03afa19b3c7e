// Who in a conversation is away, in their own words. Only its members are told.
import { GetOutOfOfficeText, GetOutOfOfficeTexts } from '#app/chat/Chatting_MCW/panel/serverActions';
import { serve, signedIn } from '../core/actions';
import { outOfOfficeOf, outOfOfficeTexts } from '../settings/outOfOffice';
import { otherOf } from './conversationRows';
import { belongsTo, membersNow, placeIn } from './members';

serve(GetOutOfOfficeTexts, signedIn, async ({ ConversationId }, { userId }) => {
  // somebody who was just removed may still have the panel open
  if (!belongsTo((await placeIn(ConversationId, userId)).member)) return {};
  const members = await membersNow(ConversationId);
  return { UserOutOfOfficeMessageList: await outOfOfficeTexts(members.map(({ UserId }) => UserId)) };
});

serve(GetOutOfOfficeText, signedIn, async ({ ConversationId }, { userId }) => {
  const other = otherOf((await placeIn(ConversationId, userId)).conversation, userId);
  return { OutOfOffice_Text: other ? await outOfOfficeOf(other) : '' };
});
