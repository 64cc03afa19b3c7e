// What stands around an installed app: the container's server of its files, on another site than the application
// server, and the push service.
import { generateKeyPairSync } from 'node:crypto';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { extname, join, resolve } from 'node:path';
import fastifyStatic from '@fastify/static';
import Fastify from 'fastify';
import { ensureWebBuild, environmentOf, webFolderOf } from '../../phone/web.mjs';

export const environment = environmentOf('development');

export interface ServiceMessage {
  token: string;
  data: Record<string, string>;
  notification?: { title: string; body: string };
}

/**
 * One promise for the whole process, so that roads which start their surroundings again share a
 * single build.
 */
let built: ReturnType<typeof ensureWebBuild> | undefined;

export async function startOutside() {
  built ??= ensureWebBuild('development');
  const { ok, output } = await built;
  if (!ok) throw new Error(output);
  const web = resolve(webFolderOf('development'));
  const folder = await mkdtemp(join(tmpdir(), 'velaro-phone-'));
  // Object.assign returns this same object, so a serverAddress or phone that a caller fills in
  // later is what the routes below read.
  const known = { serverAddress: '', phones: new Map<string, (message: ServiceMessage) => unknown>() };

  const app = Fastify({ forceCloseConnections: true });
  // With serve off the plug-in adds no routes of its own, only reply.sendFile for those below.
  app.register(fastifyStatic, { root: web, serve: false });
  // The rest of the address is an absolute path without its first slash, hence the root "/".
  app.get<{ Params: { '*': string } }>('/_capacitor_file_/*', ({ params }, reply) =>
    reply.sendFile(params['*'], '/'),
  );
  app.get<{ Params: { '*': string } }>('/*', async ({ params: { '*': path } }, reply) => {
    // A path without an extension is a screen of the app, such as /Velaro/PostDetail, and gets
    // index.html.
    if (extname(path) !== '.js') return reply.sendFile(extname(path) ? path : 'index.html');
    const script = await readFile(join(web, path), 'utf8');
    // The build has a fixed server address in it, while the real one is known only when a road
    // runs, so it is replaced on the way out.
    return reply.type('text/javascript').send(script.replaceAll(environment.server, known.serverAddress));
  });
  // Fastify refuses form bodies with a 415 unless a parser is registered; the token route needs
  // nothing from the body.
  app.addContentTypeParser('application/x-www-form-urlencoded', (_request, _body, done) => done(null));
  app.post('/token', () => ({ access_token: 'access' }));
  app.post<{ Body: { message: ServiceMessage } }>('/v1/*', ({ body: { message } }, reply) => {
    // The push goes to the phone that registered its token; an unknown token gets a 404.
    const phone = known.phones.get(message.token);
    if (!phone) return reply.code(404).send({ error: 'UNREGISTERED' });
    phone(message);
    return {};
  });
  // Port 0 takes any free port, so the origin, and the credentials that name it, can only be made
  // after this.
  const origin = await app.listen({ port: 0, host: '127.0.0.1' });

  const credentials = join(folder, 'push.json');
  const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const private_key = privateKey.export({ type: 'pkcs8', format: 'pem' });
  const account = { project_id: 'velaro', client_email: 'server', private_key, token_uri: `${origin}/token` };
  await writeFile(credentials, JSON.stringify(account));

  return Object.assign(known, {
    origin,
    folder,
    settings: { PHONE_ORIGINS: origin, PUSH_SERVICE_URL: origin, PUSH_CREDENTIALS: credentials },
    async stop() {
      await app.close();
      await rm(folder, { recursive: true, force: true });
    },
  });
}
export type Outside = Awaited<ReturnType<typeof startOutside>>;
