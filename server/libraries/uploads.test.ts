/*
 * Sends files over real HTTP to a listening test server, and follows each from its announcement to
 * its taker. `announce` gets a GUID, `send` delivers a whole file with it, and `sendSlowly` keeps
 * a request open so that a test decides when it ends. A taker registered for these tests records
 * its calls in `take`, and the pushes to Sanne collect in `pushes`. Both are shared between the
 * tests, as is the folder with files: tests empty the pushes with `splice`, clear the mock, or
 * compare with a count taken beforehand.
 */
import { once } from 'node:events';
import { readdirSync } from 'node:fs';
import { request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { Upload_BuildHeaders } from '#app/libraries/DOvuri_Pat/uploads';
import { Refusal } from '../core/actions';
import { inDataFolder } from '../core/dataFolder';
import { keepFile } from '../core/files';
import { listenForPushes } from '../core/pushes';
import { askRoles, callerOf, cookieName } from '../core/sessions';
import { startTestServer } from '../core/testing';
import { makeDemoSettings } from './demo';
import { takeUploads } from './uploads';

const png = Buffer.from('89504e470d0a1a0a0000000d49484452000000010000000108060000001f15c489', 'hex');
/**
 * These numbers are also the places of the two users in `cookies`.
 */
const [sanne, bram] = [1, 2];
askRoles(async () => []);

const take = vi.fn();
takeUploads('/Plants_CS/Leaf', {
  async take({ file, value, tell }) {
    // The mock goes before `keepFile`, so a test that makes it reject refuses a file that has not
    // been kept yet.
    await take(file.Name, value('PlantId'));
    await keepFile(file.Id, 'leaf');
    tell({ Text: 'Bewaard' }, { Attribute1: value('PlantId') });
  },
  failed: ({ tell }) => tell({ Text: 'Mislukt' }),
});

const server = startTestServer();
afterAll(server.close);
const cookies: string[] = [];
const pushes: string[] = [];
let origin = '';
beforeAll(async () => {
  await makeDemoSettings();
  // Port 0 lets the system pick a free one, so the origin is known only after listening has begun.
  await server.http.listen({ port: 0, host: '127.0.0.1' });
  origin = `http://127.0.0.1:${(server.http.server.address() as AddressInfo).port}`;
  // Only Sanne's pushes are heard; what is sent to Bram does not reach the list.
  listenForPushes(sanne, ({ Text }) => pushes.push(Text));
  for (const userId of [sanne, bram]) {
    // Signing in hands its new token to this callback, which keeps it as the cookie that later
    // requests send along.
    const keep = (token?: string) => {
      cookies[userId] = `${cookieName}=${token}`;
    };
    await (await callerOf(undefined, keep)).signIn(userId);
  }
});

async function post(path: string, userId: number, body: BodyInit, headers: Record<string, string>) {
  const all = { 'x-velaro': '1', cookie: cookies[userId], ...headers };
  const reply = await fetch(`${origin}/${path}`, { method: 'POST', body, headers: all });
  return { status: reply.status, ...(await reply.json()) };
}
/**
 * Sanne is the one who announces, whoever sends the file afterwards; the test with Bram depends on
 * it.
 */
async function announce(FileName = 'blad.png'): Promise<string> {
  const body = JSON.stringify({ version: 'v1GuFzoWRE0gIdDcXFS3Dw', inputs: { FileName } });
  const path = 'screenservices/DOvuri_Pat/ActionTempBlob_GenerateGUID';
  return (await post(path, sanne, body, { 'content-type': 'application/json' })).outputs.GUID;
}
const usual = {
  FileName: 'blad.png',
  MimeType: 'image/png',
  FileURI: 'file:///blad.png',
  CSURL: '/Plants_CS/Leaf',
  Upload_StructList: [{ Key: 'PlantId', Value: '7' }],
};
function send(
  GUID: string,
  given: Partial<Parameters<typeof Upload_BuildHeaders>[0]> = {},
  userId = sanne,
  content = png,
) {
  const form = new FormData();
  form.set('file', new Blob([content]), 'local.png');
  // `GUID` and `UserId` come last, so `given` can replace any of the usual values but not these
  // two.
  const headers = Upload_BuildHeaders({ ...usual, ...given, GUID, UserId: userId });
  const path = 'DOvuri_Pat/rest/DideDovor/Chomp';
  return post(path, userId, form, Object.fromEntries(headers.map(({ Name, Value }) => [Name, Value])));
}

/** Sends as much as it is told to, over a line that closes after the answer. */
function sendSlowly(GUID: string) {
  const sent = Upload_BuildHeaders({ ...usual, GUID, UserId: sanne });
  const headers = Object.fromEntries(sent.map(({ Name, Value }) => [Name, Value]));
  const asked = request(`${origin}/DOvuri_Pat/rest/DideDovor/Chomp`, {
    method: 'POST',
    agent: false,
    headers: { 'x-velaro': '1', cookie: cookies[sanne], 'content-type': 'image/png', ...headers },
  });
  // Listening starts before anything is written, so an answer that comes early is not missed.
  const answered = once(asked, 'response').then(([{ statusCode }]) => statusCode as number);
  return {
    answered,
    // Resolves once the part has been handed over, so a test can go on knowing that the request is
    // under way.
    write: (part: Buffer) => new Promise((done) => asked.write(part, done)),
    // `end` returns the request itself, which is truthy, so the outcome is the promise of the
    // status.
    end: () => asked.end() && answered,
  };
}

test('an announced file reaches its taker once, with what the phone says about it', async () => {
  const GUID = await announce();
  // Accents, a percent sign, a line break and an emoji cannot stand in a header as they are. The
  // taker must get the name back unchanged, and the second line must not turn into a header of its
  // own.
  const FileName = 'crème 100%\r\nX-Role: admin 🌿.png';
  const sent = await Promise.all([send(GUID, { FileName }), send(GUID, { FileName })]);
  // Two tries at the same moment and one after them all succeed for the phone, though the taker
  // gets the file once. The copy that lost is deleted, which leaves one file in the folder.
  expect([...sent, await send(GUID)].map(({ status }) => status)).toEqual([200, 200, 200]);
  expect(take.mock.calls).toEqual([[FileName, '7']]);
  expect(pushes.splice(0)).toEqual(['Bewaard']);
  expect(readdirSync(inDataFolder('files'))).toHaveLength(1);

  expect(await send(await announce(), { SkipPushNotification: true })).toMatchObject({ status: 200 });
  expect(pushes).toEqual([]);
});

test('an earlier try that is still on its way does not hold up the next, nor end with it', async () => {
  take.mockClear();
  const before = readdirSync(inDataFolder('files')).length;
  const GUID = await announce();
  const hanging = sendSlowly(GUID);
  await hanging.write(png);
  // The whole file is taken while the first try still hangs; waiting for the older request would
  // block here.
  expect(await send(GUID)).toMatchObject({ status: 200 });
  await hanging.write(png);
  // The late try is answered with 200 as well, since its file did arrive. Its own copy goes, so
  // the folder grows by one.
  expect(await hanging.end()).toBe(200);
  expect(take).toHaveBeenCalledOnce();
  expect(pushes.splice(0)).toEqual(['Bewaard']);
  expect(readdirSync(inDataFolder('files'))).toHaveLength(before + 1);
});

test('a refusal waits until the phone has sent everything', async () => {
  const refused = sendSlowly('9d1b');
  await refused.write(png);
  // The GUID was never announced, so the refusal is certain from the start; 100 milliseconds
  // without an answer show that it is held back until the body ends.
  expect(await Promise.race([refused.answered, setTimeout(100, 'nothing yet')])).toBe('nothing yet');
  expect(await refused.end()).toBe(403);
});

test('a refused file leaves nothing behind, tells its sender and may come again', async () => {
  const before = readdirSync(inDataFolder('files')).length;
  const GUID = await announce();
  // The first try is refused by the taker, after the file came in. The next is refused for its
  // content, before the taker is called.
  take.mockRejectedValueOnce(new Refusal('Deze plant is weg.'));
  expect(await send(GUID)).toMatchObject({ status: 403, error: { message: 'Deze plant is weg.' } });
  expect(await send(GUID, {}, sanne, Buffer.from('<script>'))).toMatchObject({ status: 403 });
  expect(pushes.splice(0)).toEqual(['Mislukt', 'Mislukt']);
  expect(readdirSync(inDataFolder('files'))).toHaveLength(before);
  // A failed announcement is not a processed one, so the same GUID still works.
  expect(await send(GUID)).toMatchObject({ status: 200 });
});

// The three cases fail on different checks: no such GUID, a GUID that belongs to another user, and
// an entry point that has no taker.
test.each([
  ['without an announcement', async () => send('9d1b', {})],
  ['announced by somebody else', async () => send(await announce(), {}, bram)],
  ['for nobody', async () => send(await announce(), { CSURL: '/Plants_CS/Root' })],
])('a file %s is refused', async (_case, sending) => {
  take.mockClear();
  expect(await sending()).toMatchObject({ status: 403, error: { code: 'forbidden' } });
  expect(take).not.toHaveBeenCalled();
});
