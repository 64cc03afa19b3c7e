// One call to the application server. Everything goes through XMLHttpRequest, which monitoring can time.
import { CommunicationFailure, RoleException, ServerFailure, SystemFailure } from '../failures';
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
    request.onerror = () => reject(new CommunicationFailure('no connection'));
    request.ontimeout = () => reject(new CommunicationFailure('time-out'));
    request.send(body);
  });
};

let transport = overXmlHttpRequest;
/** Tests speak to a server in their own process. */
export const useTransport = (other: Transport) => {
  transport = other;
};

/** An answer to a call that was made before the last logout: nobody may act on it any more. */
export class DroppedAnswer extends SystemFailure {
  override name = 'DroppedAnswer';
}

let line = createLine();
/** After this the answers to all calls under way are dropped, and no new call waits for them. */
export function dropEarlierCalls(): void {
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

export async function callServer(
  path: string,
  body?: unknown,
  timeout = 10_000,
  isInBackground = false,
): Promise<unknown> {
  const mine = line;
  const content = body === undefined ? undefined : JSON.stringify(body);
  const ask = async () =>
    answerOf(
      await (isInBackground ? mine.behindOthers : mine.inLine)(async () => {
        if (mine !== line) throw new DroppedAnswer('signed out before it was sent');
        return transport(
          content === undefined ? 'GET' : 'POST',
          path,
          content,
          Math.min(timeout, longestWait),
        );
      }),
    );
  try {
    return await inSession(ask);
  } finally {
    // biome-ignore lint/correctness/noUnsafeFinally: whatever came back belongs to a user who has gone
    if (mine !== line) throw new DroppedAnswer('signed out meanwhile');
  }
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
