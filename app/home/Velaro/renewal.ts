// The server no longer knows the session: the sign-in renews itself once, or the user signs out.
import { caught, logError, UserException } from '#app/platform';
import { showError } from '#app/platform/messages';
import { Logout_Run } from './logout';
import { isSignedIn, renewSignIn } from './signIn';

let renewing: Promise<boolean> | undefined;

/** Several calls may find out at the same time: they share one renewal. Answers whether the user can go on. */
export function renewOrLogOut(transition: number): Promise<boolean> {
  renewing ??= renew(transition).finally(() => {
    renewing = undefined;
  });
  return renewing;
}

async function renew(transition: number): Promise<boolean> {
  if (!(await isSignedIn())) return false;
  try {
    await renewSignIn();
    return true;
  } catch (error) {
    const failure = caught(error);
    // without a connection nobody has refused anything: the next call finds out
    if (!(failure instanceof UserException)) logError('renewal', failure);
    else await Logout_Run(transition, () => showError('Je bent uitgelogd. Log opnieuw in.'));
    return false;
  }
}
