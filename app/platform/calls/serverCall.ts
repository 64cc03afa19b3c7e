// One call to the application server. Everything goes through XMLHttpRequest, which monitoring can time.
import { CommunicationFailure, noConnection, RoleException, ServerFailure } from '../failures';
import { endSession, untilLogout } from '../untilLogout';
import { createLine } from './line';
import { openRequest } from './request';
import { serverOrigin } from './serverOrigin';

export interface Reply {
  status: number;
  text: string;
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
    request.onload = () => resolve({ status: request.status, text: request.responseText });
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
/** For work that the user must get past also on a line that hangs: meanwhile no call waits longer than this. */
export async function inAHurry<T>(milliseconds: number, work: () => Promise<T>): Promise<T> {
  longestWait = milliseconds;
  try {
    return await work();
  } finally {
    longestWait = Infinity;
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

export function callServer(
  path: string,
  body?: unknown,
  timeout = 10_000,
  isInBackground = false,
): Promise<unknown> {
  const wait = isInBackground ? line.behindOthers : line.inLine;
  const content = body === undefined ? undefined : JSON.stringify(body);
  return untilLogout((mustGoOn) =>
    inSession(async () =>
      answerOf(
        await wait(async () => {
          mustGoOn();
          const reply = await transport(
            content === undefined ? 'GET' : 'POST',
            path,
            content,
            Math.min(timeout, longestWait),
          );
          mustGoOn(); // that an earlier user's session has ended says nothing about this one
          return reply;
        }),
      ),
    ),
  );
}

function answerOf({ status, text }: Reply): unknown {
  let answer: { outputs?: unknown; error?: { code: string; name?: string; message: string } };
  try {
    answer = JSON.parse(text);
  } catch {
    // a gateway or a captive portal on the way answers pages, not our answers
    throw new CommunicationFailure(`unreadable answer (${status})`);
  }
  const error = answer.error;
  if (!error) return answer.outputs;
  if (error.code === 'missing-role') throw new RoleException(error.name ?? '', error.message);
  throw new ServerFailure(error.code as ServerFailure['code'], error.message);
}
