// One call to the application server. Everything goes through XMLHttpRequest, which monitoring can time.
import { CommunicationFailure, RoleException, ServerFailure, SystemFailure } from '../failures';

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

/** Where the application server stands; the page's own origin unless the build names another. */
export const serverOrigin = (): string =>
  import.meta.env?.VITE_SERVER_ORIGIN || (typeof location === 'undefined' ? '' : location.origin);

const overXmlHttpRequest: Transport = (method, path, body, timeout) =>
  new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open(method, `${serverOrigin()}/${path}`);
    request.timeout = timeout;
    request.withCredentials = true;
    request.setRequestHeader('x-velaro', '1');
    if (body !== undefined) request.setRequestHeader('content-type', 'application/json');
    request.onload = () => resolve({ status: request.status, text: request.responseText });
    request.onerror = () => reject(new CommunicationFailure('no connection'));
    request.ontimeout = () => reject(new CommunicationFailure('time-out'));
    request.send(body);
  });

let transport = overXmlHttpRequest;
/** Tests speak to a server in their own process. */
export const useTransport = (other: Transport) => {
  transport = other;
};

/** An answer to a call that was made before the last logout: nobody may act on it any more. */
export class DroppedAnswer extends SystemFailure {
  override name = 'DroppedAnswer';
}

let era = 0;
/** After this the answers to all calls under way are dropped. */
export const dropEarlierCalls = () => {
  era++;
};

/** What goes beyond this would wait in the browser, where its time-out already runs. */
const mostAtOnce = 5;
let underWay = 0;
const waiting: (() => void)[] = [];

/** The newest goes first: it is what the user has just asked for. */
async function inLine<T>(send: () => Promise<T>): Promise<T> {
  if (underWay < mostAtOnce) underWay++;
  else await new Promise<void>((go) => waiting.push(go));
  try {
    return await send();
  } finally {
    const next = waiting.pop();
    if (next) next();
    else underWay--;
  }
}

type Renewal = () => Promise<boolean>;
let renewSession: Renewal = async () => false;
/** What to do when the server no longer knows the session; it answers whether it does again. */
export const whenSessionEnds = (renew: Renewal) => {
  renewSession = renew;
};

export async function callServer(path: string, body?: unknown, timeout = 10_000): Promise<unknown> {
  const started = era;
  const content = body === undefined ? undefined : JSON.stringify(body);
  const ask = async () =>
    answerOf(
      await inLine(async () => {
        if (started !== era) throw new DroppedAnswer('signed out before it was sent');
        return transport(content === undefined ? 'GET' : 'POST', path, content, timeout);
      }),
    );
  try {
    return await ask().catch(async (error) => {
      // the server has done nothing yet: the call is made again, and whoever made it hears nothing of this
      const hasEnded = error instanceof ServerFailure && error.code === 'not-signed-in';
      if (hasEnded && (await renewSession())) return ask();
      throw error;
    });
  } finally {
    // biome-ignore lint/correctness/noUnsafeFinally: whatever came back belongs to a user who has gone
    if (started !== era) throw new DroppedAnswer('signed out meanwhile');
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
