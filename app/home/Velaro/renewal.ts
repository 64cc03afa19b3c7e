// The server no longer knows the session: the sign-in renews itself once, or the user signs out.
import { logError } from '#app/platform';
import { showError } from '#app/platform/messages';
import { MSAL_Login } from '#app/users/MSAL_Login_Lib/signIn';
import { Logout_Run } from './logout';
import { isSignedIn } from './signIn';
import { variables } from './variables';

let renewing: Promise<void> | undefined;

/** Several calls may find out at the same time: they share one renewal. */
export function renewOrLogOut(transition: number): Promise<void> {
  renewing ??= renew(transition).finally(() => {
    renewing = undefined;
  });
  return renewing;
}

async function renew(transition: number): Promise<void> {
  if (!(await isSignedIn())) return;
  try {
    if (variables.UseMSAL && (await MSAL_Login()).Success)
      return showError('Je bent opnieuw aangemeld. Probeer het nog eens.');
  } catch (error) {
    return logError('renewal', error); // offline: the next call finds out
  }
  await Logout_Run(transition, () => showError('Je bent uitgelogd. Log opnieuw in.'));
}
