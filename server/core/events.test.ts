/*
 * Opens real event streams over HTTP and checks which pushes reach a phone, from which position,
 * and when a stream ends. The setup signs in user 1 and keeps the session's token, which `listen`
 * sends as a cookie; `sendPush` then plays the part of a feature. The tests share that session and
 * the pushes sent so far, so their order counts: the last one signs the session out.
 */
import { ServerResponse } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { sendPush } from './pushes';
import { askRoles, callerOf, cookieName } from './sessions';
import { startTestServer } from './testing';

askRoles(async () => []);
const server = startTestServer();
afterAll(server.close);
let events = '';
let token = '';
beforeAll(async () => {
  await server.http.listen({ port: 0, host: '127.0.0.1' });
  events = `http://127.0.0.1:${(server.http.server.address() as AddressInfo).port}/moduleservices/events`;
  await (
    await callerOf(undefined, (fresh) => {
      token = fresh ?? '';
    })
  ).signIn(1);
});

/** A phone on the stream; `texts` grows as pushes come. */
async function listen(lastId?: string, query = '') {
  const leave = new AbortController();
  const headers = { cookie: `${cookieName}=${token}`, ...(lastId && { 'last-event-id': lastId }) };
  const reply = await fetch(events + query, { headers, signal: leave.signal });
  const phone = { texts: [] as string[], lastId: '', ended: false, leave: () => leave.abort() };
  // Reads on in the background while the test goes on. Leaving aborts the read, which throws past
  // `ended`, so `ended` becomes true only when the server closes the stream.
  (async () => {
    for await (const part of reply.body!.pipeThrough(new TextDecoderStream()))
      for (const line of part.split('\n')) {
        if (line.startsWith('id: ')) phone.lastId = line.slice(4);
        // The ready and beat events carry an empty object, so the quote after the brace picks out
        // the pushes.
        if (line.startsWith('data: {"')) phone.texts.push(JSON.parse(line.slice(6)).Text);
      }
    phone.ended = true;
  })().catch(() => {});
  // The ready event brings the first id. Waiting for it makes sure that a push sent after `listen`
  // returns finds the phone listening.
  await vi.waitFor(() => expect(phone.lastId).not.toBe(''));
  return phone;
}

test('a phone gets its own pushes, and after a moment away those that it missed', async () => {
  const before = await listen();
  before.leave();
  sendPush([1, 2], { Text: 'gemist' });
  sendPush([2], { Text: 'voor een ander' });
  const phone = await listen(before.lastId);
  sendPush([1], { Text: 'nu' });
  await vi.waitFor(() => expect(phone.texts).toContain('nu'));
  // What was missed comes before what is new, so once "nu" is there the list is complete, and the
  // push for user 2 would have shown.
  expect(phone.texts).toEqual(['gemist', 'nu']);
  phone.leave();
});

test('a page that has just begun gets what was sent since, and nothing from before', async () => {
  // Moves only the date; timers run on. The pushes of the test before are now a minute old, far
  // outside the 2000 ms that the page asks for.
  vi.setSystemTime(Date.now() + 60_000);
  sendPush([1], { Text: 'tijdens de start' });
  const phone = await listen(undefined, '?ago=2000');
  vi.useRealTimers();
  await vi.waitFor(() => expect(phone.texts).toEqual(['tijdens de start']));
  phone.leave();
});

test('a stream that is signed out while it waits behind another gets nothing more', async () => {
  let second = '';
  await (await callerOf(undefined, (fresh) => (second = fresh ?? ''))).signIn(2);
  const written = vi.spyOn(ServerResponse.prototype, 'write');
  const { port, pathname } = new URL(events);
  const ask = (cookie: string) =>
    `GET ${pathname} HTTP/1.1\r\nHost: localhost\r\nCookie: ${cookieName}=${cookie}\r\n\r\n`;
  const connection = connect(Number(port), '127.0.0.1');
  // Both requests go out on one connection. Answers must leave in the order of the requests, and
  // the first stream does not end, so the second one's output stays waiting behind it.
  connection.write(ask(token) + ask(second));
  // One write for each ready event: both streams are now listening.
  await vi.waitFor(() => expect(written).toHaveBeenCalledTimes(2));
  await (await callerOf(second, () => {})).signOut();
  sendPush([2], { Text: 'te laat' }); // a write after the end would end the process
  expect(written).toHaveBeenCalledTimes(2);
  written.mockRestore();
  connection.destroy();
});

test('the stream ends with the session and needs one', async () => {
  const phone = await listen();
  await (await callerOf(token, () => {})).signOut();
  await vi.waitFor(() => expect(phone.ended).toBe(true));
  // The cookie is still sent, but its session is gone.
  expect((await fetch(events, { headers: { cookie: `${cookieName}=${token}` } })).status).toBe(401);
});
