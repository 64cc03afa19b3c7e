// Installed apps: their pages are of another origin, and the browser inside them asks whether they may call.
import { addRoutes } from '../core/routes';
import { settings } from '../core/settings';

addRoutes((app) => {
  app.addHook('onRequest', async ({ headers: { origin = '' } }, reply) => {
    if (!settings.phoneOrigins.includes(origin)) return;
    reply.headers({
      'access-control-allow-origin': origin,
      'access-control-allow-credentials': 'true',
      vary: 'origin',
    });
  });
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
