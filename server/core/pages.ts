// The built app: its page at every screen's address, its files compressed, and what pages may load.
import { createReadStream, createWriteStream, existsSync } from 'node:fs';
import { readdir, rename } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { constants, createBrotliCompress, createGzip } from 'node:zlib';
import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { framedSites } from '#app/platform/screens/framedSites';

const policy: Record<string, string[]> = {
  'default-src': ["'none'"],
  // the SQL engine is WebAssembly
  'script-src': ["'self'", "'wasm-unsafe-eval'"],
  'worker-src': ["'self'", 'blob:'],
  'style-src': ["'self'"],
  'font-src': ["'self'", 'data:'],
  'img-src': ["'self'", 'data:', 'blob:'],
  'media-src': ["'self'", 'blob:'],
  'connect-src': ["'self'", 'data:', 'blob:'],
  'frame-src': ["'self'", ...framedSites],
  'manifest-src': ["'self'"],
  'base-uri': ["'none'"],
  'form-action': ["'none'"],
  'frame-ancestors': ["'none'"],
};

/** Lets the app's pages reach another origin, such as the sign-in directory's. */
export function allowInPages(
  origin: string,
  ...uses: ('connect-src' | 'frame-src' | 'img-src' | 'media-src')[]
) {
  for (const use of uses) if (!policy[use].includes(origin)) policy[use].push(origin);
}

const pageHeaders = () => ({
  'content-security-policy': Object.entries(policy)
    .map(([use, sources]) => `${use} ${sources.join(' ')}`)
    .join('; '),
  // the sign-in window reports back to the page that opened it
  'cross-origin-opener-policy': 'same-origin-allow-popups',
  // the video site plays only for pages that say where they are from
  'referrer-policy': 'strict-origin-when-cross-origin',
});
/** The sign-in comes back here, in a window of its own or in a hidden frame of the app. */
const returnHeaders = {
  'content-security-policy': "default-src 'none'; script-src 'self'; frame-ancestors 'self'",
  'referrer-policy': 'no-referrer',
};

const isService = (path: string) =>
  /^\/(screenservices|moduleservices|files|media)(\/|$)|\/rest\//.test(path) || /\/\./.test(path);

export function servePages(app: FastifyInstance, folder: string) {
  app.register(fastifyStatic, { root: folder, serve: false, preCompressed: true, cacheControl: false });
  app.get('/*', (request, reply) => {
    const path = request.url.replace(/[?#].*/, '');
    if (isService(path)) return reply.callNotFound();
    if (path.startsWith('/assets/')) {
      // their names change with their content
      reply.header('cache-control', 'public, max-age=31536000, immutable');
      reply.headers(pageHeaders());
      return reply.sendFile(path);
    }
    reply.header('cache-control', 'no-cache');
    reply.headers(path === '/signin-return.html' ? returnHeaders : pageHeaders());
    return reply.sendFile(extname(path) ? path : 'index.html');
  });
}

const compressors = {
  '.br': () => createBrotliCompress({ params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  '.gz': () => createGzip({ level: 9 }),
};

/** Lays compressed copies beside the files of a build, once; they are served from then on. */
export async function compressBuild(folder: string) {
  const files = await readdir(folder, { recursive: true, withFileTypes: true });
  for (const file of files.filter(({ name }) => /\.(js|css|html|svg|wasm|json|webmanifest)$/.test(name))) {
    const path = join(file.parentPath, file.name);
    for (const [ending, compress] of Object.entries(compressors)) {
      if (existsSync(path + ending)) continue;
      const fresh = `${path}${ending}.${process.pid}`; // several servers may share a build
      await pipeline(createReadStream(path), compress(), createWriteStream(fresh));
      await rename(fresh, path + ending);
    }
  }
}
