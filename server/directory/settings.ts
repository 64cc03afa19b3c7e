// The directory in which people sign in. A deployment names its own; without one the stand-in serves.
import { settings } from '../core/settings';

const { SIGNIN_AUTHORITY = '', SIGNIN_CLIENT_ID = 'velaro', SIGNIN_AUDIENCE = 'api://velaro' } = process.env;

export const isStandIn = !SIGNIN_AUTHORITY;
if (!isStandIn && !(process.env.SIGNIN_CLIENT_ID && process.env.SIGNIN_AUDIENCE)) {
  throw new Error('SIGNIN_AUTHORITY also needs SIGNIN_CLIENT_ID and SIGNIN_AUDIENCE');
}

export const directory = {
  /** "https://<sign-in host>/<tenant>"; empty for the stand-in. */
  authority: SIGNIN_AUTHORITY.replace(/\/+$/, ''),
  clientId: SIGNIN_CLIENT_ID,
  audience: SIGNIN_AUDIENCE,
  scope: process.env.SIGNIN_SCOPE || `${SIGNIN_AUDIENCE}/access_as_user`,
  returnPage: `${settings.origin}/signin-return.html`,
};
