// The older sign-in plug-in, which some phones still carry in place of the present one. Its operations reject with
// an error object of its own.

import { hasNativePlugin } from '../platform';
import { ownPlugin } from '../plugins';

interface Context {
  /** The directory's address that issues the tokens. */
  authority: string;
}
interface TokenRequest extends Context {
  resourceUri: string;
  clientId: string;
}

export interface OlderSignInPlugin {
  readTokenCache(context: Context): Promise<{ items: { authority: string }[] }>;
  acquireTokenSilently(request: TokenRequest): Promise<object>;
  /** Opens the plug-in's own dialog. */
  acquireToken(request: TokenRequest & { redirectUri: string }): Promise<object>;
  /** Answers as soon as the clearing has begun. */
  clearTokenCache(context: Context): Promise<void>;
}

const nativeName = 'OlderSignIn';
const ask = ownPlugin<OlderSignInPlugin>(nativeName);

/** Where the plug-in is missing, every operation rejects. */
export const olderSignInPlugin: OlderSignInPlugin & { isAvailable(): boolean } = {
  isAvailable: () => hasNativePlugin(nativeName),
  readTokenCache: (context) => ask((plugin) => plugin.readTokenCache(context)),
  acquireTokenSilently: (request) => ask((plugin) => plugin.acquireTokenSilently(request)),
  acquireToken: (request) => ask((plugin) => plugin.acquireToken(request)),
  clearTokenCache: (context) => ask((plugin) => plugin.clearTokenCache(context)),
};
