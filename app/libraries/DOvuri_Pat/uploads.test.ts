// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { useTransport } from '#app/platform/calls/serverCall';
import { holdFile } from '#app/platform/phone/files';
import { closeMessage, messageShown } from '#app/platform/screens/messages';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { GetMultiImages } from './images';
import { Upload_GetFileURI, Upload_SendFile } from './uploads';

/**
 * Vitest lifts `vi.mock` above the imports, so the stubs that its factories use must be lifted
 * too. One object serves the mocked modules, and each test sets the answers it needs.
 */
const phone = vi.hoisted(() => ({ startUpload: vi.fn(), writeFile: vi.fn(), pickPictures: vi.fn() }));
vi.mock('#app/platform/phone/transfer', () => ({ ...phone, isTransferAvailable: () => true }));
vi.mock('#app/platform/phone/camera', () => phone);
vi.mock('#app/platform/phone/images', () => ({ resizeImage: async () => new Blob(['small']) }));
// Keeps the real module for `holdFile`, with `writeFile` replaced.
vi.mock('#app/platform/phone/files', async (original) => ({ ...(await original<object>()), ...phone }));

// `Upload_GetFileURI` looks the white list up by this code, so the row must exist before a picture
// can be recognised. The transport gives the same reply to every call; `URL_Get` takes the module
// name from it.
beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  const TextValue = 'image/jpeg, image/png';
  await LocalGeneralSetting.create(LocalGeneralSettingRec({ Code: 'KOVAIMGMIMEWHITELIST', TextValue }));
  useTransport(async () => ({ status: 200, text: '{"outputs":{"eSpaceName":"DOvuri_Pat"}}' }));
});
// A message left by an earlier test would otherwise satisfy the check on `messageShown`.
beforeEach(closeMessage);

test('sending ends when the transfer has started, and hands it over', async () => {
  // This promise never settles, so the test would time out if `Upload_SendFile` waited for the
  // transfer to end.
  const Transfer = { done: new Promise(() => {}) };
  phone.startUpload.mockReturnValue(Transfer);
  const file = { FileName: 'a.pdf', MimeType: 'application/pdf', FileURI: 'file:///a.pdf' };
  const sent = await Upload_SendFile({ ...file, CSURL: '/Chat', GUID: '1', Upload_StructList: [] });
  expect(sent).toEqual({ Result: true, ErrorMessage: '', Transfer });
  // A partial match, as the headers also hold the file's name, type and user.
  // `SkipPushNotification` was not given: its default `false` travels as text.
  expect(phone.startUpload.mock.calls[0][0]).toMatchObject({
    address: `https://${location.hostname}/DOvuri_Pat/rest/DideDovor/Chomp`,
    file: 'file:///a.pdf',
    headers: { CSURL: '/Chat', GUID: '1', SkipPushNotification: 'false' },
  });
});

test('content gets a file of its own on the phone, pictures a smaller one', async () => {
  phone.writeFile.mockImplementation(async (name: string) => ({ code: '0', message: '', value: name }));
  const write = (MimeType: string) =>
    Upload_GetFileURI({ FileContent: new Blob(['as it was']), FileName: 'foto.jpg', MimeType });
  // The capitals in `image/JPEG` check that the white list, written in small letters, matches
  // regardless of case. The stubbed resize gives "small", so the content shows which of the two
  // files went through it.
  const [picture, document] = [await write('image/JPEG'), await write('application/pdf')];
  expect([await picture.FileContent.text(), await document.FileContent.text()]).toEqual([
    'small',
    'as it was',
  ]);
  // Both files are called foto.jpg and the stub returns the name it was given, so the addresses
  // differ only through the random prefix.
  expect(picture.FileURI).not.toBe(document.FileURI);

  // A code other than "0" is an error, and the absent `value` becomes an empty `FileURI`.
  phone.writeFile.mockResolvedValue({ code: 'failed', message: 'Het toestel is vol.' });
  const refused = await write('image/jpeg');
  expect(refused).toMatchObject({ IsError: true, ErrorMessage: 'Het toestel is vol.', FileURI: '' });
});

test('of the picked pictures those that may be sent are handed over, and the user hears of the others', async () => {
  const picture = (name: string, type: string, size: number) =>
    holdFile(new Blob([new Uint8Array(size)], { type }), name);
  // lamp.webp has a type that is not accepted and kast.jpg is one byte over 1 MB. stoel.jpg passes
  // both checks but comes third where two are allowed, so bank.jpg and tafel.jpg remain.
  const value = [
    picture('bank.jpg', 'image/jpeg', 10),
    picture('lamp.webp', 'image/webp', 10),
    picture('kast.jpg', 'image/jpeg', 1024 * 1024 + 1),
    picture('tafel.jpg', 'image/jpeg', 10),
    picture('stoel.jpg', 'image/jpeg', 10),
  ];
  phone.pickPictures.mockResolvedValue({ code: '0', message: '', value });
  const wishes = { NumberOfFilesSelected: 8, AcceptedMimes: 'image/jpeg', MaxSizeImage: 1 };
  const { FilesSelected, FilesStructure } = await GetMultiImages(wishes);
  expect(phone.pickPictures).toHaveBeenCalledWith(2, expect.anything());
  expect([FilesSelected, FilesStructure.map(({ Name }) => Name)]).toEqual([true, ['bank.jpg', 'tafel.jpg']]);
  expect(messageShown()).toContain('Niet alle afbeeldingen');
});
