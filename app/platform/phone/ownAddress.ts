// Addresses of the app's own server.
import { serverOrigin } from '../calls/serverOrigin';
import { urlOf } from '../url';

/**
 * The app builds addresses of its own server from the page's host name alone, without a port. This gives such an
 * address the origin where the server really stands, and leaves all others as they are.
 */
export function ownAddress(address: string): string {
  const url = urlOf(address);
  if (!url || url.port || url.hostname !== location.hostname) return address;
  return serverOrigin() + address.slice(address.indexOf(url.host) + url.host.length);
}
