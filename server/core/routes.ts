// Addresses beside the actions. Features add theirs when they load; the server takes them all when it is made.
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import type { Caller } from './actions';
import { callerOf, cookieName } from './sessions';
import { settings } from './settings';

declare module 'fastify' {
  interface FastifyContextConfig {
    /** Answers calls that come from elsewhere, such as those of the sign-in library. */
    fromAnyPage?: boolean;
  }
}

type AddRoutes = (app: FastifyInstance) => void;
export const addedRoutes: AddRoutes[] = [];
export const addRoutes = (add: AddRoutes) => void addedRoutes.push(add);

const callers = new WeakMap<FastifyRequest, Promise<Caller>>();

/** Who sent this request; asked once for each. */
export function caller(request: FastifyRequest, reply: FastifyReply): Promise<Caller> {
  const known = callers.get(request);
  if (known) return known;
  // the pages of an installed app are of another site than this server
  const isPhone = settings.phoneOrigins.includes(request.headers.origin ?? '');
  const secure = isPhone || settings.origin.startsWith('https:');
  // a web view that refuses the cookies of other sites still keeps a partitioned one
  const sameSite = isPhone ? 'none' : 'lax';
  const options = { path: '/', httpOnly: true, sameSite, secure, partitioned: isPhone } as const;
  const found = callerOf(request.cookies[cookieName], (token) => {
    if (token) reply.setCookie(cookieName, token, { ...options, maxAge: 400 * 86400 });
    // the pictures and documents that the browser kept go too
    else reply.clearCookie(cookieName, options).header('clear-site-data', '"cache"');
  });
  callers.set(request, found);
  return found;
}
