// The server's front door: actions, the runtime's own services and what features add.
import { Readable } from 'node:stream';
import { setImmediate } from 'node:timers/promises';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import cookies from '@fastify/cookie';
import fastifyStatic from '@fastify/static';
import Fastify, { type FastifyRequest, type RouteShorthandOptions } from 'fastify';
import { RoleException, ServerFailure, type ServerFailureCode, WireError } from '#app/platform';
import { passHeader, passInAddress } from '#app/platform/calls/accessHeaders';
import { type Caller, notSignedIn, Refusal, servedAt } from './actions';
import { logFault } from './log';
import { addedRoutes, addRoutes, caller } from './routes';
import { settings } from './settings';
import { inTurn } from './turns';
import './events';
import './files';

export { caller };

const statusOf: Record<ServerFailureCode, number> = {
  malformed: 400,
  'unknown-action': 404,
  'old-version': 409,
  'not-signed-in': 401,
  forged: 403,
  forbidden: 403,
  'too-large': 413,
  'too-many': 429,
  fault: 500,
};

const texts: Partial<Record<ServerFailureCode, string>> = {
  malformed: 'Deze aanvraag is niet te lezen.',
  'too-large': 'Dit is te groot om te versturen.',
  fault: 'Er ging iets mis op de server.',
};

const codeOf = (error: Error & { statusCode?: number }): ServerFailureCode => {
  if (error instanceof ServerFailure || error instanceof Refusal) return error.code;
  if (error.statusCode === 413) return 'too-large';
  return error instanceof WireError || Math.floor((error.statusCode ?? 500) / 100) === 4
    ? 'malformed'
    : 'fault';
};

/** Calls in a minute: of one session, and of all without one at the same address, sign-ins among them. */
const usualLimits = { inSession: 3000, without: 300 };

function callLimit({ inSession, without }: typeof usualLimits) {
  const calls = new Map<string, number>();
  let minuteEnds = 0;
  return ({ sessionId }: Caller, address: string) => {
    if (Date.now() > minuteEnds) {
      calls.clear();
      minuteEnds = Date.now() + 60_000;
    }
    const count = (calls.get(sessionId || address) ?? 0) + 1;
    calls.set(sessionId || address, count);
    if (count > (sessionId ? inSession : without))
      throw new ServerFailure('too-many', 'Dit gaat te snel. Probeer het over een minuut opnieuw.');
  };
}

/** Monitoring adds calls of its own, which must not use up what people may do. */
const isMonitoring = (url: string) => url.startsWith('/screenservices/VO_KT_');

const ownNames = ['localhost', '127.0.0.1', '[::1]', new URL(settings.origin).hostname];

/** An action's name or an address's pattern: what somebody filled in there, such as a file's name, is not for the log. */
function placeOf({ params, routeOptions }: FastifyRequest): string {
  const name = (params as { '*'?: string })['*'] ?? '';
  return servedAt(`screenservices/${name}`) ? name : routeOptions.url!;
}

const mostValues = 20_000;
/** A photo is one long text. Reading millions of small values would keep everybody else waiting. */
function isCrowded(json: string): boolean {
  let values = 0;
  for (const _ of json.matchAll(/[,[{]/g)) if (++values > mostValues) return true;
  return false;
}

const compressed = promisify(gzip);
/** Shorter ones travel in one packet as they are. */
const shortAnswer = 1400;

export function createServer(limits = usualLimits) {
  const app = Fastify({
    // a phone on whose line nothing moves has gone, and what it has sent of a call with it
    connectionTimeout: 60_000,
    forceCloseConnections: true,
    rewriteUrl: ({ url = '', headers }) =>
      url.replace(passInAddress, (_all, pass) => {
        headers[passHeader] = pass;
        return '/';
      }),
  });
  app.register(cookies);
  const parseJson = app.getDefaultJsonParser('error', 'error');
  app.addContentTypeParser<string>('application/json', { parseAs: 'string' }, (request, body, done) =>
    isCrowded(body)
      ? done(new ServerFailure('too-large', texts['too-large']!))
      : parseJson(request, body, done),
  );

  app.addHook('onRequest', async (request, reply) => {
    reply.header('x-content-type-options', 'nosniff');
    // a name of another site can be made to lead here
    if (!ownNames.includes(request.hostname))
      throw new ServerFailure('forged', 'Dit adres hoort niet bij de app.');
    // a page of another site can send a form, but not this header
    const isSafe = ['GET', 'HEAD'].includes(request.method) || request.headers['x-velaro'];
    if (!isSafe && !request.routeOptions.config?.fromAnyPage)
      throw new ServerFailure('forged', 'Deze aanvraag komt niet uit de app.');
  });

  // who looks at a video takes some of it, and goes on a while later: its connection stays, as somebody listens
  app.addHook('onSend', async (_request, reply, answer) => {
    if (answer instanceof Readable) reply.raw.on('timeout', () => {});
  });

  app.setErrorHandler((error: Error, request, reply) => {
    // what went before was meant for the file that should have come
    reply.header('cache-control', 'no-store');
    if (error instanceof RoleException) {
      return reply
        .code(403)
        .send({ error: { code: 'missing-role', name: error.exception, message: error.message } });
    }
    const code = codeOf(error);
    // a phone that left halfway is no fault
    if (code === 'fault' && !request.raw.errored) logFault(placeOf(request), error);
    const isForUser = error instanceof ServerFailure || error instanceof Refusal;
    const message = isForUser ? error.message : texts[code];
    reply.code(statusOf[code]);
    // somebody opened the address in a browser, such as that of a file
    if (request.headers.accept?.includes('text/html'))
      return reply.type('text/plain; charset=utf-8').send(message);
    return reply.send({ error: { code, message } });
  });
  app.setNotFoundHandler(() => {
    throw new ServerFailure('unknown-action', 'Dit adres bestaat niet.');
  });

  app.register(async (services) => {
    const [countCall, countMonitoring] = [callLimit(limits), callLimit(limits)];
    services.addHook('onRequest', async (request, reply) => {
      if (request.method === 'OPTIONS') return; // a phone's own question before a call, without a session
      const count = isMonitoring(request.url) ? countMonitoring : countCall;
      count(await caller(request, reply), request.ip);
    });
    // files are streams, and compressed already as far as they can be
    services.addHook('onSend', async ({ headers }, reply, answer) => {
      const isLong = typeof answer === 'string' && answer.length > shortAnswer;
      if (!isLong || !/\bgzip\b/.test(String(headers['accept-encoding']))) return answer;
      reply.headers({ 'content-encoding': 'gzip', vary: 'accept-encoding' });
      return compressed(answer, { level: 4 }); // in a thread of its own: nobody else waits for it
    });
    services.register(fastifyStatic, { serve: false });
    for (const add of addedRoutes) add(services);
  });
  return app;
}

/** A sign-in needs no more, nor does what the app tells before it. */
const longestOfStranger = 100_000;
/** Reads all, or the phone would not hear the answer, but keeps no more than that. */
async function* beginningOf(body: Readable) {
  let length = 0;
  for await (const part of body) {
    length += part.length;
    if (length <= longestOfStranger) yield part;
  }
  // a phone whose session has ended renews it, and sends this again
  if (length > longestOfStranger) throw notSignedIn();
}

addRoutes((app) => {
  const options: RouteShorthandOptions = {
    // a document of 20 MB travels as text, which is a third longer
    bodyLimit: 32 * 1024 * 1024,
    preParsing: async (request, reply, body) =>
      (await caller(request, reply)).userId ? body : Readable.from(beginningOf(body as Readable)),
  };
  app.post<{ Params: { '*': string } }>('/screenservices/*', options, async (request, reply) => {
    const served = servedAt(`screenservices/${request.params['*']}`);
    if (!served) throw new ServerFailure('unknown-action', 'Deze actie bestaat niet.');
    const { version, inputs } = (request.body ?? {}) as { version?: string; inputs?: unknown };
    if (version !== served.action.version) {
      throw new ServerFailure('old-version', 'Werk de app bij om dit te kunnen doen.');
    }
    const asking = await caller(request, reply);
    // the database answers without a pause: between two calls of one person, others come in
    await inTurn(`calls of ${asking.userId}`, () => setImmediate());
    return { outputs: await served.run(inputs, asking) };
  });

  app.get('/moduleservices/session', async (request, reply) => {
    const { userId, roles } = await caller(request, reply);
    return { outputs: { UserId: userId, Roles: roles } };
  });
});
