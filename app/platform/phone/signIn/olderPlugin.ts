// The older sign-in plug-in, which some phones still carry in place of the present one. Its operations reject with
// an error object of its own.
import { hasNativePlugin } from '../platform';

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

/** Where the plug-in is missing, every operation rejects. */
export const olderSignInPlugin: OlderSignInPlugin & { isAvailable(): boolean } = {
  isAvailable: () => hasNativePlugin(nativeName),
  readTokenCache: async (context) => (await plugin()).native.readTokenCache(context),
  acquireTokenSilently: async (request) => (await plugin()).native.acquireTokenSilently(request),
  acquireToken: async (request) => (await plugin()).native.acquireToken(request),
  clearTokenCache: async (context) => (await plugin()).native.clearTokenCache(context),
};

// inside an object, because a promise would take the plug-in itself for another promise
const plugin = async () => ({
  native: (await import('@capacitor/core')).registerPlugin<OlderSignInPlugin>(nativeName),
});
