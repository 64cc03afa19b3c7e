// Sign-in at the company's directory: a plug-in on a phone, the directory's own library in a browser. Either is
// loaded when it is first needed, and answers an error record instead of throwing.

import { clientVariables } from '../clientVariables';
import { CommunicationFailure } from '../failures';
import { callServer } from '../serverCall';
import { olderSignInPlugin } from './olderSignIn';
import { hasNativePlugin, isNative } from './platform';
import { type SignInSettings, SignInSettingsRec } from './signInSettings';

/**
 * "" is success, "NOACCOUNT" no account held, "CANCELLED" broken off by the user, "INTERACTION" the user must sign
 * in again, "NETWORK" the directory cannot be reached; any other code is a refusal.
 */
export interface SignInError {
  ErrorCode: string;
  ErrorMessage: string;
}
export interface Answered<T> {
  /** Missing when there is an error. */
  result?: T;
  error: SignInError;
}
export interface Account {
  id: string;
  username: string;
  claims: { key: string; value: string }[];
}
export interface SignedIn {
  /** The access token for our server. */
  token: string;
  account: Account;
}
export interface SignInOptions {
  authorities: { authorityUrl: string; default: boolean }[];
  scopes: string[];
}

export interface SignInPlugin {
  initialise(options: SignInOptions): Promise<Answered<void>>;
  /** The user signs in; `prompt` "SELECT_ACCOUNT" asks for the account also when one is known. */
  interactive(options?: { loginHint?: string; prompt?: 'SELECT_ACCOUNT' }): Promise<Answered<SignedIn>>;
  silent(options: { accountId: string }): Promise<Answered<SignedIn>>;
  accounts(): Promise<Answered<Account[]>>;
  /** An empty identifier signs out whatever account is held. */
  signOut(options: { accountId: string }): Promise<Answered<void>>;
}

/** A container may carry a plug-in of its own; without one the phone's browser serves. */
const nativeName = 'SignIn';

async function ask<T>(run: (plugin: SignInPlugin) => Promise<Answered<T>>): Promise<Answered<T>> {
  try {
    if (!isNative()) return await run((await import('./signInBrowser')).signInBrowser);
    if (!hasNativePlugin(nativeName)) return await run((await import('./signInPhone')).signInPhone);
    return await run((await import('@capacitor/core')).registerPlugin<SignInPlugin>(nativeName));
  } catch (error) {
    // the plug-in throws nothing itself: its code could not be loaded
    return { error: { ErrorCode: 'NETWORK', ErrorMessage: String(error) } };
  }
}

export const signInPlugin: SignInPlugin & { isAvailable(): boolean } = {
  /** False only on a phone that carries the older sign-in in its place. */
  isAvailable: () => !isNative() || hasNativePlugin(nativeName) || !olderSignInPlugin.isAvailable(),
  initialise: (options) => ask((plugin) => plugin.initialise(options)),
  interactive: (options) => ask((plugin) => plugin.interactive(options)),
  silent: (options) => ask((plugin) => plugin.silent(options)),
  accounts: () => ask((plugin) => plugin.accounts()),
  signOut: (options) => ask((plugin) => plugin.signOut(options)),
};

const kept = clientVariables('signIn', SignInSettingsRec.fields);

let asked: Promise<SignInSettings> | undefined;
/** As the server says at this start of the app; without a connection as it said last. */
export const signInSettings = () => {
  asked ??= readSettings();
  asked.catch(() => {
    asked = undefined;
  });
  return asked;
};

async function readSettings(): Promise<SignInSettings> {
  try {
    Object.assign(kept, SignInSettingsRec.read(await callServer('moduleservices/signin')));
  } catch (error) {
    if (!(error instanceof CommunicationFailure) || !kept.ClientId) throw error;
  }
  return SignInSettingsRec.copy(kept);
}
