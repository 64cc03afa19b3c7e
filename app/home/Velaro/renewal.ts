// The server no longer knows the session: the sign-in renews itself once, or the user signs out.
import { caught, logError, UserException } from '#app/platform';
import { MessageKind, showError, showMessage } from '#app/platform/messages';
import { Logout_Run } from './logout';
import { isSignedIn, renewSignIn } from './signIn';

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
    await renewSignIn();
    showMessage('Je bent opnieuw aangemeld. Probeer het nog eens.', MessageKind.info);
  } catch (error) {
    const failure = caught(error);
    // nobody has refused anything: the next call finds out
    if (!(failure instanceof UserException)) return logError('renewal', failure);
    await Logout_Run(transition, () => showError('Je bent uitgelogd. Log opnieuw in.'));
  }
}
