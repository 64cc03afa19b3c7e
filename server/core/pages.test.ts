/*
 * Lays a tiny build in a temporary folder, has the real server serve it, and checks the replies to
 * injected requests, without opening a port. The folder and the server are shared by all tests.
 * Setup writes the files, registers the page route and compresses the build once; the tests then
 * look at addresses, caching and compression, and framing.
 */
import { mkdtempSync, readdirSync, writeFileSync } from 'node:fs';
import { mkdir, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { compressBuild, servePages } from './pages';
import { startTestServer } from './testing';

const build = mkdtempSync(join(tmpdir(), 'velaro-build-'));
const server = startTestServer();
const script = 'console.log("hallo");\n'.repeat(50);
beforeAll(async () => {
  await mkdir(join(build, 'assets'));
  writeFileSync(join(build, 'index.html'), 'the app');
  writeFileSync(join(build, 'signin-return.html'), 'back from the directory');
  writeFileSync(join(build, 'assets/app-1a2b.js'), script);
  // Must come before the first `inject`: that readies the server, and Fastify refuses new routes
  // from then on.
  servePages(server.http, build);
  await compressBuild(build);
});
afterAll(async () => {
  await server.close();
  await rm(build, { recursive: true });
});

const get = (url: string, headers = {}) => server.http.inject({ url, headers });

// An address without an extension gets the app's page, its query cut off first; one with an
// extension must exist as a file.
test.each([
  ['/', 200, 'the app'],
  ['/Velaro/PostDetail?PostId=3', 200, 'the app'],
  ['/signin-return.html', 200, 'back'],
  ['/assets/app-old.js', 404, 'unknown-action'],
  ['/moduleservices/nothing', 404, 'unknown-action'],
  ['/Plants/rest/Upload', 404, 'unknown-action'],
  ['/../server.ts', 404, 'unknown-action'],
  ['/assets/..%2f..%2fpackage.json', 404, 'unknown-action'],
  ['/.sources', 404, 'unknown-action'],
])('%s answers %i', async (url, status, content) => {
  const reply = await get(url);
  expect(reply.statusCode).toBe(status);
  expect(reply.payload).toContain(content);
  // The route marks an asset as immutable before it knows that the file exists, so a missing one
  // must not keep that header.
  if (status !== 200) expect(reply.headers['cache-control']).toBe('no-store');
});

test('assets are compressed once and kept for ever, pages are asked for again', async () => {
  const files = readdirSync(build, { recursive: true }).length;
  const asset = await get('/assets/app-1a2b.js', { 'accept-encoding': 'gzip, br' });
  expect(brotliDecompressSync(asset.rawPayload).toString()).toBe(script);
  expect(asset.headers).toMatchObject({
    'content-type': 'application/javascript; charset=utf-8',
    'content-encoding': 'br',
  });
  expect(asset.headers['cache-control']).toContain('immutable');
  expect((await get('/assets/app-1a2b.js')).payload).toBe(script);
  expect((await get('/')).headers['cache-control']).toBe('no-cache');
  await compressBuild(build);
  // Ten entries both times: one folder, three files and two compressed copies of each. A leftover
  // temporary file would raise the count.
  expect(readdirSync(build, { recursive: true })).toHaveLength(files);
});

test('only the return page may stand in a frame', async () => {
  const frames = async (url: string) =>
    /frame-ancestors [^;]*/.exec(String((await get(url)).headers['content-security-policy']))?.[0];
  expect(await frames('/Velaro/FeedList')).toBe("frame-ancestors 'none'");
  expect(await frames('/signin-return.html')).toBe("frame-ancestors 'self'");
});
