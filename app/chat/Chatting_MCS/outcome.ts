// The chat's actions do not fail: what goes wrong stands in `Result` and `ErrorMessage`.
import { LocalGeneralSetting_GetGenericCommsErrorMessage } from '#app/libraries/DOvuri_Lib/settings';
import { CommunicationFailure, caught, logError, type Outcome, trace, UserException } from '#app/platform';
import { tellUnanswered } from './arrivals';

export const ConversationException = 'Chatting_MCS.ConversationException';
export const ConversationMessageException = 'Chatting_MCS.ConversationMessageException';

interface Treatment {
  /** Failures that are no fault, such as a refusal: they are not logged. User exceptions unless given. */
  isExpected?(error: Error): boolean;
  /** What the user reads; the failure's own message unless given. */
  textFor?(error: Error): string | Promise<string>;
  /** It changes what others see: whoever asked for it must see the same, also when the answer got lost. */
  isChange?: boolean;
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
  {
    isExpected = (error) => error instanceof UserException,
    textFor = inUsersWords,
    isChange = false,
  }: Treatment = {},
): Promise<T & Outcome> {
  try {
    await steps(outputs);
    return { ...outputs, Result: true, ErrorMessage: '' };
  } catch (failure) {
    const error = caught(failure);
    trace(source, error.name);
    if (!isExpected(error)) logError(source, error);
    if (isChange && error instanceof CommunicationFailure) tellUnanswered();
    return { ...outputs, Result: false, ErrorMessage: await textFor(error) };
  }
}

/** For pushes: the server itself has sent them, so even a refusal is a fault. */
export const loggingAll: Treatment = { isExpected: () => false };
