// The page on which the sign-in window ends: it hands the directory's answer to the app's own page and closes.
import { broadcastResponseToMainFrame } from '@azure/msal-browser/redirect-bridge';
import { returnChannel } from '#app/platform/phone/signIn/returnAddress';

// a silent renewal ends here too, in a hidden frame; nobody watches a window then
if (window === top) new BroadcastChannel(returnChannel).postMessage('over');
broadcastResponseToMainFrame().catch(() => {
  document.body.textContent = 'Het inloggen is niet afgerond. Sluit dit venster en probeer het opnieuw.';
});
