// The session of an installed app. Its page is of another origin than the server, whose cookies phones drop, so the
// session's secret lies in the phone's safe and travels in a header. What carries no header, such as a picture, has a
// pass in its address. In a browser a cookie does all this, and the page never sees it.
import { shallowRef } from 'vue';
import { CommunicationFailure } from '../failures';
import { logError } from '../log';
import { deleteSecret, readSecret, writeSecret } from '../phone/secureStorage';
import { alwaysInTurn } from '../turns';
import { passHeader, passPath, sessionHeader } from './accessHeaders';
import { serverOrigin } from './serverOrigin';

const place = 'session';
const held = shallowRef({ secret: '', pass: '' });
let reading: Promise<void> | undefined;

const isInstalled = () => typeof location !== 'undefined' && serverOrigin() !== location.origin;
const isOfServer = (address: string) => address.startsWith(`${serverOrigin()}/`);

async function read() {
  const kept = isInstalled() && (await readSecret(place));
  if (kept) held.value = JSON.parse(kept);
}
/** Has the session ready, as pictures need it before the first call. A safe that is busy is asked again later. */
export function readAccess(): Promise<void> {
  reading ??= read().catch((error) => {
    reading = undefined;
    logError('session', error);
    // nobody has refused anything: the user stays signed in
    throw new CommunicationFailure('the safe does not give the session');
  });
  return reading;
}

/** What a request to this address says about the session; nothing to other sites. */
export async function accessHeaders(address: string): Promise<Record<string, string>> {
  if (!isInstalled() || !isOfServer(address)) return {};
  await readAccess();
  const { secret } = held.value;
  return secret ? { [sessionHeader]: secret } : {};
}

/** Keeps what the server's answer says about the session with which it was asked. */
export function keepAccess(request: XMLHttpRequest, asked: Record<string, string>): void {
  if (!isInstalled() || (asked[sessionHeader] ?? '') !== held.value.secret) return; // it comes late
  const secret = request.getResponseHeader(sessionHeader) ?? held.value.secret;
  // the answer to a logout still has one
  const pass = secret && (request.getResponseHeader(passHeader) ?? held.value.pass);
  if (secret === held.value.secret && pass === held.value.pass) return;
  if (!secret) forgetPictures();
  held.value = { secret, pass };
  alwaysInTurn(place, () =>
    held.value.secret ? writeSecret(place, JSON.stringify(held.value)) : deleteSecret(place),
  ).catch((error) => logError('session', error)); // the next start signs in by itself
}

/** What the web view has kept of them goes with the session. */
function forgetPictures() {
  const address = `${serverOrigin()}/moduleservices/forget`;
  fetch(address, { mode: 'no-cors', credentials: 'include' }).catch((error) => logError('session', error));
}

/**
 * The address as a picture, a player or the event stream may ask for it. Make it where it is shown: it must not be
 * stored, and a view follows when the pass is renewed.
 */
export function withPass(address: string): string {
  const { pass } = held.value;
  if (!pass || !isOfServer(address)) return address;
  return serverOrigin() + passPath + pass + address.slice(serverOrigin().length);
}
