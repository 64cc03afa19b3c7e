// Which way a file takes to the phone, by the kind of phone.
import { beforeEach, expect, test, vi } from 'vitest';
import { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { Handler_DownloadImage } from './downloading';

/**
 * The mock factories below run before the rest of this module, so the state they read has to be
 * hoisted along with them. Each test overwrites the fields, and `did` collects the calls in order.
 */
const phone = vi.hoisted(() => ({ isIOS: false, version: '', message: {}, did: [] as string[] }));
/**
 * Makes a fake that logs its label and its first argument only. The one answer has to suit two
 * callers: `openDownloadPage` looks for code '0', and `isAccepted` must let it pass before the
 * success message comes.
 */
const did = vi.hoisted(() => (what: string) => (value: string) => {
  phone.did.push(`${what} ${value}`);
  return { code: '0', Result: true };
});
vi.mock('#app/libraries/DOvuri_Lib/platform', () => ({ Platform_IsiOS: () => phone.isIOS }));
vi.mock('#app/platform/phone/platform', async (original) => ({
  ...(await original<object>()),
  isNative: () => true,
}));
vi.mock('#app/platform/phone/buildInfo', () => ({
  systemVersion: () => ({ value: phone.version }),
  buildInfo: () => ({ value: { PackageName: 'nl.vora.velaro' } }),
}));
vi.mock('#app/platform/phone/browser', () => ({ openBrowser: did('opened') }));
vi.mock('#app/platform/screens/messages', () => ({ showError: did('error'), showSuccess: did('said') }));
vi.mock('../../Chatting_MCS/images', () => ({
  DownloadAndSave_MultiImage: did('saved group'),
  DownloadAndSave_ImageGivenUrl: did('saved'),
}));
vi.mock('../../Chatting_MCS/queries', () => ({ GetLocalConversationMessageById: () => phone.message }));
vi.mock('../serverActions', () => ({
  // Puts the deep link into the address, so that the expected text proves how the link was built
  // from the package name.
  Download_GetChatDownloadPreviewLink: ({ BaseDeeplink = '' }) => ({
    FilePreviewDownloadURL: `page for ${BaseDeeplink}`,
  }),
}));
beforeEach(() => {
  phone.did = [];
});

test.each([
  ['Android', '10', {}, ['opened page for nl.vora.velaro://Velaro']],
  ['Android', '9', {}, ['saved a.jpg', 'said Afbeelding gedownload']],
  ['Android', '10.0.1', { MessageTypeId: MessageType.document }, ['saved a.jpg', 'said Document gedownload']],
  ['iOS', '17', { GroupImageGUID: 'g' }, ['saved group g', 'said Afbeelding gedownload']],
  ['iOS', '17', { FileURL: '' }, ['error Het bestand kan niet worden opgeslagen']],
])('%s %s, %o', async (system, version, more, expected) => {
  // `more` comes last, so a row of the table can replace the file and the type.
  const message = LocalConversationMessageRec({
    FileURL: 'a.jpg',
    MessageTypeId: MessageType.image,
    ...more,
  });
  Object.assign(phone, { isIOS: system === 'iOS', version, message });
  await Handler_DownloadImage('m', '');
  // Comparing the whole log also proves that no second route was taken and no further message
  // shown.
  expect(phone.did).toEqual(expected);
});
