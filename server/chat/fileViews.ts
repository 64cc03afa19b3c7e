// The blocks that show a message's picture ask for both its addresses at once.
import { GetFileURLAzureAuth } from '#app/chat/Chatting_MCW/viewers/serverActions';
import { serve, signedIn } from '../core/actions';
import { authorisedAddress } from './addresses';

serve(GetFileURLAzureAuth, signedIn, async ({ FileURL, LQFileURL }, caller) => {
  const ImageURL = await authorisedAddress(FileURL, caller);
  if (!ImageURL) return { IsURLBroken: true };
  return { ImageURL, ImageURLLQ: await authorisedAddress(LQFileURL, caller) };
});
