// Who in a conversation is away, in their own words. Only its members are told.
import { GetOutOfOfficeText, GetOutOfOfficeTexts } from '#app/chat/Chatting_MCW/panel/serverActions';
import { serve, signedIn } from '../core/actions';
import { outOfOfficeOf, outOfOfficeTexts } from '../settings/outOfOffice';
import { colleaguesAmong } from '../users/stores';
import { otherOf } from './conversationRows';
import { belongsTo, membersNow, placeIn } from './members';

serve(GetOutOfOfficeTexts, signedIn, async ({ ConversationId }, { userId }) => {
  // somebody who was just removed may still have the panel open
  if (!belongsTo((await placeIn(ConversationId, userId)).member)) return {};
  const members = (await membersNow(ConversationId)).map(({ UserId }) => UserId);
  return { UserOutOfOfficeMessageList: await outOfOfficeTexts(await colleaguesAmong(userId, members)) };
});

/** The other one of a one-to-one conversation, while the two are colleagues; 0 otherwise. */
export async function partnerIn(ConversationId: number, userId: number): Promise<number> {
  const other = otherOf((await placeIn(ConversationId, userId)).conversation, userId);
  return (await colleaguesAmong(userId, [other]))[0] ?? 0;
}

serve(GetOutOfOfficeText, signedIn, async ({ ConversationId }, { userId }) => {
  const other = await partnerIn(ConversationId, userId);
  return { OutOfOffice_Text: other ? await outOfOfficeOf(other) : '' };
});
