// Sign-in at the company's directory: a plug-in on a phone, the directory's own library in a browser. Either is
// loaded when it is first needed, and answers an error record instead of throwing.

import { hasNativePlugin, isNative } from '../platform';
import { ownPlugin } from '../plugins';
import { olderSignInPlugin } from './olderPlugin';

import type { Answered, SignInPlugin } from './operations';

/** A container may carry a plug-in of its own; without one the phone's browser serves. */
const nativeName = 'SignIn';
const askContainer = ownPlugin<SignInPlugin>(nativeName);

async function ask<T>(run: (plugin: SignInPlugin) => Promise<Answered<T>>): Promise<Answered<T>> {
  try {
    if (!isNative()) return await run((await import('./inBrowser')).signInBrowser);
    if (!hasNativePlugin(nativeName)) return await run((await import('./onPhone')).signInPhone);
    return await askContainer(run);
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
