/*
 * Tests which phones get a user's pushes, from registering a device to the request that leaves for
 * the push service. A key file is made first, so that the real push service code loads and signs;
 * only `fetch` is replaced, by a stub that hands out access and collects messages in `sent`.
 * Bindings, roles and the cached access token carry over from one test to the next, so their order
 * matters.
 */
import { rmSync } from 'node:fs';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { pushChannel } from '#app/platform/calls/pushMessage';
import { sendPush } from '../core/pushes';
import { askRoles, endSessionsOf } from '../core/sessions';
import { startTestServer } from '../core/testing';
import { isUserOnline } from '../users/presence';
import './devices';

// the account's key file must be there before the modules load
const keyFile = await vi.hoisted(async () => {
  // Imported in here because this block runs before the static imports of the file.
  const { generateKeyPairSync } = await import('node:crypto');
  const { writeFileSync } = await import('node:fs');
  const { tmpdir } = await import('node:os');
  const file = `${tmpdir()}/velaro-push-${process.pid}.json`;
  // It has to be a real RSA key: the request for access is signed with RS256 before it reaches the
  // stubbed `fetch`.
  const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const private_key = privateKey.export({ type: 'pkcs8', format: 'pem' });
  const account = { project_id: 'vora', client_email: 'server@vora.test', token_uri: 'https://token.test/' };
  writeFileSync(file, JSON.stringify({ ...account, private_key }));
  // `pushService` looks at this once, when its module loads; set any later, no push would go to a
  // phone.
  process.env.PUSH_CREDENTIALS = file;
  return file;
});

const server = startTestServer();
/** What reached the push service, and the phones that it no longer knows. */
const sent: { token: string; notification?: object; data: object }[] = [];
const gone = new Set<string>();
let accessAsked = 0;

beforeAll(() => {
  askRoles(async () => []);
  vi.stubGlobal('fetch', async (address: string, { headers, body }: RequestInit) => {
    if (address === 'https://token.test/') {
      accessAsked++;
      return Response.json({ access_token: 'access' });
    }
    expect(headers).toMatchObject({ authorization: 'Bearer access' });
    const { message } = JSON.parse(String(body));
    // Noted before the answer is chosen, so a push to a phone in `gone` counts as sent too.
    sent.push(message);
    const error = { details: [{ errorCode: 'UNREGISTERED' }] };
    return gone.has(message.token) ? Response.json({ error }, { status: 404 }) : Response.json({});
  });
});
beforeEach(() => {
  sent.length = 0;
});
afterAll(async () => {
  vi.unstubAllGlobals();
  rmSync(keyFile);
  await server.close();
});

/**
 * `older` keeps a key of its own because both modules export `RegisterDevice` and
 * `UnregisterDevice`; spread out, one would overwrite the other.
 */
const phone = async (userId: number) =>
  (
    await server.person(userId, async () => ({
      ...(await import('#app/home/Velaro/serverActions')),
      older: await import('#app/sync/FirebaseMobile/serverActions'),
      ...(await import('#app/sync/UserOnline_MCW/logOnline')),
    }))
  ).app;

const velaro = { ApplicationId: 'Velaro' };
const device = (HardwareId: string, Token: string) => ({
  ...velaro,
  UserId: 99, // whoever the phone names, the session decides
  HardwareId,
  Token,
  IsAndroid: true,
});
/** A push to this user goes to these phones and no others. */
async function expectReached(userId: number, ...tokens: string[]) {
  sent.length = 0;
  sendPush([userId], { Text: 'Hoi' });
  // `sendPush` does not wait for delivery. Without this pause an expected empty list would match
  // at once, before an unwanted push could arrive. The tokens are compared sorted, so callers must
  // pass them in that order.
  await new Promise((resolve) => setTimeout(resolve, 20));
  await vi.waitFor(() => expect(sent.map(({ token }) => token).sort()).toEqual(tokens));
}

test('a push goes to every phone of its user, whichever way it was registered', async () => {
  const [sanne, daan] = [await phone(1), await phone(2)];
  await sanne.RegisterDevice(device('a', 'token a'));
  await sanne.RegisterDevice(device('browser', 'event-stream'));
  const older = { ...velaro, DeviceHardwareId: 'b', RegistrationId: 'token b', DevicePlatform: 0 };
  expect((await sanne.older.RegisterDevice(older)).Response.Success).toBe(true);
  await expectReached(1, 'token a', 'token b');
  expect(accessAsked).toBe(1);

  // the phone changes hands, or gets another token
  await daan.RegisterDevice(device('b', 'token b'));
  await sanne.RegisterDevice(device('a', 'new token a'));
  await expectReached(1, 'new token a');
  await sanne.UnregisterDevice({ ...velaro, HardwareId: 'b' }); // late, from before it changed hands
  await expectReached(2, 'token b');

  // Both ways work on the same table, so the second call finds the binding already gone and must
  // not fail.
  await sanne.older.UnregisterDevice({ ...velaro, DeviceHardwareId: 'a' });
  await sanne.UnregisterDevice({ ...velaro, HardwareId: 'a' });
  await expectReached(1);
  await endSessionsOf(2);
  await expectReached(2);
});

test('who has left the company gets no more messages on the lock screen', async () => {
  await (await phone(3)).RegisterDevice(device('c', 'token c'));
  await expectReached(3, 'token c');
  // `undefined` stands for somebody who has left, while an empty list still counts as present. The
  // session is found closed when the next push checks it, and the binding is deleted then.
  askRoles(async (userId) => (userId === 3 ? undefined : []));
  await expectReached(3);
});

test('the phone shows a push with a text, and is only woken by a silent one', async () => {
  const sanne = await phone(1);
  await sanne.RegisterDevice(device('a', 'token a'));
  sendPush([1], { Title: 'Daan', Text: 'Hoi', Deeplink: '/Velaro/ConversationList' }, { ModuleTypeId: 1 });
  // Waiting for the first push before sending the second makes the places in `sent` certain.
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  sendPush([1], { IsSilent: true }, { ModuleTypeId: 6 });
  await vi.waitFor(() => expect(sent).toHaveLength(2));
  expect(sent[0]).toMatchObject({
    notification: { title: 'Daan', body: 'Hoi' },
    android: { notification: { channel_id: pushChannel } },
    data: { click_action: '/Velaro/ConversationList', ModuleTypeId: '1' },
  });
  expect(sent[1]).toMatchObject({ data: { ModuleTypeId: '6' }, apns: { headers: { 'apns-priority': '5' } } });
  expect(sent[1].notification).toBeUndefined();

  gone.add('token a');
  // This push still goes out and is answered with `UNREGISTERED`, upon which the binding is
  // deleted; the next one finds no phone.
  await expectReached(1, 'token a');
  await expectReached(1);
});

test('a user is online for 90 seconds after a report', async () => {
  const sanne = await phone(1);
  expect(await isUserOnline(1)).toBe(false);
  await sanne.LogOnline();
  await sanne.LogOnline();
  expect(await isUserOnline(1)).toBe(true);
  // Read after the report, so it may be slightly later than the stored moment; the second of
  // margin on either side of 90 takes up that difference. The spy changes `Date.now` only, not
  // `new Date()`.
  const reported = Date.now();
  const clock = vi.spyOn(Date, 'now');
  clock.mockReturnValue(reported + 89_000);
  expect(await isUserOnline(1)).toBe(true);
  clock.mockReturnValue(reported + 91_000);
  expect(await isUserOnline(1)).toBe(false);
  clock.mockRestore();
});
