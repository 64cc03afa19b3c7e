import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { LocalConversationMessageWrapper_Delete } from '../../Chatting_MCS/deleting';
import { ApplicationId } from '../application';

/** Deletes a file with its message. Answers whether it has gone; the user is told why it has not. */
export async function deleteFile(file: {
  LocalConversationMessageId: string;
  LocalConversationId: number;
  DesktopApplicationId: string;
}): Promise<boolean> {
  return isAccepted(await LocalConversationMessageWrapper_Delete({ ...file, ApplicationId }));
}
