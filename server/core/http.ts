// The server's front door: actions, the runtime's own services and the app's files.
import cookies from '@fastify/cookie';
import Fastify, { type FastifyReply, type FastifyRequest } from 'fastify';
import { RoleException, ServerFailure, type ServerFailureCode, WireError } from '#app/platform';
import { servedAt } from './actions';
import { callerOf, cookieName } from './sessions';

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

export const caller = (request: FastifyRequest, reply: FastifyReply) =>
  callerOf(request.cookies[cookieName], (token) => {
    const options = {
      path: '/',
      httpOnly: true,
      sameSite: 'lax',
      secure: request.protocol === 'https',
    } as const;
    if (token) reply.setCookie(cookieName, token, { ...options, maxAge: 90 * 86400 });
    else reply.clearCookie(cookieName, options);
  });

export function createServer() {
  const app = Fastify({ bodyLimit: 8 * 1024 * 1024, forceCloseConnections: true });
  app.register(cookies);

  // a page of another site can send a form, but not this header
  app.addHook('onRequest', async (request) => {
    if (request.method !== 'GET' && !request.headers['x-velaro']) {
      throw new ServerFailure('forged', 'Deze aanvraag komt niet uit de app.');
    }
  });

  app.setErrorHandler((error: Error & { statusCode?: number }, _request, reply) => {
    if (error instanceof RoleException) {
      return reply
        .code(403)
        .send({ error: { code: 'missing-role', name: error.exception, message: error.message } });
    }
    const code: ServerFailureCode =
      error instanceof ServerFailure
        ? error.code
        : error instanceof WireError || error.statusCode === 400
          ? 'malformed'
          : error.statusCode === 413
            ? 'too-large'
            : 'fault';
    if (code === 'fault') console.error(error);
    const message = error instanceof ServerFailure ? error.message : 'Er ging iets mis op de server.';
    return reply.code(statusOf[code]).send({ error: { code, message } });
  });

  app.post('/screenservices/*', async (request, reply) => {
    const endpoint = request.url.slice(1).replace(/\?.*/, '');
    const served = servedAt(decodeURIComponent(endpoint));
    if (!served) throw new ServerFailure('unknown-action', 'Deze actie bestaat niet.');
    const { version, inputs } = (request.body ?? {}) as { version?: string; inputs?: unknown };
    if (version !== served.action.version) {
      throw new ServerFailure('old-version', 'Werk de app bij om dit te kunnen doen.');
    }
    return { outputs: await served.run(inputs, await caller(request, reply)) };
  });

  app.get('/moduleservices/session', async (request, reply) => {
    const { userId, roles } = await caller(request, reply);
    return { outputs: { UserId: userId, Roles: roles } };
  });

  return app;
}
