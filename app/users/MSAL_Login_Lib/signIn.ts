// Sign-in at the company's directory through the sign-in plug-in; the server hears of it before it counts.
import { LocalGeneralSetting_GetByCode } from '#app/libraries/DOvuri_Lib/settings';
import {
  currentUserId,
  type DateTime,
  formatDateTime,
  fromDate,
  log,
  logError,
  now,
  nullDateTime,
  serverNow,
} from '#app/platform';
import { forgetSession, readSession } from '#app/platform/calls/session';
import type { Account, Answered, SignedIn } from '#app/platform/phone/signIn/operations';
import { signInPlugin } from '#app/platform/phone/signIn/plugin';
import { signInSettings } from '#app/platform/phone/signIn/settings';
import { untilLogout } from '#app/platform/untilLogout';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { MSALAuthResponseRec } from './records';
import { Login_Server, User_Logout } from './serverActions';

/** The plug-in holds no signed-in account. */
export const CONST_ErrorCode_NoAccount = () => 'NOACCOUNT';

let ready: Promise<boolean> | undefined;

/** Makes the plug-in ready, once; what fails here is tried again before the next sign-in. */
export async function MSAL_Initialize(): Promise<void> {
  ready ??= initialise();
  if (!(await ready)) ready = undefined;
}

async function initialise(): Promise<boolean> {
  try {
    const { Authority, Scopes } = await signInSettings();
    const authorities = [{ authorityUrl: Authority, default: true }];
    const { error } = await signInPlugin.initialise({ authorities, scopes: Scopes });
    if (error.ErrorCode) log('MSAL', `not initialised: ${error.ErrorCode}`);
    return !error.ErrorCode;
  } catch (error) {
    logError('MSAL_Initialize', error);
    return false;
  }
}

/** Without a `result` the plug-in could not look, which is not the same as holding none. */
async function accounts(): Promise<Answered<Account[]>> {
  await MSAL_Initialize();
  const held = await signInPlugin.accounts();
  return held.error.ErrorCode === CONST_ErrorCode_NoAccount() ? { ...held, result: [] } : held;
}

/** Asks for the password, because the directory may still know the phone's former user. */
async function signInAnew(): Promise<Answered<SignedIn>> {
  await MSAL_Initialize();
  return signInPlugin.interactive({ prompt: 'LOGIN' });
}

async function signInAtPlugin(forceNewLogin: boolean, mustGoOn: () => void): Promise<Answered<SignedIn>> {
  if (forceNewLogin) return signInAnew();
  const { result, error } = await accounts();
  mustGoOn();
  if (!result) return { error: { ...error, ErrorCode: 'NETWORK' } }; // nobody has refused anything
  const [account] = result;
  if (!account) return signInAnew();
  const silent = await signInPlugin.silent({ accountId: account.id });
  mustGoOn();
  if (![CONST_ErrorCode_NoAccount(), 'INTERACTION'].includes(silent.error.ErrorCode)) return silent;
  const again = await signInPlugin.interactive({ loginHint: account.username });
  if (!again.result || again.result.account.id === account.id) return again;
  // the phone still holds the data of the user whose sign-in this renews
  return { error: { ErrorCode: 'OTHERACCOUNT', ErrorMessage: '' } };
}

export interface SignInOutcome {
  Success: boolean;
  IsCancelled: boolean;
  ErrorMessage: string;
}

type Outcome = SignInOutcome & { ErrorCode: string };
let renewal: Promise<Outcome> | undefined;

/**
 * The plug-in's sign-in, then the server's word on it; `ErrorCode` is the plug-in's. Whoever wants to renew the
 * sign-in while that is under way shares its outcome: the plug-in refuses a second dialog.
 */
export function signIn(forceNewLogin: boolean, tellServer: typeof Login_Server): Promise<Outcome> {
  if (forceNewLogin) return signInOnce(true, tellServer);
  renewal ??= signInOnce(false, tellServer).finally(() => {
    renewal = undefined;
  });
  return renewal;
}

const windowBlocked =
  'Je browser hield het inlogvenster tegen. Probeer het nog eens, of sta pop-ups toe voor Velaro.';

async function signInOnce(forceNewLogin: boolean, tellServer: typeof Login_Server): Promise<Outcome> {
  const { result, error } = await untilLogout((mustGoOn) => signInAtPlugin(forceNewLogin, mustGoOn));
  const { ErrorCode } = error;
  const failed = { Success: false, IsCancelled: ErrorCode === 'CANCELLED', ErrorCode };
  if (!result) {
    const isBlocked = forceNewLogin && ErrorCode === 'INTERACTION';
    return { ...failed, ErrorMessage: isBlocked ? windowBlocked : 'Kan niet inloggen' };
  }
  const answer = await tellServer({ MSAL_Response: MSALAuthResponseRec.read(result) });
  if (!answer.Succes) return { ...failed, ErrorMessage: answer.ErrorMessage || 'Kan niet inloggen' };
  await readSession();
  // a plug-in that had lost the account has let anybody sign in
  if (!forceNewLogin && (await holdsAnother())) return { ...failed, ErrorMessage: 'Kan niet inloggen' };
  return { Success: true, IsCancelled: false, ErrorMessage: '', ErrorCode };
}

/** Whether the phone still holds the data of somebody else than who is signed in now. */
async function holdsAnother(): Promise<boolean> {
  const user = await LocalUser_KOVA.first();
  return user !== undefined && user.Id !== currentUserId();
}

export async function MSAL_Login(ForceNewLogin = false): Promise<SignInOutcome> {
  const { Success, IsCancelled, ErrorMessage } = await signIn(ForceNewLogin, Login_Server);
  return { Success, IsCancelled, ErrorMessage };
}

/** Without an account the sign-in counts as expired, at the null date; when the plug-in cannot look, it does not. */
export async function MSAL_IsExpired(): Promise<{ IsExpired: boolean; ExpirationDateTime: DateTime }> {
  const { result } = await accounts();
  if (!result) return { IsExpired: false, ExpirationDateTime: nullDateTime };
  const seconds = Number(result[0]?.claims.find(({ key }) => key === 'exp')?.value);
  const ExpirationDateTime = seconds ? fromDate(new Date(seconds * 1000)) : nullDateTime;
  return { IsExpired: ExpirationDateTime <= serverNow(), ExpirationDateTime };
}

/** Signs out of the plug-in, also when it cannot tell what it holds. Answers false when it held nothing. */
export async function forgetAccount(): Promise<boolean> {
  if ((await accounts()).result?.length === 0) return false;
  await signInPlugin.signOut({ accountId: '' });
  return true;
}

export async function MSAL_Logout(): Promise<void> {
  if (!(await forgetAccount())) await MSAL_LogMessage('MSAL_Logout. No accounts.');
  try {
    await User_Logout({});
  } finally {
    forgetSession();
  }
}

/** A sign-in trace, in development environments only. Its own failures stop nobody. */
export async function MSAL_LogMessage(Message: string): Promise<void> {
  try {
    const { TextValue } = await LocalGeneralSetting_GetByCode('ENVIRONMENT');
    if (TextValue !== 'DEVELOPMENT') return;
    const at = formatDateTime(now(), 'yyyy-MM-dd HH:mm:ss');
    log('MSAL', `${at}|User #${currentUserId()}|${Message}`);
  } catch (error) {
    logError('MSAL_LogMessage', error);
  }
}
