// The page on which the sign-in window ends: it hands the directory's answer to the app's own page and closes.
import { broadcastResponseToMainFrame } from '@azure/msal-browser/redirect-bridge';
import { returnMark } from '#app/platform/phone/signIn/returnAddress';

// a silent renewal ends here too, in a hidden frame; nobody watches a window then
if (window === top) localStorage.setItem(returnMark, 'over');
broadcastResponseToMainFrame().catch(() => {
  localStorage.removeItem(returnMark); // whoever closes the window now has broken the sign-in off
  document.body.textContent = 'Het inloggen is niet afgerond. Sluit dit venster en probeer het opnieuw.';
});
