/*
 * Sends files to a running test server and reads them back, checking who may read them, which
 * contents are accepted and what stays on disk. The setup signs in users 1 and 2, keeps their
 * cookies by user id and puts user 2 in store 4, the one store whose callers may read a poster.
 * Uploads start out parked, readable by their owner, until `keepFile` hands them to the rule of
 * their kind. Tests on refused or broken uploads compare the number of files on disk before and
 * after.
 */
import { randomBytes } from 'node:crypto';
import { readdirSync, renameSync } from 'node:fs';
import { request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Caller } from './actions';
import { signedIn } from './actions';
import { inDataFolder } from './dataFolder';
import {
  addressOf,
  deleteBrokenFiles,
  deleteFile,
  findFile,
  keepFile,
  mayRead,
  pathOf,
  readFile,
  signedAddress,
  storeFile,
} from './files';
import { showFaultsWith } from './log';
import { askRoles, callerOf, cookieName } from './sessions';
import { startTestServer } from './testing';
import { doHourlyWork } from './upkeep';
import { serveUpload } from './uploads';

const png = Buffer.from('89504e470d0a1a0a0000000d49484452000000010000000108060000001f15c489', 'hex');
/**
 * Each type has its own limit: a picture of 2041 bytes is refused, though a PDF of that size would
 * pass.
 */
const accepted = [
  { types: ['image/png'], maxSize: 1000 },
  { types: ['application/pdf'], maxSize: 200_000 },
];
askRoles(async () => []);
mayRead('poster', (_file, { storeId }) => storeId === 4);
serveUpload('/Test/rest/Upload', signedIn, async ({ caller, header, receive }) => {
  const file = await receive(
    { Name: header('FileName'), Kind: 'poster', UserId: caller.userId, IsParked: true },
    accepted,
  );
  return { Id: file.Id, MimeType: file.MimeType, Size: file.Size };
});

// Fails with an ordinary error, for the test on logging; the star takes the name of a file in the
// path.
serveUpload('/Test/rest/Broken/*', signedIn, async () => {
  throw new Error('the disk is full');
});

const server = startTestServer();
afterAll(server.close);
const onDisk = () => readdirSync(inDataFolder('files')).length;

let port = 0;
const cookies: string[] = [];
/**
 * Asks for the caller anew at each call, from the token behind the cookie's equals sign.
 */
const callerIs = async (userId: number): Promise<Caller> =>
  callerOf(cookies[userId]?.split('=')[1], () => {});
beforeAll(async () => {
  await server.http.listen({ port: 0, host: '127.0.0.1' });
  port = (server.http.server.address() as AddressInfo).port;
  for (const userId of [1, 2]) {
    const keep = (token?: string) => {
      cookies[userId] = `${cookieName}=${token}`;
    };
    await (await callerOf(undefined, keep)).signIn(userId);
  }
  await (await callerIs(2)).enterStore(4);
  await deleteBrokenFiles();
});

const send = (body: BodyInit, name = 'poster.png', cookie = cookies[1]) =>
  fetch(`http://127.0.0.1:${port}/Test/rest/Upload`, {
    method: 'POST',
    body,
    headers: { 'x-velaro': '1', FileName: encodeURIComponent(name), cookie },
  });
/**
 * Puts the test server's own host and port into an address and leaves its path and query alone, so
 * that a signed address stays valid.
 */
const get = (url: string, headers = {}) =>
  fetch(url.replace(/^http:\/\/[^/]+/, `http://127.0.0.1:${port}`), { headers });

test('an uploaded file belongs to its owner until a feature takes it', async () => {
  const form = new FormData();
  // The form names the file differently from the header; the header's name is the one expected
  // back.
  form.set('file', new Blob([png]), 'café.png');
  const name = `café 1% ${'lang '.repeat(30)}.png`;
  const { outputs } = await (await send(form, name)).json();
  expect(outputs).toMatchObject({ MimeType: 'image/png', Size: png.length });
  const [sanne, bram] = [await callerIs(1), await callerIs(2)];
  expect((await readFile(outputs.Id, sanne)).Content).toEqual(new Uint8Array(png));
  await expect(findFile(outputs.Id, bram)).rejects.toThrow('niet met je gedeeld');
  await keepFile(outputs.Id, 'poster');
  // Once the file is kept, having uploaded it no longer counts: user 1 is outside store 4 and is
  // refused like anybody else.
  await expect(signedAddress(outputs.Id, sanne)).rejects.toThrow('niet met je gedeeld');

  const address = await signedAddress(outputs.Id, bram);
  expect((await findFile(address, bram)).Name).toBe(name);
  // A range includes both ends, so 1-3 asks for three bytes.
  const reply = await get(address, { range: 'bytes=1-3' });
  expect([reply.status, await reply.text()]).toEqual([206, 'PNG']);
  expect(reply.headers.get('content-type')).toBe('image/png');
  expect(reply.headers.get('x-content-type-options')).toBe('nosniff');

  // An address with another end time is refused, and so is the untouched one six minutes later.
  // Both requests go without a cookie: the signature alone has to open the file.
  expect((await get(address.replace(/until=\d/, 'until=9'))).status).toBe(403);
  vi.setSystemTime(Date.now() + 6 * 60_000);
  expect((await get(address)).status).toBe(403);
  vi.useRealTimers();
  // Without its query the address needs a session: none gives 401, user 1 gets 403, and user 2, in
  // store 4, gets the file.
  const plain = address.replace(/\?.*/, '');
  expect((await get(plain)).status).toBe(401);
  expect((await get(plain, { cookie: cookies[1] })).status).toBe(403);
  expect((await get(plain, { cookie: cookies[2] })).status).toBe(200);
});

// `send` names all of these poster.png, so the outcome hangs on the bytes. The second is 33 + 8 +
// 2000 = 2041 bytes, over the 1000 for pictures; the third is also over the 200,000 for PDFs.
test.each([
  ['a page that calls itself a picture', Buffer.from('<script>alert(1)</script>'), 403, 'forbidden'],
  [
    'a picture over its limit',
    Buffer.concat([png, Buffer.from('\0\0\0\0IDAT'), randomBytes(2000)]),
    413,
    'too-large',
  ],
  ['a file over every limit', randomBytes(5_000_000), 413, 'too-large'],
])('%s is refused and leaves nothing', async (_case, body, status, code) => {
  const before = onDisk();
  const reply = await send(body);
  expect([reply.status, (await reply.json()).error.code]).toEqual([status, code]);
  expect(onDisk()).toBe(before);
});

test('an upload that breaks off, also inside a form, leaves nothing', async () => {
  const before = onDisk();
  // Promises far more bytes than are sent, so the server keeps waiting for the rest with a
  // half-written file on disk.
  const headers = { cookie: cookies[1], 'x-velaro': '1', 'content-length': 100_000 };
  const formHead = '--x\r\ncontent-disposition: form-data; name="file"; filename="a.png"\r\n\r\n';
  for (const [type, head] of [
    ['image/png', ''],
    ['multipart/form-data; boundary=x', formHead],
  ]) {
    const sending = request({
      port,
      host: '127.0.0.1',
      path: '/Test/rest/Upload',
      method: 'POST',
      headers: { ...headers, 'content-type': type },
    });
    // Destroying the request raises an error on it, which would fail the test if nobody listened.
    sending.on('error', () => {});
    sending.write(Buffer.concat([Buffer.from(head), png]));
    await vi.waitFor(() => expect(onDisk()).toBe(before + 1));
    sending.destroy();
    await vi.waitFor(() => expect(onDisk()).toBe(before));
  }
});

test('a file that is missing for a moment is there again afterwards', async () => {
  const { outputs } = await (await send(png)).json();
  const file = await findFile(outputs.Id, await callerIs(1));
  const ask = () => get(addressOf(file), { cookie: cookies[1] });
  renameSync(pathOf(file), `${pathOf(file)} away`);
  const missing = await ask();
  // A cached 404 would outlast the moment that the file is away, hence no-store.
  expect([missing.status, missing.headers.get('cache-control')]).toEqual([404, 'no-store']);
  expect((await missing.json()).error.code).toBe('unknown-action');
  renameSync(`${pathOf(file)} away`, pathOf(file));
  expect((await ask()).status).toBe(200);
  // Still parked, this file would be swept up in the next test as well, and the count there would
  // drop by two.
  await deleteFile(file.Id);
});

test('a file that no feature took is gone after a day', async () => {
  const { outputs } = await (await send(png)).json();
  const before = onDisk();
  // The same work runs twice: right after the upload it must leave the file alone, and 25 hours
  // later it must take it.
  await doHourlyWork();
  expect(onDisk()).toBe(before);
  vi.setSystemTime(Date.now() + 25 * 3_600_000);
  await doHourlyWork();
  vi.useRealTimers();
  expect(onDisk()).toBe(before - 1);
  await expect(findFile(outputs.Id, await callerIs(1))).rejects.toThrow();
});

test('files that wait for a feature are limited in number, for each person alone', async () => {
  const about = { Name: 'a.png', Kind: 'poster', IsParked: true };
  const store = (UserId: number) => storeFile([png], { ...about, UserId }, accepted);
  // Fills the limit of user 3 exactly, straight through `storeFile`, which needs no session. The
  // next file is refused without a trace on disk, while user 1 can still store one.
  await Promise.all(Array.from({ length: 500 }, () => store(3)));
  const before = onDisk();
  await expect(store(3)).rejects.toThrow('te veel bestanden');
  expect(onDisk()).toBe(before);
  await store(1);
});

test('a fault is logged without the name of the file', async () => {
  const logged: string[] = [];
  showFaultsWith((place) => logged.push(place));
  const headers = { cookie: cookies[1], 'x-velaro': '1' };
  await server.http.inject({ method: 'POST', url: '/Test/rest/Broken/ontslag%20Daan.pdf', headers });
  // The log gets the route's pattern instead of the requested path, which held the file's name.
  expect(logged).toEqual(['/Test/rest/Broken/*']);
});

test('nobody uploads without a session', async () => {
  expect((await send(png, 'a.png', '')).status).toBe(401);
});

// The extension follows from the content and is added behind the given name, unless the name
// already ends in it; capitals make no difference, so Rooster.PDF stays as it is.
test.each([
  ['rooster.pdf.bat', '%PDF-1.4', 'rooster.pdf.bat.pdf'],
  ['a.html', '%PDF-1.4<script>', 'a.html.pdf'],
  ['Rooster.PDF', '%PDF-1.4', 'Rooster.PDF'],
  ['poster', png, 'poster.png'],
])('%s ends as its bytes say', async (name, content, stored) => {
  const { outputs } = await (await send(content, name)).json();
  expect((await findFile(outputs.Id, await callerIs(1))).Name).toBe(stored);
});

// Here the request itself arrives whole, unlike an upload that breaks off: the first form just
// stops before its closing boundary, and the second gives nothing to split the body by.
test.each([
  ['is cut off inside its file', 'multipart/form-data; boundary=x'],
  ['names no boundary', 'multipart/form-data; boundary='],
])('a form that %s is refused and leaves nothing', async (_, type) => {
  const before = onDisk();
  const reply = await fetch(`http://127.0.0.1:${port}/Test/rest/Upload`, {
    method: 'POST',
    body: '--x\r\nContent-Disposition: form-data; name="file"; filename="a.pdf"\r\n\r\n%PDF-1.4 and no more',
    headers: { 'x-velaro': '1', 'content-type': type, cookie: cookies[1] },
  });
  expect([reply.status, onDisk()]).toEqual([400, before]);
});
