/*
 * Sends pictures, videos and group pictures through a running test server, and looks at what each
 * person's phone holds afterwards. Mostly a message is announced and its file uploaded under one
 * GUID, in either order; the phones then take in their pushes with receiveAll or ask with
 * syncMessages. Sanne and Jamila share the one-to-one conversation `id`, and Daan is the outsider
 * or a group member. Server, phones and that conversation are made once and shared, so the tests
 * run in order and see what earlier ones left. A fresh GUID per file keeps their messages apart.
 */
import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { nullDateTime } from '#app/platform';
import { startTestServer } from '../core/testing';
import { doHourlyWork } from '../core/upkeep';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { uploadDemoVideo } from '../media/demo';
import { setVideoSharing } from '../media/videoSharing';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { peopleBy, personChanged } from '../users/people';
import { UserPhoto } from '../users/tables';
import { startOneOnOne } from './conversations';
import { handOverPicture } from './groupPictures';
import { startGroup } from './groups';
import { sendVideo } from './messages';
import { Message } from './tables';
import { applications, type ChatPhone, chatPhone, uploadsOf } from './testing';

const server = startTestServer();
afterAll(server.close);
const { utrecht } = demoStores;
/**
 * `delete` is a reserved word and cannot be the name of a constant, hence `deleted`.
 */
const { processing, sent, delete: deleted } = MessageStatus;

let sanne: ChatPhone;
let jamila: ChatPhone;
let daan: ChatPhone;
let picture: Buffer;
let id = 0;
let send: Awaited<ReturnType<typeof uploadsOf>>;
// The order matters: the phones need the demo people, and the conversation and the uploads need
// the user ids that the phones carry.
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  sanne = await chatPhone(server, demoUsers.sanne);
  jamila = await chatPhone(server, demoUsers.jamila);
  daan = await chatPhone(server, demoUsers.daan);
  const { LocalGeneralSetting } = sanne.app.settings;
  const TextValue = 'image/jpeg, image/png';
  await LocalGeneralSetting.create(LocalGeneralSetting.rec({ Code: 'KOVAIMGMIMEWHITELIST', TextValue }));
  picture = await readFile(new URL('../demo/art/demo-1.jpg', import.meta.url));
  id = await startOneOnOne(sanne.userId, jamila.userId, utrecht);
  send = await uploadsOf(server, sanne.userId);
});

/**
 * Gives the HTTP status of the answer. The default content is worked out at each call, so it finds
 * the picture that beforeAll has read by then.
 */
const upload = (GUID: string, content: BodyInit = new Uint8Array(picture)) =>
  send({ GUID, FileName: 'schap.jpg', CSURL: '/Chatting_MCS/rest/BlobManage/FileBlobManage' }, content);
/**
 * The message's half, without the file. The empty GroupImageGUID means that the picture belongs to
 * no collage.
 */
const announce = (ConversationMessageGUID: string) =>
  sanne.app.LocalConversationMessageWrapper_SendFile({
    ...{
      LocalConversationId: id,
      Message: '',
      IsFirstMessage: false,
      MIMEType: 'image/jpeg',
      FileName: 'schap.jpg',
    },
    ...{ FileSize: picture.length, ConversationMessageGUID, GroupImageGUID: '', CurrentRowNumber: 1 },
  });
/**
 * Undefined when the phone does not hold the message, which is how the tests show that something
 * never reached somebody.
 */
const onPhoneIn = async (phone: ChatPhone, where: number, guid: string) =>
  (await phone.messages(where)).find((message) => message.Id === guid);
const onPhone = (phone: ChatPhone, guid: string) => onPhoneIn(phone, id, guid);

test('a picture reaches the others once it is stored, and only them', async () => {
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  await announce(guid);
  // The type is known before the file is there, from the MIME type that was announced.
  expect(await onPhone(sanne, guid)).toMatchObject({
    MessageStatusId: processing,
    MessageTypeId: MessageType.image,
  });
  // Asking for the messages outright shows that the server holds the waiting one back, and not
  // just its push.
  await jamila.syncMessages(id);
  expect(await onPhone(jamila, guid)).toBeUndefined();

  expect(await upload(guid)).toBe(200);
  // Both need this: the sender hears that her attachment is stored, the other gets the message
  // itself.
  await sanne.receiveAll();
  await jamila.receiveAll();
  const mine = (await onPhone(sanne, guid))!;
  expect(mine).toMatchObject({ MessageStatusId: sent, FileURL: expect.stringContaining('schap.jpg') });
  const theirs = (await onPhone(jamila, guid))!;
  expect(theirs).toMatchObject({ FileURL: mine.FileURL, LQFileURL: mine.LQFileURL });
  expect(await jamila.conversation(id)).toMatchObject({ LastMessage: 'Foto', NumberOfUnreadMessages: 1 });

  const { AzureBlobStorage_GetFile: fetched } = jamila.app;
  expect((await fetched({ FileURL: theirs.FileURL })).Binary).toEqual(new Uint8Array(picture));
  expect((await fetched({ FileURL: theirs.LQFileURL })).Binary.length).toBeLessThan(picture.length);
  // Daan is not in this conversation, so knowing the address does not help him.
  expect(await daan.app.AzureBlobStorage_GetFile({ FileURL: theirs.FileURL })).toMatchObject({
    Result: false,
  });

  // once more, because the phone missed the answers
  await announce(guid);
  expect(await upload(guid)).toBe(200);
  // The message is no longer processing, so bringTogether finds nothing waiting for the second
  // file: no double message, and no second push to Jamila.
  expect((await sanne.messages(id)).length).toBe(1);
  expect(jamila.pushes).toEqual([]);

  const wish = { LocalConversationMessageId: guid, LocalConversationId: id, ...applications };
  // Once the sender deletes the message, the address that Jamila already holds stops giving the
  // file.
  await sanne.app.LocalConversationMessageWrapper_Delete(wish);
  expect(await fetched({ FileURL: theirs.FileURL })).toMatchObject({ Result: false });
});

test('the file may come before its message, and the push about it before the answer', async () => {
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  expect(await upload(guid)).toBe(200);
  // The sender's phone takes in the push while the answer to its announcement is still under way.
  // That late answer must not set the message back to processing or lose its address.
  sanne.unsteady(async () => {
    await sanne.receiveAll();
    return true;
  });
  await announce(guid);
  // Ends the disturbance, so that later calls of this shared phone go through plainly.
  sanne.unsteady(async () => true);
  expect(await onPhone(sanne, guid)).toMatchObject({
    MessageStatusId: sent,
    FileURL: expect.stringMatching(/^http/),
  });
});

test('a file that is sent again does not wait for a first try that hangs', async () => {
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  let hanging!: ReadableStreamDefaultController;
  const half = new ReadableStream({
    start(sending) {
      // The stream calls start while it is being constructed, so `hanging` is set before anything
      // uses it. Only 9000 bytes go in and the stream stays open, which leaves the upload
      // unfinished.
      hanging = sending;
      sending.enqueue(new Uint8Array(picture.subarray(0, 9000)));
    },
  });
  // Caught at once, since the failure comes only at the end of the test and would otherwise count
  // as an unhandled rejection.
  const firstTry = upload(guid, half).catch(() => 'given up');
  // Waits until the server has the first request; without it the second upload might arrive first
  // and prove nothing.
  await once(server.http.server, 'request');
  expect(await upload(guid)).toBe(200);
  await announce(guid);
  expect(await onPhone(sanne, guid)).toMatchObject({ MessageStatusId: sent });
  hanging.error(); // the server would wait for it for a minute
  expect(await firstTry).toBe('given up');
});

test('a picture that cannot be opened is refused, and the sender is told', async () => {
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  await announce(guid);
  // Clears away earlier pushes, so that the single one counted below is about the failure.
  await sanne.receiveAll();
  // The first 200 bytes of a JPEG are no whole picture.
  expect(await upload(guid, new Uint8Array(picture.subarray(0, 200)))).toBe(403);
  expect(sanne.pushes).toHaveLength(1);
  await sanne.receiveAll();
  expect(await onPhone(sanne, guid)).toMatchObject({ MessageStatusId: processing });
});

// Three pictures form one collage named after `guid`, and only that one's file is uploaded. One of
// the others is announced before it and one after it, so neither order may hold it up.
test('a picture reaches the others though one that was sent with it never comes', async () => {
  const [lost, forgotten, guid] = await Promise.all(['1', '2', '3'].map(sanne.app.Upload_GenerateGUID));
  for (const one of [forgotten, guid]) await sanne.sendFile(id, one, { GroupImageGUID: guid });
  await upload(guid);
  await sanne.sendFile(id, lost, { GroupImageGUID: guid });
  await jamila.receiveAll();
  expect(await onPhone(jamila, guid)).toMatchObject({ MessageStatusId: sent });

  // its sender gives one up and time the other; nobody else hears that there were two more
  await sanne.remove((await onPhone(sanne, lost))!);
  // Set far back in time, so that the hourly work counts it as given up without the test having to
  // wait.
  await Message.update({ CreatedOn: '2026-01-01T00:00:00.000Z' }, { GUID: forgotten });
  await doHourlyWork();
  for (const phone of [sanne, jamila]) await phone.syncMessages(id);
  for (const one of [lost, forgotten]) {
    // For the sender both end as deleted; Jamila's phone never hears of them, not even as deleted
    // messages.
    expect((await onPhone(sanne, one))?.MessageStatusId).toBe(deleted);
    expect(await onPhone(jamila, one)).toBeUndefined();
  }
  expect((await jamila.conversation(id)).LastMessage).toBe('Foto');
});

test("nobody adds a picture to somebody else's, nor to their own in another conversation", async () => {
  const group = await startGroup(jamila.userId, utrecht, {
    ConversationTitle: 'Samen',
    userIds: [sanne.userId, daan.userId],
  });
  // Gives the collage under which the sender's phone ends up holding the picture. Without a third
  // argument the picture starts a collage of its own, named by its own GUID.
  const send = async (phone: ChatPhone, where: number, GroupImageGUID?: string) => {
    const guid = await phone.app.Upload_GenerateGUID('schap.jpg');
    await phone.sendFile(where, guid, { GroupImageGUID: GroupImageGUID ?? guid });
    return (await onPhoneIn(phone, where, guid))!.GroupImageGUID;
  };
  const collage = await send(sanne, group.id);
  // Same sender and same conversation, so the collage is kept. The three after it differ in
  // sender, in both, and in conversation, and each comes out as "", a picture on its own.
  expect(await send(sanne, group.id, collage)).toBe(collage);
  expect(await send(daan, group.id, collage)).toBe('');
  expect(await send(jamila, id, collage)).toBe('');
  expect(await send(sanne, id, collage)).toBe('');
});

test('the file of somebody who was removed while it was under way reaches nobody', async () => {
  const group = await startGroup(jamila.userId, utrecht, {
    ConversationTitle: 'Weg',
    userIds: [sanne.userId],
  });
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  await sanne.sendFile(group.id, guid);
  // The removal falls between announcement and upload. Attaching the file checks once more whether
  // its sender may write there, and is refused.
  await jamila.changeGroup(group.id, '', [], [sanne.userId]);
  await upload(guid);
  expect(jamila.pushes).toEqual([]);
  await jamila.syncMessages(group.id);
  expect((await jamila.messages(group.id)).map((message) => message.Id)).not.toContain(guid);
});

test('who has left a group gets no file that came later', async () => {
  const wish = { ConversationTitle: 'Zonder Daan', userIds: [jamila.userId, daan.userId] };
  const group = await startGroup(sanne.userId, utrecht, wish);
  // The file goes first here, so that its message is complete as soon as it is announced and the
  // phone has a FileURL straight away.
  const send = async () => {
    const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
    await upload(guid);
    await sanne.sendFile(group.id, guid);
    return { FileURL: (await onPhoneIn(sanne, group.id, guid))!.FileURL };
  };
  const before = await send();
  await sanne.changeGroup(group.id, '', [], [daan.userId]);
  const after = await send();
  const fetched = ({ app }: ChatPhone, file: typeof after) => app.AzureBlobStorage_GetFile(file);
  // Leaving does not take back what came before: Daan keeps the earlier file and is refused only
  // the later one. Jamila, still a member, shows that the later one does exist.
  expect(await fetched(daan, before)).toMatchObject({ Result: true });
  expect(await fetched(daan, after)).toMatchObject({ Result: false });
  expect(await fetched(jamila, after)).toMatchObject({ Result: true });
});

test('a video is the one that was uploaded just before', async () => {
  const video = {
    LocalConversationId: id,
    ConversationMessageGUID: 'clip',
    Message: 'Kijk',
    MIMEType: 'video/mp4',
  };
  const file = { FileName: 'clip.mp4', FileSize: 1 };
  // Nothing has been uploaded yet, so there is no video for this message to take.
  await expect(sendVideo(sanne.userId, { ...video, ...file })).rejects.toThrow(
    'De video is niet aangekomen.',
  );
  await uploadDemoVideo(sanne.userId, 'clip.mp4');
  await setVideoSharing(utrecht, false);
  // The upload is there now, so this refusal comes from the store's setting alone. It leaves the
  // video unused, for the same upload serves the sending below.
  await expect(sendVideo(sanne.userId, { ...video, ...file })).rejects.toThrow("geen video's delen");
  await setVideoSharing(utrecht, true);
  await sendVideo(sanne.userId, { ...video, ...file });
  await jamila.receiveAll();
  expect(await onPhone(jamila, 'clip')).toMatchObject({ MessageTypeId: MessageType.video, Message: 'Kijk' });
  // For a video the field holds a bare key of letters, digits, _ and -, not a web address as with
  // pictures.
  expect((await onPhone(jamila, 'clip'))?.FileURL).toMatch(/^[\w-]+$/);
});

test('photos of people go along as small copies, also a new one', async () => {
  const photo = { UserId: jamila.userId, Content: new Uint8Array(picture), MimeType: 'image/jpeg' };
  // Read before the photo is replaced, to compare with what the phone gets later.
  const before = (await peopleBy([jamila.userId])).get(jamila.userId)!;
  await UserPhoto.createOrUpdate({ ...photo, ChangedOn: new Date().toISOString() });
  await personChanged(jamila.userId);
  // Starting from the null date asks for everything, and not just for what changed since the last
  // time.
  await sanne.app.SyncChat({ LastSynchronizationDateTime: nullDateTime, ...applications });
  const { Avatar } = await sanne.conversation(id);
  expect(Buffer.from(before.BinaryData).equals(Avatar)).toBe(false);
  // The bounds tell a real picture from an empty one, and a small copy from the original: less
  // than a quarter of its bytes.
  expect(Avatar.length).toBeGreaterThan(500);
  expect(Avatar.length).toBeLessThan(picture.length / 4);
});

test('a group takes the picture that was handed over for it', async () => {
  await handOverPicture(sanne.userId, 'bewerking', new Uint8Array(picture));
  // The SessionGUID is the name under which Sanne handed the picture over; startGroup finds it by
  // that.
  const wish = { ConversationTitle: 'Etalage', userIds: [jamila.userId], SessionGUID: 'bewerking' };
  const group = await startGroup(sanne.userId, utrecht, wish);
  await jamila.receiveAll();
  expect((await jamila.conversation(group.id)).Avatar.length).toBeGreaterThan(500);
});
