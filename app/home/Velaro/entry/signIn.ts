// Signing in: at the directory, at the server, and then the data that the first screens need.
import { CleanLocalStorage } from '#app/chat/Chatting_MCS/cleaning';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { CommunicationFailure, currentUserId, type DateTime, logError, UserException } from '#app/platform';
import { patiently } from '#app/platform/calls/serverCall';
import { signInPlugin } from '#app/platform/phone/signIn/plugin';
import { signInSettings } from '#app/platform/phone/signIn/settings';
import { emptyAllBut } from '#app/platform/store/store';
import { alwaysInTurn } from '#app/platform/turns';
import { LastSynchronisationDateTime_Clear } from '#app/sync/Velaro_MSync/markers';
import { SyncWrapper_UserStore } from '#app/sync/Velaro_MSync/stores';
import { ADALLogin } from '#app/users/ADALPlugin/signIn';
import { Login_Server } from '#app/users/MSAL_Login_Lib/serverActions';
import { MSAL_IsExpired, MSAL_Login, signIn } from '#app/users/MSAL_Login_Lib/signIn';
import { LocalUser_DeleteAll, SyncUserData } from '#app/users/Velaro_UserManagement_MCS/currentUser';
import { LocalDoNotDisturbFeatureCodes, LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { OfflineDataSync_Onboarding } from '../background/sync';
import { DoLogin_v2, PerformAfterLoginChecks } from '../serverActions';
import { endLogout } from '../signedIn';
import { LocalLastUser, LocalUserInfo } from '../tables';
import { variables } from '../variables';
import { Client_SetStoreVariables } from './stores';
import { forgetWork } from './work';

/** The newer sign-in library wherever its plug-in is there, else the older one. */
export function Client_UseMSAL_Init(): void {
  variables.UseMSAL = signInPlugin.isAvailable();
}

/** The sign-in did not succeed; its text is for the user, and empty after a cancel. */
const LoginException = (message: string) => new UserException('Velaro.LoginException', message);

const refuse = ({ IsCancelled, ErrorMessage }: { IsCancelled: boolean; ErrorMessage: string }): never => {
  throw LoginException(IsCancelled ? '' : ErrorMessage);
};

export async function LoginWrapper(ForceNewLogin = false) {
  if (variables.UseMSAL) {
    const login = await MSAL_Login(ForceNewLogin);
    if (!login.Success) refuse(login);
    const { ExpirationDateTime } = await MSAL_IsExpired();
    const flags = await PerformAfterLoginChecks({}).catch(unlessUnreachable); // the user's row has them too
    return { ...flags, AccessToken: '', ExpirationDateTime };
  }
  const login = await ADALLogin(await signInSettings());
  if (!login.Success) refuse(login);
  const { AccessToken, PasswordExpiresOn } = login.LocalADALUser;
  return {
    ...(await DoLogin_v2({ Token: AccessToken })),
    AccessToken,
    ExpirationDateTime: PasswordExpiresOn,
  };
}

/** Keeps the one row of the signed-in session. */
export async function LocalUserInfo_CreateOrUpdate(session: {
  AccessToken: string;
  PasswordExpiringDateTime: DateTime;
}) {
  try {
    await LocalUserInfo.replaceAll([{ Id: 1, ...session }]);
    return { Result: true, ErrorMessage: '' };
  } catch (error) {
    logError('LocalUserInfo_CreateOrUpdate', error);
    return { Result: false, ErrorMessage: 'Je aanmelding kon niet worden bewaard.' };
  }
}

/** For the phone's user, whose sign-in has ended. Without a connection it fails as any call does. */
export async function renewSignIn(): Promise<void> {
  if (variables.UseMSAL) {
    const login = await signIn(false, Login_Server);
    if (login.ErrorCode === 'NETWORK') throw new CommunicationFailure('the directory cannot be reached');
    if (!login.Success) refuse(login);
    return;
  }
  const login = await ADALLogin(await signInSettings());
  if (!login.Success) refuse(login);
  // the phone still holds the data of the user whose sign-in this renews
  if ((await LocalUser_KOVA.first())?.Id !== currentUserId()) throw LoginException('Kan niet inloggen');
  const { AccessToken, PasswordExpiresOn } = login.LocalADALUser;
  await LocalUserInfo_CreateOrUpdate({ AccessToken, PasswordExpiringDateTime: PasswordExpiresOn });
}

/** Brings the new user's own data to the phone and settles the store in session. */
export async function Login_SetUserStoreAndSync(): Promise<void> {
  await LocalUser_DeleteAll();
  await LocalDoNotDisturbFeatureCodes.deleteAll(); // the first sync brings them
  await SyncUserData();
  await SyncWrapper_UserStore();
  await Client_SetStoreVariables();
}

/** The screens to come do with what the phone has of them, as the next sync renews them. */
async function renewSettings(): Promise<void> {
  try {
    await OfflineDataSync_Onboarding();
  } catch (error) {
    // the conditions are among them
    if (!(await LocalGeneralSetting.count())) throw error;
    unlessUnreachable(error);
  }
}

/** The tables that belong to the phone, whoever signs in. Any other is emptied when somebody else does. */
const ofThePhone = [
  'LocalGeneralSetting',
  'LocalActionSheetCaller',
  'LocalPushNotificationType',
  'LocalOnboardingStep',
  'LocalAppVersions',
  'AppUpdateIgnored',
  'LocalLastAppAccess',
  'Velaro_AndroidPermissions',
  'FirebaseMobile_AndroidPermissions',
  'LocalLastUser',
  'LocalADALUser', // the sign-in has just written it
];

/** What the session before left behind, whatever became of its logout. What was not sent stays for the same user. */
async function forgetFormerUser(): Promise<void> {
  forgetWork();
  await CleanLocalStorage();
  await LastSynchronisationDateTime_Clear();
  const lastUser = (await LocalLastUser.first())?.Id ?? variables.LastUserId;
  if (lastUser === currentUserId()) return;
  await emptyAllBut(ofThePhone);
  await LocalLastUser.replaceAll([{ Id: currentUserId() }]);
}

/** For `inTurn`: a logout that takes long must not end the next sign-in. */
export const signInOrOut = 'sign in or out';

/** The whole sign-in of the sign-in screen; its last step makes it count. */
export const signInHere = (): Promise<void> =>
  alwaysInTurn(signInOrOut, () =>
    // who walks through a dead spot would have to type the password again
    patiently(async () => {
      const { AccessToken, ExpirationDateTime } = await LoginWrapper(true);
      await forgetFormerUser();
      await Login_SetUserStoreAndSync();
      await renewSettings();
      const { Result, ErrorMessage } = await LocalUserInfo_CreateOrUpdate({
        AccessToken,
        PasswordExpiringDateTime: ExpirationDateTime,
      });
      if (!Result) throw LoginException(ErrorMessage);
      await endLogout().catch(() => {}); // one that a full phone held up
    }),
  );
