// The page's sign-in parameters and the two steps that get a token with them. One sign-in runs at a time.
import { olderSignInPlugin } from '#app/platform/phone/signIn/olderPlugin';

let authority = '';
let redirectUri = '';
let resourceUri = '';
let clientId = '';

export function SetAdalParameters(
  Authority: string,
  RedirectURI: string,
  ResourceURI: string,
  ClientId: string,
) {
  authority = Authority;
  redirectUri = RedirectURI;
  resourceUri = ResourceURI;
  clientId = ClientId;
}

/** Silently where the plug-in can, else in its own dialog; ends in exactly one of the two callbacks. */
export async function authenticate(
  OnComplete: (response: object) => void,
  OnError: (error: unknown) => void,
) {
  let response: object;
  try {
    const { items } = await olderSignInPlugin.readTokenCache({ authority });
    if (items.length) authority = items[0].authority;
    const request = { authority, resourceUri, clientId };
    response = await olderSignInPlugin
      .acquireTokenSilently(request)
      .catch(() => olderSignInPlugin.acquireToken({ ...request, redirectUri }));
  } catch (error) {
    return OnError(error);
  }
  OnComplete(response);
}
