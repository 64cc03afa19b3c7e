import { showError } from '#app/platform/screens/messages';
import { LocalConversationMessageWrapper_Delete } from '../../Chatting_MCS/deleting';
import { ApplicationId } from '../application';

/** Deletes a file with its message. Answers whether it has gone; the user is told why it has not. */
export async function deleteFile(file: {
  LocalConversationMessageId: string;
  LocalConversationId: number;
  DesktopApplicationId: string;
}): Promise<boolean> {
  const { Result, ErrorMessage } = await LocalConversationMessageWrapper_Delete({
    ...file,
    ApplicationId,
  });
  if (!Result) showError(ErrorMessage);
  return Result;
}
