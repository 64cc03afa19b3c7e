// Several files sent in one go, by a phone that loses its connection or its user halfway.
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Attachment } from '#app/chat/Chatting_MCW/attachments/sending';
import { FileStructureRec } from '#app/chat/Chatting_MCW/records';
import { startTestServer } from '../core/testing';
import '../features';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { startGroup } from './groups';
import { Message } from './tables';

/** The transfer itself belongs to the browser. */
const upload = vi.hoisted(() => vi.fn());
vi.mock('#app/libraries/DOvuri_Pat/uploads', async (original) => ({
  ...(await original<object>()),
  Upload_SendFile: upload,
}));

const server = startTestServer();
afterAll(server.close);
const load = async () => ({
  ...(await import('#app/chat/Chatting_MCW/attachments/sending')),
  ...(await import('#app/chat/Chatting_MCW/attachments/running')),
  ...(await import('#app/chat/Chatting_MCS/tables')),
});
let phone: Awaited<ReturnType<typeof load>>;
beforeAll(async () => {
  await makeDemoUsers();
  phone = (await server.person(demoUsers.sanne, load)).app;
});

async function batchOfThree() {
  const wish = { ConversationTitle: 'Etalage', userIds: [demoUsers.jamila] };
  const { id } = await startGroup(demoUsers.sanne, demoStores.utrecht, wish);
  const files: Attachment[] = ['een', 'twee', 'drie'].map((name) =>
    FileStructureRec({
      Uri: `picked://${name}`,
      FileName: `${name}.jpg`,
      MimeType: 'image/jpeg',
      Message: name,
    }),
  );
  upload.mockReset().mockResolvedValue(started);
  return {
    id,
    files,
    send: () =>
      phone.sendAttachments(files, {
        LocalConversationId: id,
        IsFirstMessage: false,
        DesktopApplicationId: 'KOVA',
      }),
    announced: () =>
      Message.rows((q) => q.where('ConversationId', '=', id).where('FileName', '<>', '').orderBy('Id')),
  };
}
const started = { Result: true, ErrorMessage: '' };

test('sent again after a failure, nothing goes twice and the pictures stay one group in their order', async () => {
  const { id, files, send, announced } = await batchOfThree();
  files[2].CropImageURIToSend = 'picked://cropped';
  await phone.LocalConversationDraftMessage.create({ Id: id, Message: 'een' });
  upload.mockResolvedValueOnce(started).mockResolvedValueOnce({ Result: false, ErrorMessage: 'Mislukt' });
  await expect(send()).rejects.toThrow('Mislukt');
  expect(await phone.LocalConversationDraftMessage.count()).toBe(1);

  await send();
  const messages = await announced();
  const [first, second, third] = messages.map(({ GUID }) => GUID);
  expect(messages.map((one) => [one.Message, one.GroupImageGUID, one.RowNumber])).toEqual(
    ['een', 'twee', 'drie'].map((caption, i) => [caption, first, i + 1]),
  );
  expect(upload.mock.calls.map(([{ GUID, FileURI }]) => [GUID, FileURI])).toEqual([
    [first, 'picked://een'],
    [second, 'picked://twee'],
    [second, 'picked://twee'],
    [third, 'picked://cropped'],
  ]);
  expect(await phone.LocalConversationDraftMessage.count()).toBe(0);
});

test('a logout between two files leaves the others unsent', async () => {
  const { send, announced } = await batchOfThree();
  upload.mockImplementationOnce(() => {
    phone.endAttachmentRuns();
    return started;
  });
  await expect(send()).rejects.toMatchObject({ name: 'DroppedAnswer' });
  expect((await announced()).map((one) => one.Message)).toEqual(['een']);
});

test('what is typed while a batch goes on stays as the draft', async () => {
  const { id, send } = await batchOfThree();
  upload.mockImplementationOnce(async () => {
    await phone.LocalConversationDraftMessage.createOrUpdate({ Id: id, Message: 'En nog iets' });
    return started;
  });
  await send();
  expect(await phone.LocalConversationDraftMessage.rows()).toEqual([{ Id: id, Message: 'En nog iets' }]);
});
