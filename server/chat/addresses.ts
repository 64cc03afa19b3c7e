// Addresses of the pictures and files of conversations.
import {
  AzureBlobStorage_GetImageAuthorizedURL,
  Wrapper_GetIConversationImageURL,
} from '#app/chat/Chatting_MCW/serverActions';
import { toBase64 } from '#app/platform';
import { type Caller, Refusal, serve, signedIn } from '../core/actions';
import { findFile, signedAddress } from '../core/files';
import { photoAddresses } from '../users/photos';
import { otherOf } from './conversationRows';
import { knowsPicture, placeIn } from './members';
import { ConversationImage } from './tables';

/** Signed for some minutes; "" for all but the files of the caller's conversations. */
export async function authorisedAddress(address: string, caller: Caller): Promise<string> {
  try {
    const { Id, Kind } = await findFile(address, caller);
    // A file that the caller may see but that belongs elsewhere, so with a Kind other than 'chat',
    // gets "" as well.
    return Kind === 'chat' ? await signedAddress(Id, caller) : '';
  } catch (error) {
    // Only a refusal becomes "". Other errors go on to the caller, so that a broken store does not
    // look like a forbidden file.
    if (error instanceof Refusal) return '';
    throw error;
  }
}

serve(AzureBlobStorage_GetImageAuthorizedURL, signedIn, async ({ URL }, caller) => ({
  AuthenticatedURL: await authorisedAddress(URL, caller),
}));

// One-to-one conversations show the other person's photo, as an address. With no such other
// (otherOf gives something falsy) it is the conversation's own picture, sent inside the answer as
// a data address.
serve(Wrapper_GetIConversationImageURL, signedIn, async ({ ConversationId }, { userId }) => {
  const { conversation, member } = await placeIn(ConversationId, userId);
  const other = otherOf(conversation, userId);
  if (other) return { ImageURL: (await photoAddresses([other])).get(other) ?? '' };
  const image = await ConversationImage.first((q) => q.where('ConversationId', '=', ConversationId));
  // A picture that is missing and one that this member may not know give the same "", so the
  // answer does not tell which it was.
  const isKnown = image && knowsPicture(member, image);
  return { ImageURL: isKnown ? `data:image/jpeg;base64,${toBase64(image.Content)}` : '' };
});
