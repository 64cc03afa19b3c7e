// Several files sent in one go, over a line that loses some of them, by an app that ends or a user who leaves halfway.
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { Upload } from '#app/platform/phone/transfer';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { startGroup } from './groups';
import { Message } from './tables';
import { uploadsOf } from './testing';

/** The transfer itself belongs to the browser. */
const { startUpload } = vi.hoisted(() => ({ startUpload: vi.fn() }));
// Vitest lifts this call above the imports, so startUpload has to come from vi.hoisted; an
// ordinary const would not exist yet when the factory needs it.
vi.mock('#app/platform/phone/transfer', () => ({
  startUpload,
  transfers: new Set(),
  isTransferAvailable: () => true,
}));
vi.stubGlobal('location', { hostname: 'phone' });

const server = startTestServer();
afterAll(server.close);
/**
 * Handed to server.person as a function, so the phone's modules load when that calls it, not along
 * with the imports above.
 */
const load = async () => ({
  ...(await import('#app/chat/Chatting_MCW/attachments/sending')),
  ...(await import('#app/chat/Chatting_MCW/attachments/batches')),
  ...(await import('#app/chat/Chatting_MCW/records')),
  ...(await import('#app/chat/Chatting_MCS/drafts')),
  ...(await import('#app/chat/Chatting_MCS/tables')),
  ...(await import('#app/platform/calls/serverCall')),
  ...(await import('#app/platform/phone/files')),
});
let phone: Awaited<ReturnType<typeof load>>;
let picture: Blob;
let sendFile: Awaited<ReturnType<typeof uploadsOf>>;
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  phone = (await server.person(demoUsers.sanne, load)).app;
  const content = await readFile(new URL('../demo/art/demo-1.jpg', import.meta.url));
  picture = new Blob([new Uint8Array(content)], { type: 'image/jpeg' });
  // Node has no createImageBitmap. This one reports 600 by 400 for whatever picture it is given.
  vi.stubGlobal('createImageBitmap', async () => ({ width: 600, height: 400, close() {} }));
  sendFile = await uploadsOf(server, demoUsers.sanne);
});

/**
 * With 'breaks' nothing reaches the server; with 'loses its answer' the file does, but the phone
 * is told the line went. 'is refused' sends a truncated picture.
 */
type End = 'arrives' | 'breaks' | 'loses its answer' | 'is refused';
/** What becomes of the next transfers; all others arrive. */
let ends: End[] = [];
/** How many are under way, at most. */
let most = 0;
let underWay = 0;

/**
 * Does the work of startUpload: takes the next end from the list, reads the file the phone holds
 * and sends it to the test server, then answers with a code as a phone would get it.
 */
async function transfer({ file, headers }: Upload) {
  // Counted before the first await, so two transfers that overlap would push `most` to 2.
  most = Math.max(most, ++underWay);
  const end = ends.shift() ?? 'arrives';
  const { content } = (await phone.readFile(file as string)).value!;
  const body = new Uint8Array(await content.arrayBuffer());
  // For 'breaks' the && stops before sendFile. For 'is refused' just the first 200 bytes go, so
  // that the refusal comes from the server itself.
  const status =
    end !== 'breaks' && (await sendFile(headers!, end === 'is refused' ? body.slice(0, 200) : body));
  underWay--;
  if (end === 'breaks' || end === 'loses its answer') return { code: 'disconnected', message: '' };
  return status === 200 ? { code: '0' } : { code: 'failed', message: 'Beschadigd.' };
}
// mockReset also clears the recorded calls, which some tests count, and the implementation, which
// therefore has to be set anew.
beforeEach(() => {
  ends = [];
  most = 0;
  startUpload.mockReset().mockImplementation((upload) => ({ done: transfer(upload) }));
});

/**
 * One caption names both the message and the file, 'een' and 'een.jpg', so a test can recognise a
 * file by either.
 */
const batchIn = (id: number, ...captions: string[]) =>
  phone.newBatch(
    id,
    captions.map((Message) =>
      phone.FileStructureRec({
        ...{ Uri: phone.holdFile(picture, `${Message}.jpg`).uri, FileName: `${Message}.jpg`, Message },
        ...{ MimeType: 'image/jpeg', FileContent: picture },
      }),
    ),
  );
/**
 * Makes a new group for each call, so `arrived` sees nothing of other tests.
 */
async function batchOf(...captions: string[]) {
  const wish = { ConversationTitle: 'Etalage', userIds: [demoUsers.jamila] };
  const { id } = await startGroup(demoUsers.sanne, demoStores.utrecht, wish);
  const batch = batchIn(id, ...captions);
  return { id, batch, send: () => send(batch), arrived: () => arrivedIn(id) };
}
const send = (batch: Parameters<typeof phone.sendBatch>[0]) =>
  phone.sendBatch(batch, { IsFirstMessage: false, DesktopApplicationId: 'KOVA' });
/**
 * Gives the captions in the order their messages were made. Rows without a file name, such as the
 * line that tells who made the group, are left out. On the way it checks that no file message is
 * unfinished and that they share at most one group GUID.
 */
async function arrivedIn(id: number) {
  const messages = await Message.rows((q) =>
    q.where('ConversationId', '=', id).where('FileName', '<>', '').orderBy('CreatedOn'),
  );
  expect(messages.filter((message) => message.MessageStatusId !== MessageStatus.sent)).toEqual([]);
  expect(new Set(messages.map((message) => message.GroupImageGUID)).size).toBeLessThan(2);
  return messages.map((message) => message.Message);
}

test('what fails holds up no other, and a second try brings the rest, each once', async () => {
  const { id, batch, send, arrived } = await batchOf('een', 'twee', 'drie', 'vier', 'vijf');
  // The ends fall to the files in order: 'twee' breaks and 'vier' loses its answer.
  ends = ['arrives', 'breaks', 'arrives', 'loses its answer', 'arrives'];
  await expect(send()).rejects.toMatchObject({ name: 'CommunicationFailure' });
  // The bytes of 'vier' did reach the server, but without an answer the phone did not announce
  // them, so there is no message yet.
  expect(await arrived()).toEqual(['een', 'drie', 'vijf']);
  expect(batch.files.map((file) => Boolean(file.IsSent))).toEqual([true, false, true, false, true]);
  expect(phone.batchesIn(id)).toEqual([batch]);

  await send();
  // The list of ends is used up, so all arrive now. 'vier' goes over the line a second time and
  // still gives one message; the two latecomers stand last.
  expect(await arrived()).toEqual(['een', 'drie', 'vijf', 'twee', 'vier']);
  expect([phone.batchesIn(id), await phone.LocalConversationUnsentFile.count()]).toEqual([[], 0]);
  expect(await phone.LocalConversationPicture.count()).toBe(5); // they need not come back
  expect(most).toBe(1);
});

test('of several batches, too, one file goes at a time, and a conversation gets them in their order', async () => {
  const [one, other] = [await batchOf('een', 'twee'), await batchOf('drie')];
  const sending = [one.send(), other.send()];
  // Waits until a transfer has begun, so that 'vier' is added while the first batches are being
  // sent.
  await vi.waitFor(() => expect(startUpload).toHaveBeenCalled());
  await Promise.all([...sending, send(batchIn(one.id, 'vier'))]);
  const names = startUpload.mock.calls.map(([{ headers }]) => headers.FileName);
  // 'drie' belongs to the other conversation, and its place among these is left open. Within the
  // one conversation the later batch must wait for the earlier.
  expect(names.filter((name) => name !== 'drie.jpg')).toEqual(['een.jpg', 'twee.jpg', 'vier.jpg']);
  expect([names.length, most]).toEqual([4, 1]);
});

test('a refusal tells which file it is; a line that has gone is not tried for each', async () => {
  const { send, arrived } = await batchOf('een', 'twee', 'drie', 'vier', 'vijf');
  // 'een' is refused, 'twee' arrives, 'drie' and 'vier' break. After two breaks in a row 'vijf' is
  // not tried, hence four calls. In the first test a single break did not end the run.
  ends = ['is refused', 'arrives', 'breaks', 'breaks'];
  // The refusal of the first file is what the user hears, not the broken line that came later.
  await expect(send()).rejects.toThrow('“een.jpg”: Beschadigd.');
  expect(startUpload).toHaveBeenCalledTimes(4);
  expect(await arrived()).toEqual(['twee']);
});

test('after the app has ended, what it had not sent is found again, and only that', async () => {
  const { id, send: begin, arrived } = await batchOf('een', 'twee', 'drie');
  ends = ['breaks', 'arrives', 'breaks'];
  await expect(begin()).rejects.toThrow();
  phone.endAttachmentRuns(); // nothing is left in memory
  // Two searches at the same time must not give two batches of the same files.
  await Promise.all([phone.lookForUnsent(id), phone.lookForUnsent(id)]);
  const [found, ...others] = phone.batchesIn(id);
  expect(others).toEqual([]);
  expect(found.files.map((file) => file.Message)).toEqual(['een', 'drie']);
  await send(found);
  // 'twee' came in the first run, so it stands before the two that were found again.
  expect(await arrived()).toEqual(['twee', 'een', 'drie']);
});

test('a file whose message comes with a sync was sent after all', async () => {
  const { id, batch, send, arrived } = await batchOf('een');
  ends = ['breaks'];
  await expect(send()).rejects.toThrow();
  // Stands for a message from a sync: its Id is the GUID of the file. It is put in the phone's
  // table alone, which is why the server still has none at the end.
  const come = { Id: batch.files[0].GUID!, ConversationId: id, MessageStatusId: MessageStatus.sent };
  await phone.LocalConversationMessage.create(phone.LocalConversationMessage.rec(come));
  await phone.lookForUnsent(id);
  expect(phone.batchesIn(id)).toEqual([]);
  expect(await arrived()).toEqual([]);
});

test('a logout between a file and its message leaves all unsent', async () => {
  const { send, arrived } = await batchOf('een', 'twee');
  // Applies to the first transfer alone. The earlier calls are dropped once the file has been
  // sent, just before the phone would announce it.
  startUpload.mockImplementationOnce((upload) => ({
    done: transfer(upload).finally(phone.dropEarlierCalls),
  }));
  await expect(send()).rejects.toMatchObject({ name: 'DroppedAnswer' });
  expect(await arrived()).toEqual([]);
});

test('what was typed goes with its file; a text that came back, and what is typed since, stay', async () => {
  const { id, batch, send } = await batchOf('een');
  const writing = phone.writingIn(id);
  await writing.change('een');
  // The file keeps the text typed so far as its Draft, so that sending can take exactly that out
  // of the box.
  batch.files[0].Draft = writing.typed();
  // meanwhile one that was on its way comes back
  const cameBack = { Id: id, GUID: 'a', ConversationId: id, Message: 'Tot zo', IsReturned: true };
  writing.returned.value = [phone.LocalConversationSentText.rec(cameBack)];
  writing.Message.value = 'Tot zo\neen';
  ends = ['breaks'];
  await expect(send()).rejects.toThrow();
  // Even though the transfer failed, 'een' has left the box with its file. The returned text is
  // not part of the draft and stays.
  expect([writing.Message.value, writing.typed()]).toEqual(['Tot zo', '']);
  await writing.change('Tot zo\neen');
  await send();
  // The same word typed again is new text. The draft was taken out by the first try, so the second
  // must not take it again.
  expect(writing.Message.value).toBe('Tot zo\neen');
});
