/*
 * Sends real HTTP calls to a listening server, because what matters here is how bytes and silence
 * travel over a connection. The setup serves one small action, picks a free port and signs in user
 * 1; the tests share that port and cookie.
 */
import { once } from 'node:events';
import { get, type IncomingMessage, request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { integer } from '#app/platform';
import { serverModule } from '#app/platform/calls/serverActions';
import { anyone, serve } from './actions';
import { addressOf, storeFile } from './files';
import { askRoles, callerOf, cookieName } from './sessions';
import { startTestServer } from './testing';

const server = startTestServer();
const Count = serverModule('Test')('Count', 'v1', {}, { Total: integer });
let port = 0;
let cookie = '';
beforeAll(async () => {
  askRoles(async () => []);
  serve(Count, anyone, () => ({ Total: 1 }));
  await server.http.listen({ port: 0, host: '127.0.0.1' });
  port = (server.http.server.address() as AddressInfo).port;
  const keep = (token?: string) => {
    cookie = `${cookieName}=${token}`;
  };
  await (await callerOf(undefined, keep)).signIn(1);
});
afterAll(server.close);

/**
 * Without x-velaro the onRequest hook refuses a POST as forged. The body is left to whoever calls
 * this, which allows a call to stop halfway.
 */
const post = (headers: Record<string, string | number>) =>
  request({
    port,
    method: 'POST',
    path: `/${Count.endpoint}`,
    headers: { 'x-velaro': '1', 'content-type': 'application/json', ...headers },
  });

/** In pieces, so that nothing says beforehand how long it is. */
async function send(length: number, headers: Record<string, string>) {
  const call = post(headers);
  const answered = once(call, 'response');
  call.write('{"version":"v1","inputs":{"Photo":"');
  for (let sent = 0; sent < length; sent += 50_000) call.write('x'.repeat(50_000));
  call.end('"}}');
  const [reply]: IncomingMessage[] = await answered;
  return [reply.statusCode, JSON.parse(Buffer.concat(await reply.toArray()).toString()).error?.code];
}

test('only who is signed in sends long calls; who no longer is hears that, and sends it again', async () => {
  // A stranger's body may hold 100,000 bytes: 50,000 passes, 20,000,000 is read to its end and
  // then answered with 401. With the cookie the limit is 32 MB.
  expect(await send(50_000, {})).toEqual([200, undefined]);
  expect(await send(20_000_000, {})).toEqual([401, 'not-signed-in']);
  expect(await send(20_000_000, { cookie })).toEqual([200, undefined]);
});

test('a call that stops halfway ends, and a video that waits for its viewer does not', async () => {
  // The 60,000 ms of createServer become 300, also for tests that would follow in this file.
  server.http.server.timeout /= 200;
  const about = { Name: 'lang.txt', Kind: 'film', UserId: 1 };
  const film = await storeFile([Buffer.alloc(30_000_000)], about, [{ types: ['text/plain'], maxSize: 1e9 }]);
  const [watching]: IncomingMessage[] = await once(
    get({ port, path: new URL(addressOf(film)).pathname, headers: { cookie } }),
    'response',
  );
  // One byte of the promised 1000 arrives, so the server waits until the timeout cuts the line.
  // Meanwhile nobody reads the film.
  for (let call = 0; call < 5; call++) {
    const stopped = post({ cookie, 'content-length': 1000 });
    stopped.write('{');
    await expect(once(stopped, 'response')).rejects.toThrow('hang up');
  }
  expect(Buffer.concat(await watching.toArray())).toHaveLength(30_000_000);
});
