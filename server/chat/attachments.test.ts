import { readFile } from 'node:fs/promises';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { Upload_BuildHeaders } from '#app/libraries/DOvuri_Pat/uploads';
import { nullDateTime } from '#app/platform';
import { callerOf, cookieName } from '../core/sessions';
import { startTestServer } from '../core/testing';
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
import { applications, type ChatPhone, chatPhone } from './testing';

const server = startTestServer();
afterAll(server.close);
const { utrecht } = demoStores;
const { processing, sent } = MessageStatus;

let sanne: ChatPhone;
let jamila: ChatPhone;
let daan: ChatPhone;
let picture: Buffer;
let id = 0;
let origin = '';
let cookie = '';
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
  await server.http.listen({ port: 0, host: '127.0.0.1' });
  origin = `http://127.0.0.1:${(server.http.server.address() as AddressInfo).port}`;
  const keep = (token?: string) => {
    cookie = `${cookieName}=${token}`;
  };
  await (await callerOf(undefined, keep)).signIn(sanne.userId);
});

const upload = async (GUID: string, content: Uint8Array<ArrayBuffer> = new Uint8Array(picture)) => {
  const headers = Upload_BuildHeaders({
    ...{
      FileName: 'schap.jpg',
      MimeType: 'image/jpeg',
      FileURI: 'file:///schap.jpg',
      Upload_StructList: [],
      GUID,
    },
    CSURL: '/Chatting_MCS/rest/BlobManage/FileBlobManage',
  });
  const all = { cookie, 'x-velaro': '1', 'content-type': 'image/jpeg' };
  const reply = await fetch(`${origin}/DOvuri_Pat/rest/DideDovor/Chomp`, {
    ...{ method: 'POST', body: content },
    headers: { ...all, ...Object.fromEntries(headers.map(({ Name, Value }) => [Name, Value])) },
  });
  return reply.status;
};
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
const onPhone = async (phone: ChatPhone, guid: string) =>
  (await phone.messages(id)).find((message) => message.Id === guid);

test('a picture reaches the others once it is stored, and only them', async () => {
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  await announce(guid);
  expect(await onPhone(sanne, guid)).toMatchObject({
    MessageStatusId: processing,
    MessageTypeId: MessageType.image,
  });
  await jamila.syncMessages(id);
  expect(await onPhone(jamila, guid)).toBeUndefined();

  expect(await upload(guid)).toBe(200);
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
  expect(await daan.app.AzureBlobStorage_GetFile({ FileURL: theirs.FileURL })).toMatchObject({
    Result: false,
  });

  // once more, because the phone missed the answers
  await announce(guid);
  expect(await upload(guid)).toBe(200);
  expect((await sanne.messages(id)).length).toBe(1);
  expect(jamila.pushes).toEqual([]);

  const wish = { LocalConversationMessageId: guid, LocalConversationId: id, ...applications };
  await sanne.app.LocalConversationMessageWrapper_Delete(wish);
  expect(await fetched({ FileURL: theirs.FileURL })).toMatchObject({ Result: false });
});

test('the file may come before its message, and the push about it before the answer', async () => {
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  expect(await upload(guid)).toBe(200);
  sanne.unsteady(async () => {
    await sanne.receiveAll();
    return true;
  });
  await announce(guid);
  sanne.unsteady(async () => true);
  expect(await onPhone(sanne, guid)).toMatchObject({
    MessageStatusId: sent,
    FileURL: expect.stringMatching(/^http/),
  });
});

test('a picture that cannot be opened is refused, and the sender is told', async () => {
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  await announce(guid);
  await sanne.receiveAll();
  expect(await upload(guid, new Uint8Array(picture.subarray(0, 200)))).toBe(403);
  expect(sanne.pushes).toHaveLength(1);
  await sanne.receiveAll();
  expect(await onPhone(sanne, guid)).toMatchObject({ MessageStatusId: processing });
});

test('pictures that were sent together stand in their order; one that fails holds up no other', async () => {
  const guids: string[] = [];
  for (const CurrentRowNumber of [1, 2, 3, 4]) {
    const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
    guids.push(guid);
    await sanne.sendFile(id, guid, { GroupImageGUID: guids[0], CurrentRowNumber });
  }
  for (const n of [3, 2, 0]) await upload(guids[n]);
  await upload(guids[1], new Uint8Array(picture.subarray(0, 200)));
  await jamila.receiveAll();
  const together = (await jamila.messages(id)).filter((message) => message.GroupImageGUID);
  expect(together.map((message) => guids.indexOf(message.Id))).toEqual([0, 2, 3]);
});

test('the file of somebody who was removed while it was under way reaches nobody', async () => {
  const group = await startGroup(jamila.userId, utrecht, {
    ConversationTitle: 'Weg',
    userIds: [sanne.userId],
  });
  const guid = await sanne.app.Upload_GenerateGUID('schap.jpg');
  await sanne.sendFile(group.id, guid);
  await jamila.changeGroup(group.id, '', [], [sanne.userId]);
  await upload(guid);
  expect(jamila.pushes).toEqual([]);
  await jamila.syncMessages(group.id);
  expect((await jamila.messages(group.id)).map((message) => message.Id)).not.toContain(guid);
});

test('a video is the one that was uploaded just before', async () => {
  const video = {
    LocalConversationId: id,
    ConversationMessageGUID: 'clip',
    Message: 'Kijk',
    MIMEType: 'video/mp4',
  };
  const file = { FileName: 'clip.mp4', FileSize: 1 };
  await expect(sendVideo(sanne.userId, { ...video, ...file })).rejects.toThrow(
    'De video is niet aangekomen.',
  );
  await uploadDemoVideo(sanne.userId, 'clip.mp4');
  await setVideoSharing(utrecht, false);
  await expect(sendVideo(sanne.userId, { ...video, ...file })).rejects.toThrow("geen video's delen");
  await setVideoSharing(utrecht, true);
  await sendVideo(sanne.userId, { ...video, ...file });
  await jamila.receiveAll();
  expect(await onPhone(jamila, 'clip')).toMatchObject({ MessageTypeId: MessageType.video, Message: 'Kijk' });
  expect((await onPhone(jamila, 'clip'))?.FileURL).toMatch(/^[\w-]+$/);
});

test('photos of people go along as small copies, also a new one', async () => {
  const photo = { UserId: jamila.userId, Content: new Uint8Array(picture), MimeType: 'image/jpeg' };
  const before = (await peopleBy([jamila.userId])).get(jamila.userId)!;
  await UserPhoto.createOrUpdate({ ...photo, ChangedOn: new Date().toISOString() });
  await personChanged(jamila.userId);
  await sanne.app.SyncChat({ LastSynchronizationDateTime: nullDateTime, ...applications });
  const { Avatar } = await sanne.conversation(id);
  expect(Buffer.from(before.BinaryData).equals(Avatar)).toBe(false);
  expect(Avatar.length).toBeGreaterThan(500);
  expect(Avatar.length).toBeLessThan(picture.length / 4);
});

test('a group takes the picture that was handed over for it', async () => {
  await handOverPicture(sanne.userId, 'bewerking', new Uint8Array(picture));
  const wish = { ConversationTitle: 'Etalage', userIds: [jamila.userId], SessionGUID: 'bewerking' };
  const group = await startGroup(sanne.userId, utrecht, wish);
  await jamila.receiveAll();
  expect((await jamila.conversation(group.id)).Avatar.length).toBeGreaterThan(500);
});
