// Certificate pinning: the phone itself refuses a server whose public key is not one of those that the phone build
// names (see phone/). Here is only the test of it; a browser pins nothing.
import { serverOrigin } from '../calls/serverOrigin';
import { type Answer, answer } from './answer';
import { isNative } from './platform';

export const isPinningAvailable = (): boolean => isNative() && Boolean(import.meta.env.VITE_PINNED);

/** Reaches the address, the app's own server without one; a certificate that is refused makes it fail. */
export const checkCertificate = (address = ''): Promise<Answer> =>
  answer(async () => {
    const wanted = address || `${serverOrigin()}/moduleservices/session`;
    await fetch(wanted, { mode: 'no-cors', cache: 'no-store', credentials: 'omit' });
  });
