import type { AddressInfo } from 'node:net';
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
async function listen(lastId?: string) {
  const leave = new AbortController();
  const headers = { cookie: `${cookieName}=${token}`, ...(lastId && { 'last-event-id': lastId }) };
  const reply = await fetch(events, { headers, signal: leave.signal });
  const phone = { texts: [] as string[], lastId: '', ended: false, leave: () => leave.abort() };
  (async () => {
    for await (const part of reply.body!.pipeThrough(new TextDecoderStream()))
      for (const line of part.split('\n')) {
        if (line.startsWith('id: ')) phone.lastId = line.slice(4);
        if (line.startsWith('data: {"')) phone.texts.push(JSON.parse(line.slice(6)).Text);
      }
    phone.ended = true;
  })().catch(() => {});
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
  expect(phone.texts).toEqual(['gemist', 'nu']);
  phone.leave();
});

test('the stream ends with the session and needs one', async () => {
  const phone = await listen();
  await (await callerOf(token, () => {})).signOut();
  await vi.waitFor(() => expect(phone.ended).toBe(true));
  expect((await fetch(events, { headers: { cookie: `${cookieName}=${token}` } })).status).toBe(401);
});
