/*
 * Checks the demonstration from the side of a phone: the demo data is made once on a test server,
 * then Sanne's phone syncs from nothing and both tests read what it has stored. They only read, so
 * they can share that phone and run in either order. The expected rows follow from who wrote and
 * read what in `makeDemoChat`.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { nullDateTime } from '#app/platform';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { demoUsers, makeDemoUsers } from '../users/demo';
import { makeDemoChat } from './demo';
import { applications, type ChatPhone, chatPhone } from './testing';

const server = startTestServer();
afterAll(server.close);
let sanne: ChatPhone;
// The order counts: the conversations are held between the demo users, and the phone can only sync
// what is already there.
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  await makeDemoChat();
  sanne = await chatPhone(server, demoUsers.sanne);
  await sanne.app.SyncChat({ LastSynchronizationDateTime: nullDateTime, ...applications });
});

const list = () =>
  sanne.app.tables.LocalConversation.rows((q) =>
    q.where('IsActive', '=', true).orderBy('LastMessageDateTime', 'desc'),
  );

test('the first sync of a new phone brings the whole list', async () => {
  // The team has 5 unread because five messages, the video among them, follow the plan that Sanne
  // wrote herself. Lotte's row is sent with 0 unread: Sanne's picture is last and Lotte has not
  // read it.
  const { sent, read } = MessageStatus;
  expect(
    (await list()).map((row) => [
      row.Name,
      row.LastMessage.slice(0, 21),
      row.NumberOfUnreadMessages,
      row.MessageStatusId,
    ]),
  ).toEqual([
    ['Jamila Bakkali', 'Kun jij de prijskaart', 2, sent],
    ['Team Wonen Utrecht', 'de nieuwe lampen zijn', 5, sent],
    ['Emre Yildiz', 'Top, tot zaterdag!', 0, read],
    ['Kanaal Kassa en service', 'Nieuwe retourregels v', 0, read],
    ['Lotte Kuiper', 'Foto', 0, sent],
    ['Peter de Wit', 'Ik zet je rooster zo ', 0, read],
    ['Daan Visser', 'Is goed, ik neem hem ', 0, read],
    // nobody has written there yet, in any of her stores
    ['Kanaal Wonen', '', 0, 0],
    ['Kanaal Kassa en service', '', 0, 0],
    ['Kanaal Verlichting', '', 0, 0],
    ['Kanaal Wonen', '', 0, 0],
  ]);
});

test('pictures that were sent together share a group, and a reply quotes one of them', async () => {
  // Jamila's conversation has the newest message, so it is the first of the list.
  const messages = await sanne.messages((await list())[0].Id);
  const pictures = messages.filter((message) => message.GroupImageGUID);
  expect(pictures).toHaveLength(7);
  expect(new Set(pictures.map((message) => message.GroupImageGUID)).size).toBe(1);
  const quote = { ReplyMsgUser: 'Jamila Bakkali', ReplyMsgFileURL: pictures[0].LQFileURL };
  expect(messages).toContainEqual(expect.objectContaining({ ReplyMsgGUID: pictures[0].Id, ...quote }));
});
