import { afterAll, beforeAll, expect, test } from 'vitest';
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { nullDateTime } from '#app/platform';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../settings/demo';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { applications, type ChatPhone, chatPhone } from './testing';

const server = startTestServer();
afterAll(server.close);

let sanne: ChatPhone;
let jamila: ChatPhone;
let daan: ChatPhone;
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  sanne = await chatPhone(server, demoUsers.sanne);
  jamila = await chatPhone(server, demoUsers.jamila);
  daan = await chatPhone(server, demoUsers.daan);
});

const wish = {
  ...{ LocalConversationId: 0, ConversationTypeId: 0, UserShortInfoList: [], UserIdsToDeleteList: [] },
  ...{ ConversationTitle: '', StoreId: demoStores.utrecht, SessionGUID: '', IsImageToBeDeleted: false },
  ...applications,
};
const person = (LocalUserId: number, UserDisplayName = 'Iemand') => ({
  ...{ LocalUserId, UserDisplayName, UserAvatar: new Uint8Array(), MimeType: '', DepartmentChannels: '' },
});

test('two people write, read and answer each other', async () => {
  const started = await sanne.app.LocalConversation_StartOrChange({
    ...wish,
    ConversationTypeId: ConversationType.oneOnOne,
    UserShortInfoList: [person(demoUsers.jamila)],
  });
  expect(started).toMatchObject({ Result: true, ErrorMessage: '' });
  const id = started.LocalConversationId_CreatedOrUpdated;
  expect(await sanne.conversation(id)).toMatchObject({ Name: 'Jamila Bakkali', IsActive: false });

  expect(await sanne.say(id, 'Zijn de lampen er?')).toMatchObject({ Result: true });
  expect(await sanne.conversation(id)).toMatchObject({ LastMessage: 'Zijn de lampen er?', IsActive: true });
  await jamila.receiveAll();
  expect(await jamila.conversation(id)).toMatchObject({
    ...{
      Name: 'Sanne Vermeer',
      LastMessage: 'Zijn de lampen er?',
      NumberOfUnreadMessages: 1,
      IsActive: true,
    },
  });
  await jamila.read(id);
  expect(await jamila.conversation(id)).toMatchObject({ NumberOfUnreadMessages: 0 });

  await sanne.syncMessages(id);
  await sanne.receiveAll();
  expect(await sanne.messages(id)).toMatchObject([{ MessageStatusId: MessageStatus.read, IsSynced: true }]);
  void nullDateTime;
  void daan;
});
