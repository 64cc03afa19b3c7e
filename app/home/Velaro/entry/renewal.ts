// The server no longer knows the session: the sign-in renews itself once, or the user signs out.
import { UserException } from '#app/platform';
import { showError } from '#app/platform/screens/messages';
import { Transition } from '#app/platform/screens/navigation';
import { CloudMessaging_InitializeAgain } from '../background/push';
import { startWholeSync } from '../background/sync';
import { isSignedIn } from '../signedIn';
import { Logout_Run } from './logout';
import { renewSignIn } from './signIn';

let renewing: Promise<boolean> | undefined;

/** Several calls may find out at the same time: they share one renewal. Answers whether the user can go on. */
export async function renewOrLogOut(): Promise<boolean> {
  if (!(await isSignedIn())) return false; // also during a logout, whose own calls must not wait for it
  renewing ??= renew().finally(() => {
    renewing = undefined;
  });
  return renewing;
}

async function renew(): Promise<boolean> {
  try {
    await renewSignIn();
    void CloudMessaging_InitializeAgain({ mustRegister: true });
    startWholeSync(); // the new session is in no store yet
    return true;
  } catch (error) {
    // without a connection nobody has refused anything
    if (!(error instanceof UserException)) throw error;
    await Logout_Run(Transition.slideFromBottom, () => showError('Je bent uitgelogd. Log opnieuw in.'));
    return false;
  }
}
