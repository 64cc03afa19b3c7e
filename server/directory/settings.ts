// The directory in which people sign in. A deployment names its own; without one the stand-in serves.
const {
  SIGNIN_AUTHORITY = '',
  SIGNIN_CLIENT_ID = '',
  SIGNIN_AUDIENCE = '',
  SIGNIN_SCOPE = `${SIGNIN_AUDIENCE}/access_as_user`,
} = process.env;

if (SIGNIN_AUTHORITY && !(SIGNIN_CLIENT_ID && SIGNIN_AUDIENCE)) {
  throw new Error('SIGNIN_AUTHORITY also needs SIGNIN_CLIENT_ID and SIGNIN_AUDIENCE');
}

export const isStandIn = !SIGNIN_AUTHORITY;

export const directory = isStandIn
  ? { authority: '', clientId: 'velaro', audience: 'api://velaro', scope: 'api://velaro/access_as_user' }
  : {
      /** "https://<sign-in host>/<tenant>" */
      authority: SIGNIN_AUTHORITY.replace(/\/+$/, ''),
      clientId: SIGNIN_CLIENT_ID,
      audience: SIGNIN_AUDIENCE,
      scope: SIGNIN_SCOPE,
    };
