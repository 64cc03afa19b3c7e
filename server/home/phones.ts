// Installed apps: their pages are of another origin, and the browser inside them asks whether they may call.
import { passHeader, sessionHeader } from '#app/platform/calls/accessHeaders';
import { addRoutes, emptyCache } from '../core/routes';
import { settings } from '../core/settings';

addRoutes((app) => {
  app.addHook('onRequest', async ({ headers: { origin = '' } }, reply) => {
    if (!settings.phoneOrigins.includes(origin)) return;
    // on the connection itself, which the event stream takes over
    reply.raw.setHeader('access-control-allow-origin', origin);
    reply.raw.setHeader('access-control-expose-headers', `${sessionHeader}, ${passHeader}, date`);
  });
  // a picture that the page showed was kept without the above, and could then not be fetched to save it
  app.addHook('onSend', async (_request, reply) => {
    reply.header('vary', [reply.getHeader('vary'), 'origin'].filter(Boolean).join(', '));
  });
  // browsers heed it only in a request that may carry cookies, and a phone's calls may not
  app.get('/moduleservices/forget', (_request, reply) => reply.headers(emptyCache).send());
  app.options('/*', { config: { fromAnyPage: true } }, (request, reply) =>
    reply
      .headers({
        'access-control-allow-methods': 'GET, POST, PUT',
        'access-control-allow-headers': request.headers['access-control-request-headers'] ?? '',
        'access-control-max-age': '3600',
      })
      .code(204)
      .send(),
  );
});
