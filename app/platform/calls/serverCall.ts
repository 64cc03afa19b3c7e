// One call to the application server. Everything goes through XMLHttpRequest, which monitoring can time.
import { CommunicationFailure, noConnection, RoleException, ServerFailure } from '../failures';
import { networkReturns } from '../phone/network';
import { endSession, untilLogout } from '../untilLogout';
import { createLine } from './line';
import { openRequest } from './request';
import { hearServerClock } from './serverClock';
import { serverOrigin } from './serverOrigin';

export interface Reply {
  status: number;
  text: string;
  /** When the server answered, as its header says it. */
  date?: string | null;
}
export type Transport = (
  method: string,
  path: string,
  body: string | undefined,
  timeout: number,
) => Promise<Reply>;

const overXmlHttpRequest: Transport = async (method, path, body, timeout) => {
  const request = await openRequest(method, `${serverOrigin()}/${path}`, timeout);
  return new Promise((resolve, reject) => {
    if (body !== undefined) request.setRequestHeader('content-type', 'application/json');
    request.onload = () =>
      resolve({
        status: request.status,
        text: request.responseText,
        date: request.getResponseHeader('date'),
      });
    request.onerror = () => reject(new CommunicationFailure(noConnection));
    request.ontimeout = () => reject(new CommunicationFailure('time-out'));
    request.send(body);
  });
};

let transport = overXmlHttpRequest;
/** Tests speak to a server in their own process. */
export const useTransport = (other: Transport) => {
  transport = other;
};

let line = createLine();
/** For a logout: it ends whatever is under way, and no new call waits for an earlier one. */
export function dropEarlierCalls(): void {
  endSession();
  line = createLine();
}

let longestWait = Infinity;
/** For work that the user must get past also on a line that hangs: meanwhile no try of a call waits longer than this. */
export async function inAHurry<T>(milliseconds: number, work: () => Promise<T>): Promise<T> {
  longestWait = milliseconds;
  try {
    return await work();
  } finally {
    longestWait = Infinity;
  }
}

let isPatient = false;
/** For work that its user cannot simply do again: meanwhile a call that waited too long is sent again too. */
export async function patiently<T>(work: () => Promise<T>): Promise<T> {
  isPatient = true;
  try {
    return await work();
  } finally {
    isPatient = false;
  }
}

type Renewal = () => Promise<boolean>;
let renewSession: Renewal = async () => false;
/** What to do when the server no longer knows the session; it answers whether it does again. */
export const whenSessionEnds = (renew: Renewal) => {
  renewSession = renew;
};
/** Asks again once the session has renewed itself: whoever asks hears nothing of that. */
export async function inSession<T>(ask: () => Promise<T>): Promise<T> {
  try {
    return await ask();
  } catch (error) {
    // the server has done nothing yet
    const hasEnded = error instanceof ServerFailure && error.code === 'not-signed-in';
    if (hasEnded && (await renewSession())) return ask();
    throw error;
  }
}

interface CallOptions {
  /** Milliseconds. */
  timeout?: number;
  /** No user waits for it. */
  isInBackground?: boolean;
  /** The server would do it a second time: when the line drops it, it is not sent again. */
  isOnlyOnce?: boolean;
}

export function callServer(
  path: string,
  body?: unknown,
  { timeout = 10_000, isInBackground = false, isOnlyOnce = false }: CallOptions = {},
): Promise<unknown> {
  const wait = isInBackground ? line.behindOthers : line.inLine;
  const content = body === undefined ? undefined : JSON.stringify(body);
  /** One for the whole call, also when the session has to renew itself. */
  let spareTries = 1;
  return untilLogout((mustGoOn) => {
    async function send(): Promise<Reply> {
      mustGoOn();
      const method = content === undefined ? 'GET' : 'POST';
      const reply = await transport(method, path, content, Math.min(timeout, longestWait));
      mustGoOn(); // that an earlier user's session has ended says nothing about this one
      return reply;
    }
    /** A phone that changes networks drops what is on its way, and the next try gets through once there is one again. */
    const sendAgainWhenDropped = (): Promise<Reply> =>
      send().catch(async (error) => {
        const isWorthIt =
          error instanceof CommunicationFailure && (isPatient || error.message === noConnection);
        if (isOnlyOnce || !isWorthIt) throw error;
        // the drop may come before the phone knows that it has no network: a try in between does not count
        if ((await networkReturns()) || spareTries-- > 0) return sendAgainWhenDropped();
        throw error;
      });
    // the second try keeps the call's place in the line
    return inSession(async () => answerOf(await wait(sendAgainWhenDropped)));
  });
}

function answerOf({ status, text, date }: Reply): unknown {
  let answer: { outputs?: unknown; error?: { code: string; name?: string; message: string } };
  try {
    answer = JSON.parse(text);
  } catch {
    // a gateway or a captive portal on the way answers pages, not our answers
    throw new CommunicationFailure(`unreadable answer (${status})`);
  }
  if (date) hearServerClock(date);
  const error = answer.error;
  if (!error) return answer.outputs;
  if (error.code === 'missing-role') throw new RoleException(error.name ?? '', error.message);
  throw new ServerFailure(error.code as ServerFailure['code'], error.message);
}
