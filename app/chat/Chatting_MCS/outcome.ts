// The chat's actions do not fail: what goes wrong stands in `Result` and `ErrorMessage`.
import { LocalGeneralSetting_GetGenericCommsErrorMessage } from '#app/libraries/DOvuri_Lib/settings';
import { CommunicationFailure, caught, logError, trace, UserException } from '#app/platform';

export const ConversationException = (message: string) =>
  new UserException('Chatting_MCS.ConversationException', message);
export const ConversationMessageException = (message: string) =>
  new UserException('Chatting_MCS.ConversationMessageException', message);
export const isConversationMessageException = (error: Error): boolean =>
  error instanceof UserException && error.exception === 'Chatting_MCS.ConversationMessageException';

interface Treatment {
  /** Failures that are no fault, such as a refusal: they are not logged. User exceptions unless given. */
  isExpected?(error: Error): boolean;
  /** What the user reads; the failure's own message unless given. */
  textFor?(error: Error): string | Promise<string>;
}

/** A missing connection has no Dutch text of its own. */
const inUsersWords = async (error: Error) =>
  (error instanceof CommunicationFailure && (await LocalGeneralSetting_GetGenericCommsErrorMessage())) ||
  error.message;

/** Runs the steps of an action. They may fill the outputs as they go: what is there before a failure is answered. */
export async function outcomeOf<T extends object>(
  source: string,
  outputs: T,
  steps: (outputs: T) => Promise<unknown>,
  { isExpected = (error) => error instanceof UserException, textFor = inUsersWords }: Treatment = {},
): Promise<T & { Result: boolean; ErrorMessage: string }> {
  try {
    await steps(outputs);
    return { ...outputs, Result: true, ErrorMessage: '' };
  } catch (failure) {
    const error = caught(failure);
    trace(source, error.name);
    if (!isExpected(error)) logError(source, error);
    return { ...outputs, Result: false, ErrorMessage: await textFor(error) };
  }
}

/** A server's refusal becomes the module's exception with the server's text. */
export function accept<T extends { Result: boolean; ErrorMessage: string }>(
  answer: T,
  refusal: (message: string) => UserException,
): T {
  if (!answer.Result) throw refusal(answer.ErrorMessage);
  return answer;
}

/** For pushes: the server itself has sent them, so even a refusal is a fault. */
export const loggingAll: Treatment = { isExpected: () => false };
