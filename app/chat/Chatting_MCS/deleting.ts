/*
 * Asks the server to delete a message, writes its answer into the local tables and then tells the
 * listeners which conversation has changed. Each step waits for the one before, so listeners that
 * read the tables find the answer written, and a step that throws keeps the later ones from
 * running.
 */
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { storeAnswer } from './answers';
import { tellChanged } from './arrivals';
import { ConversationMessageException, outcomeOf } from './outcome';
import { ConversationMessageWrappers_Delete } from './serverActions';

interface Deletion {
  LocalConversationMessageId: string;
  LocalConversationId: number;
  ApplicationId: string;
  DesktopApplicationId: string;
}

/** Deletes a message for everybody. Its place in the conversation stays, with a text that says so. */
export const LocalConversationMessageWrapper_Delete = ({
  LocalConversationMessageId: ConversationMessageId,
  LocalConversationId: ConversationId,
  ...applications
}: Deletion) =>
  outcomeOf(
    'LocalConversationMessageWrapper_Delete',
    {},
    async () => {
      const wish = { ConversationMessageId, ConversationId, ...applications };
      const answer = await ConversationMessageWrappers_Delete(wish);
      // Passed on without details of the call, so no read marks are settled and no marker is
      // moved.
      await storeAnswer(mustBeAccepted(answer, ConversationMessageException));
      tellChanged(ConversationId);
    },
    { isChange: true },
  );
