// The sign-in plug-in's half for browsers, over the directory's own library. The user signs in in a window of its
// own, which comes back to signin-return.html.
import {
  type AccountInfo,
  type AuthenticationResult,
  InteractionRequiredAuthError,
  PublicClientApplication,
} from '@azure/msal-browser';
import { serverNow } from '../../calls/serverClock';
import type { Account, Answered, SignedIn, SignInPlugin } from './operations';
import { returnMark } from './returnAddress';
import { signInSettings } from './settings';
import { openSignInWindow, takeSignInWindow } from './window';

let client: PublicClientApplication | undefined;
let scopes: string[] = [];

const codes: Record<string, string[]> = {
  CANCELLED: ['user_cancelled', 'user_canceled', 'access_denied'],
  // a window that no touch opened is blocked: the user must start the sign-in
  INTERACTION: ['blocked'],
  NETWORK: [
    'no_network_connectivity',
    'network_error',
    'post_request_failed',
    'get_request_failed',
    'openid_config_error',
    'endpoints_resolution_error',
    'timed_out',
    'not_initialised',
  ],
};

/** A failure with a code, as the library's own have. */
const failure = (errorCode: string) => Object.assign(new Error(errorCode), { errorCode });

function codeOf(error: unknown): string {
  if (error instanceof InteractionRequiredAuthError) return 'INTERACTION';
  const code = (error as { errorCode?: string }).errorCode ?? 'FAILED';
  return Object.keys(codes).find((known) => codes[known].includes(code)) ?? code;
}

function ready(): PublicClientApplication {
  if (!client) throw failure('not_initialised');
  return client;
}

async function answered<T>(run: () => Promise<T>): Promise<Answered<T>> {
  try {
    return { result: await run(), error: { ErrorCode: '', ErrorMessage: '' } };
  } catch (error) {
    return { error: { ErrorCode: codeOf(error), ErrorMessage: (error as Error).message } };
  }
}

const toAccount = ({ homeAccountId, username, idTokenClaims = {} }: AccountInfo): Account => ({
  id: homeAccountId,
  username,
  claims: Object.entries(idTokenClaims).map(([key, value]) => ({
    key,
    value: typeof value === 'string' ? value : JSON.stringify(value),
  })),
});
const toSignedIn = ({ accessToken, account }: AuthenticationResult): SignedIn => ({
  token: accessToken,
  account: toAccount(account),
});

/** Somebody looks for a password and confirms on another phone: the library's own minute is too short. */
const patience = 30 * 60_000;

/**
 * Fails as soon as the user has closed the window; the library itself would go on waiting. The return page leaves a
 * mark when the window closes because the sign-in is over: a message comes too late on a busy machine.
 */
function watchWindow(opened: Window) {
  let timesClosed = 0;
  let timer = 0;
  localStorage.removeItem(returnMark);
  const closed = new Promise<never>((_, reject) => {
    timer = window.setInterval(() => {
      // the window of a directory that shuts itself off looks closed at once, but then the user is still there
      const isBack = opened.closed && document.hasFocus() && !localStorage.getItem(returnMark);
      // such a directory has the mark come a moment after the window has gone
      if (isBack && ++timesClosed > 4) reject(failure('user_cancelled'));
    }, 250);
  });
  return { closed, stop: () => clearInterval(timer) };
}

/** The library opens its window itself, which is too late on a slow line: this page opens it the one that is there. */
function pageOpening(opened: Window): Window {
  const get = (page: Window, name: keyof Window) => (name === 'open' ? () => opened : page[name]);
  return new Proxy(window, { get: get as ProxyHandler<Window>['get'] });
}

export const signInBrowser: SignInPlugin = {
  async initialise(options) {
    scopes = options.scopes;
    const authority = options.authorities.find((one) => one.default)?.authorityUrl ?? '';
    return answered(async () => {
      const { ClientId, Metadata, RedirectURI } = await signInSettings();
      const made = new PublicClientApplication({
        auth: {
          clientId: ClientId,
          authority,
          knownAuthorities: [new URL(authority).host],
          authorityMetadata: Metadata,
          redirectUri: RedirectURI,
        },
        cache: { cacheLocation: 'localStorage' },
        system: { popupBridgeTimeout: patience },
      });
      await made.initialize();
      client = made;
    });
  },

  interactive: ({ loginHint, prompt } = {}) =>
    answered(async () => {
      const client = ready();
      const opened = takeSignInWindow() ?? openSignInWindow();
      if (!opened) throw failure('blocked');
      if (opened.closed) throw failure('user_cancelled'); // while the line was slow
      const watched = watchWindow(opened);
      const request = {
        scopes,
        loginHint,
        prompt: prompt?.toLowerCase(),
        overrideInteractionInProgress: true,
        popupWindowParent: pageOpening(opened),
      };
      const signedIn = await Promise.race([client.loginPopup(request), watched.closed]).finally(watched.stop);
      // one account at a time: the new one takes the place of any other
      for (const account of client.getAllAccounts())
        if (account.homeAccountId !== signedIn.account.homeAccountId) await client.clearCache({ account });
      return toSignedIn(signedIn);
    }),

  silent: ({ accountId }) =>
    answered(async () => {
      const client = ready();
      const account = client.getAllAccounts().find((one) => one.homeAccountId === accountId);
      if (!account) throw failure('NOACCOUNT');
      // the library goes by the access token alone, which may outlive the account's own expiry
      const forceRefresh = (account.idTokenClaims?.exp ?? 0) * 1000 <= Date.parse(serverNow());
      return toSignedIn(await client.acquireTokenSilent({ scopes, account, forceRefresh }));
    }),

  accounts: () => answered(async () => ready().getAllAccounts().map(toAccount)),

  signOut: ({ accountId }) =>
    answered(async () => {
      const client = ready();
      for (const account of client.getAllAccounts())
        if (!accountId || account.homeAccountId === accountId) await client.clearCache({ account });
    }),
};
