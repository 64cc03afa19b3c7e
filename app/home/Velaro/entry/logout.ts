// Logging out leaves nothing of the user behind, whatever fails on the way.

import { CleanLocalStorage } from '#app/chat/Chatting_MCS/cleaning';
import { UserException } from '#app/platform';
import { dropEarlierCalls, inAHurry } from '#app/platform/calls/serverCall';
import { forgetSession } from '#app/platform/calls/session';
import { stopSync } from '#app/platform/calls/sync';
import { deleteAllFiles } from '#app/platform/phone/files';
import { isNative } from '#app/platform/phone/platform';
import { hasUnsavedWork, navigateTo, Transition } from '#app/platform/screens/navigation';
import { alwaysInTurn } from '#app/platform/turns';
import { LastSynchronisationDateTime_Clear } from '#app/sync/Velaro_MSync/markers';
import { ADALLogout } from '#app/users/ADALPlugin/signIn';
import { forgetAccount, MSAL_Logout } from '#app/users/MSAL_Login_Lib/signIn';
import { LocalUserStore_DeleteAll } from '#app/users/UserManagement_CS/stores';
import { LocalUser_DeleteAll } from '#app/users/Velaro_UserManagement_MCS/currentUser';
import { guarded } from '../background/guarded';
import { CloudMessaging_UnregisterDevice } from '../background/push';
import { DoLogout } from '../serverActions';
import { beginLogout, endLogout, isLoggingOut, isSignedIn } from '../signedIn';
import { LocalMenuCounter, LocalUserInfo } from '../tables';
import { variables } from '../variables';
import { forgetWanted } from './entry';
import { Client_UseMSAL_Init, signInOrOut } from './signIn';
import { CleanClientVars } from './stores';
import { forgetWork } from './work';

/** Runs every step in order; one that fails does not save the user's data from the others. */
async function runAll(steps: Record<string, () => unknown>): Promise<void> {
  for (const [name, step] of Object.entries(steps)) await guarded(name, step);
}

const localData = {
  LocalUser_DeleteAll,
  LastSynchronisationDateTime_Clear,
  CleanLocalStorage,
  LocalMenuCounter: () => LocalMenuCounter.deleteAll(),
  LocalUserStore_DeleteAll,
  CleanClientVars,
  deleteAllFiles,
};
export const Logout_ClearAllData = (): Promise<void> =>
  runAll({ ...localData, CloudMessaging_UnregisterDevice });

export function LogoutWrapper(): Promise<void> {
  Client_UseMSAL_Init();
  return runAll(variables.UseMSAL ? { MSAL_Logout } : { ADALLogout, DoLogout: () => DoLogout({}) });
}

/** The steps of every logout; the next start takes them too when the app's end cut one off. */
async function leave(message?: () => unknown, whenSignedOut?: () => void): Promise<void> {
  await Logout_ClearAllData();
  await message?.();
  await LogoutWrapper();
  whenSignedOut?.();
  forgetSession();
  forgetWanted();
  // a full phone deletes nothing: then the logout is not over, and the sign-in screen tries again
  await runAll({ ...localData, LocalUserInfo: () => LocalUserInfo.deleteAll().then(endLogout) });
}

/** For each call of a logout. A session that stays open on the server is ended from the sign-in screen. */
const patience = 3000;

/**
 * A logout without a connection left a session open, which goes on getting pushes, one with a failing safe its account,
 * for the phone's next user. Answers whether the server has heard it now.
 */
export const endLeftSession = (): Promise<boolean> =>
  alwaysInTurn(signInOrOut, async () => {
    if (await isSignedIn()) return true;
    // a sign-in waits for this: nothing here waits for a new store
    if (await isLoggingOut()) await inAHurry(patience, leave);
    if (isNative() && variables.UseMSAL) await guarded('forgetAccount', forgetAccount);
    // a sign-in waits for it
    return inAHurry(patience, () => DoLogout({})).then(
      async () => !(await isLoggingOut()),
      () => false,
    );
  });

let running: Promise<void> | undefined;

/** The one way out: wipe, a message if there is one, sign-out, and the sign-in screen. */
export async function Logout_Run(
  transition: number = Transition.default,
  message?: () => unknown,
): Promise<void> {
  // a session that ended while the user writes: the first screen after that logs out
  if (hasUnsavedWork())
    throw new UserException(
      'Velaro.LoggedOutException',
      'Je bent uitgelogd. Kopieer wat je schreef, en log opnieuw in.',
    );
  running ??= alwaysInTurn(signInOrOut, () => inAHurry(patience, () => run(transition, message))).finally(
    () => {
      running = undefined;
    },
  );
  return running;
}

function endWork(): void {
  stopSync();
  forgetWork();
  dropEarlierCalls();
}

async function run(transition: number, message?: () => unknown): Promise<void> {
  await guarded('beginLogout', beginLogout); // if the app ends from here on, its next start does the rest
  endWork(); // an answer on its way would fill the wiped tables again
  await leave(message, endWork); // again: screens and pushes may go on until the server has ended the session
  await navigateTo('/Velaro/LoginAzure', {}, { transition, replace: true });
}
