// Addresses beside the actions. Features add theirs when they load; the server takes them all when it is made.
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { passHeader, sessionHeader } from '#app/platform/calls/accessHeaders';
import type { Caller } from './actions';
import { callerOf, cookieName, passFor, sessionOfPass } from './sessions';
import { settings } from './settings';

declare module 'fastify' {
  interface FastifyContextConfig {
    /** Answers calls that come from elsewhere, such as those of the sign-in library. */
    fromAnyPage?: boolean;
    /** Only reads, and may be asked with a pass in its address. */
    takesPass?: boolean;
  }
}

type AddRoutes = (app: FastifyInstance) => void;
export const addedRoutes: AddRoutes[] = [];
export const addRoutes = (add: AddRoutes) => void addedRoutes.push(add);

/** The pictures and documents that the browser kept go with the session. */
export const emptyCache = { 'clear-site-data': '"cache"' };

const callers = new WeakMap<FastifyRequest, Promise<Caller>>();

/** Who sent this request; asked once for each. */
export function caller(request: FastifyRequest, reply: FastifyReply): Promise<Caller> {
  const known = callers.get(request);
  if (known) return known;
  const found = find(request, reply);
  callers.set(request, found);
  return found;
}

async function find({ headers, cookies, routeOptions }: FastifyRequest, reply: FastifyReply) {
  const pass = headers[passHeader];
  if (pass && routeOptions.config.takesPass)
    return callerOf(undefined, () => {}, sessionOfPass(String(pass)));

  // phones drop the cookies of a server that is not the page's own
  if (settings.phoneOrigins.includes(headers.origin ?? '')) {
    const secret = headers[sessionHeader] as string | undefined;
    const asking = await callerOf(secret, (token = '') => reply.header(sessionHeader, token));
    if (asking.sessionId) reply.header(passHeader, passFor(asking.sessionId));
    return asking;
  }
  const secure = settings.origin.startsWith('https:');
  const options = { path: '/', httpOnly: true, sameSite: 'lax', secure } as const;
  return callerOf(cookies[cookieName], (token) => {
    if (token) reply.setCookie(cookieName, token, { ...options, maxAge: 400 * 86400 });
    else reply.clearCookie(cookieName, options).headers(emptyCache);
  });
}
