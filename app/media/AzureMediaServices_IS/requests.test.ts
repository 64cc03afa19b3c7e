// @vitest-environment happy-dom
import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { CommunicationFailure } from '#app/platform';
import { transfers } from '#app/platform/phone/transfer';
import { DroppedAnswer, endSession } from '#app/platform/untilLogout';
import { GenerateGuid } from './guid';
import {
  FetchAPI_dataRec,
  HTTPRequestRec,
  InputRec,
  Microsoft_Media_mediaservices_assetRec,
  Property2Rec,
  PutJobRequestRec,
} from './records';
import { BlobStorageRequest, CreateBlob, ExecuteFetchRequest } from './requests';
import { JSSearchParts } from './upload';

/**
 * The server has another origin than the test page, so without these headers the page could not
 * read its answers.
 */
const fromAnyPage = Object.fromEntries(
  ['origin', 'methods', 'headers'].map((what) => [`access-control-allow-${what}`, '*']),
);
/**
 * The reply that "/held" keeps open, for the test to see when its connection closes.
 */
let held: ServerResponse | undefined;
// answers with what it was sent; "/404" with that status, "/held" never
const echo = createServer((request, reply) => {
  // The browser's preliminary OPTIONS request must be answered even here, or the real one would
  // never be sent.
  if (request.url === '/held' && request.method !== 'OPTIONS') {
    held = reply;
    return;
  }
  // "/404" gives 404; "/" gives 0 and "/a" no number, so both fall back to 200, as does each
  // OPTIONS request.
  const status = (request.method !== 'OPTIONS' && Number(request.url?.slice(1))) || 200;
  reply.writeHead(status, { ...fromAnyPage, 'x-type': request.headers['content-type'] ?? '' });
  // An answer with status 204 may not have a body.
  if (status === 204) reply.end();
  else request.pipe(reply);
});
/**
 * Known only once the server listens, since port 0 lets the system choose a free one.
 */
let url = '';
beforeAll(async () => {
  await new Promise<void>((done) => echo.listen(0, '127.0.0.1', done));
  url = `http://127.0.0.1:${(echo.address() as AddressInfo).port}`;
});
afterAll(() => void echo.close());
const data = FetchAPI_dataRec({ method: 'POST' });

// The server echoes the body, so each answer shows which one was sent. In the first call both are
// given and the text wins.
test('a request sends its text, else its object, else nothing', async () => {
  const bodyBlob = new Blob(['object']);
  expect(await ExecuteFetchRequest({ url, data, body: 'text', bodyBlob })).toBe('text');
  expect(await ExecuteFetchRequest({ url, data, bodyBlob })).toBe('object');
  expect(await ExecuteFetchRequest({ url, data })).toBe('');
  const Request = HTTPRequestRec({ BaseURL: url, URLPath: '/a', HTTPMethod: 'PUT' });
  expect(await BlobStorageRequest({ Request, Blob: bodyBlob })).toBe('object');
});

// An empty answer is a success too. The echoed bodies are not JSON, so the failures carry no
// reason.
test('a request ends with its answer or with the text of its failure', async () => {
  expect(await ExecuteFetchRequest({ url: `${url}/204`, data })).toBe('');
  // Without an object the request goes through fetch, with one through sendFile where transfers
  // are available; both must fail alike.
  for (const bodyBlob of [undefined, new Blob(['object'])])
    await expect(ExecuteFetchRequest({ url: `${url}/404`, data, bodyBlob })).rejects.toMatchObject({
      message: 'Fetch API request failed. Status code: 404',
      status: 404,
    });
  // Nothing is expected to listen on port 1, so no status arrives and the failure is one of the
  // line.
  await expect(ExecuteFetchRequest({ url: 'http://127.0.0.1:1', data })).rejects.toThrow(
    CommunicationFailure,
  );
});

// The expectation is attached before the abort, so that the rejection finds a handler. Aborting
// alone would end as a CommunicationFailure; endSession runs in the same turn, before that
// rejection is passed on, and so DroppedAnswer comes out.
test('a file on its way ends with the session, and nobody waits for it', async () => {
  const sending = ExecuteFetchRequest({ url: `${url}/held`, data, bodyBlob: new Blob(['video']) });
  const ended = expect(sending).rejects.toThrow(DroppedAnswer);
  // Aborting earlier could hit a request that the server has not seen yet.
  await vi.waitUntil(() => held);
  for (const transfer of transfers) transfer.abort();
  endSession();
  await ended;
  // The server sees the connection close, and onloadend has taken the request out of the set.
  await vi.waitUntil(() => held!.closed);
  expect(transfers.size).toBe(0);
});

// Four base64 characters hold three bytes. An address without a comma cannot be fetched, and
// CreateBlob then returns the error's text instead of throwing.
test('a data address becomes an object of its type', async () => {
  const { blob, ErrorMessage } = await CreateBlob('data:video/mp4;base64,AAEC');
  expect([blob?.type, blob?.size, ErrorMessage]).toEqual(['video/mp4', 3, '']);
  const unreadable = await CreateBlob('data:no');
  expect(unreadable.blob).toBeUndefined();
  expect(unreadable.ErrorMessage).not.toBe('');
});

const query = 'sv=2021-08-06&sr=c&sig=a%2Bb%3D&se=2026-01-01T10%3A00%3A00Z&sp=rw';
test('a signed address is taken apart as it stands', () => {
  const { AssetContainerName, ...parts } = JSSearchParts(`https://x.store.net/asset-1?${query}`);
  expect(AssetContainerName).toBe('asset-1');
  expect(parts.sig).toBe('a%2Bb%3D');
  const joined = (all: object) =>
    Object.entries(all)
      .map(([name, value]) => `${name}=${value}`)
      .join('&');
  // Same order, same encoding: the signature would no longer fit if a value changed on its way.
  expect(joined(parts)).toBe(query);
  // one more parameter belongs to the one before it
  const more = query.replace('&sig', '&st=1&sig');
  // The pattern for sr runs up to "&sig" and so takes "c&st=1" whole; joined again, st is back in
  // its place.
  const { AssetContainerName: _, ...others } = JSSearchParts(`https://x.net/a?${more}`);
  expect(others.sr).toBe('c&st=1');
  expect(joined(others)).toBe(more);
});
// The first lacks sp, which also ends se; the second has no ".net/" before the container; the
// empty one is what GetAssetSasUrls passes on when the service lists no address.
test.each([`https://x.net/a?${query.replace('&sp=rw', '')}`, `https://x.org/a?${query}`, ''])(
  '"%s" is no address of a container',
  (address) => {
    expect(() => JSSearchParts(address)).toThrow();
  },
);

// Writing makes the names small at each level, and reading leads them back while passing over what
// it does not know.
test('messages travel under the names of the service', () => {
  const input = InputRec({ odata_type: '#Asset', AssetName: 'in' });
  const properties = Property2Rec({ input, outputs: [input], priority: 'High' });
  const sent = { '@odata.type': '#Asset', assetName: 'in' };
  expect(PutJobRequestRec.write({ properties })).toEqual({
    properties: { input: sent, outputs: [sent], priority: 'High' },
  });
  const read = Microsoft_Media_mediaservices_assetRec.read({
    name: 'a',
    properties: { assetId: '1', unknown: true },
    systemData: { createdBy: 'x' },
  });
  expect([read.Name, read.Properties.AssetId, read.SystemData.CreatedBy]).toEqual(['a', '1', 'x']);
});

test('identifiers have the usual form and differ', () => {
  const made = Array.from({ length: 200 }, GenerateGuid);
  // The third group begins with 4 and the fourth with 8, 9, a or b, as in a random UUID.
  for (const guid of made)
    expect(guid).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
  // A set drops duplicates, so 200 remain only if all differ.
  expect(new Set(made).size).toBe(200);
});
