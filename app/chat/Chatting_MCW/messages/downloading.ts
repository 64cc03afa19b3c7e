// Saves the file of a message on the phone.
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Platform_IsiOS } from '#app/libraries/DOvuri_Lib/platform';
import { openBrowser } from '#app/platform/phone/browser';
import { buildInfo, systemVersion } from '#app/platform/phone/buildInfo';
import { isNative } from '#app/platform/phone/platform';
import { showError, showSuccess } from '#app/platform/screens/messages';
import { DownloadAndSave_ImageGivenUrl, DownloadAndSave_MultiImage } from '../../Chatting_MCS/images';
import { GetLocalConversationMessageById } from '../../Chatting_MCS/queries';
import type { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { ApplicationId } from '../application';
import { Download_GetChatDownloadPreviewLink } from '../serverActions';
import { GetLocalConversationMessagesByGroupImageGUID } from './queries';

/** A picture that belongs to a group brings the whole group. */
export async function Handler_DownloadImage(
  LocalMessageConversationId: string,
  GroupImageId: string,
): Promise<void> {
  // For a group the first picture that has a file address answers for all of them, and the message
  // id is not used. The query behind it leaves out pictures that are deleted or still waited for.
  const message = GroupImageId
    ? (await GetLocalConversationMessagesByGroupImageGUID(GroupImageId)).find(({ FileURL }) => FileURL)
    : await GetLocalConversationMessageById(LocalMessageConversationId);
  // Covers both a message that was not found and one without a file, before either route is tried.
  if (!message?.FileURL) return showError('Het bestand kan niet worden opgeslagen');
  if (await savesThroughBrowser()) return openDownloadPage(message);
  // The message's own group decides here, not the `GroupImageId` that was passed in. A picture
  // looked up by its own id therefore still brings its whole group.
  const answer = await (message.GroupImageGUID
    ? DownloadAndSave_MultiImage(message.GroupImageGUID)
    : DownloadAndSave_ImageGivenUrl(message.FileURL));
  if (!isAccepted(answer)) return;
  // Every type other than an image is announced as a document.
  showSuccess(`${message.MessageTypeId === MessageType.image ? 'Afbeelding' : 'Document'} gedownload`);
}

/** Android from version 10 on. In a browser the app downloads by itself: a window opened this late is blocked. */
const savesThroughBrowser = async (): Promise<boolean> =>
  isNative() && !Platform_IsiOS() && Number((await systemVersion()).value) >= 10;

/**
 * The three file fields are taken out by name, and `message` holds the rest of the record. Without
 * build information the page gets no deep link, but it is still asked for and opened.
 */
async function openDownloadPage({ FileURL, FileName, MimeType, ...message }: LocalConversationMessageRec) {
  const { value: build } = await buildInfo();
  const { FilePreviewDownloadURL } = await Download_GetChatDownloadPreviewLink({
    FileURL,
    FileName,
    MimeType,
    IsImage: message.MessageTypeId === MessageType.image,
    BaseDeeplink: build ? `${build.PackageName}://${ApplicationId}` : '',
    LocalConversationId: message.ConversationId,
    gGUID: message.GroupImageGUID,
  });
  // A failure to open is read from the answer's code: anything but '0' shows the message that came
  // with it.
  const opened = await openBrowser(FilePreviewDownloadURL, 'system');
  if (opened.code !== '0') showError(opened.message);
}
