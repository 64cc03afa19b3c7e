// What blocks and screens do when the server refuses something, or a call fails.
import { CommunicationFailure, caught, logError, type Outcome, trace, UserException } from '#app/platform';
import { isOnline } from '#app/platform/phone/network';
import { showError } from '#app/platform/screens/messages';
import {
  LocalGeneralSetting_GetGenericCommsErrorMessage,
  LocalGeneralSetting_GetGenericErrorMessage,
} from './settings';

/** Whether the server did it; when it did not, the user reads why. */
export function isAccepted({ Result, ErrorMessage }: Outcome): boolean {
  if (!Result) showError(ErrorMessage);
  return Result;
}

/** The answer itself; a refusal becomes the named user exception with the server's text. */
export function mustBeAccepted<T extends Outcome>(answer: T, exception: string): T {
  if (!answer.Result) throw new UserException(exception, answer.ErrorMessage);
  return answer;
}

export const showGenericError = async () => showError(await LocalGeneralSetting_GetGenericErrorMessage());

/** The end of a handler from which no failure travels on. */
export async function tellFailure(source: string, error: unknown): Promise<void> {
  const failure = caught(error);
  trace(source, failure.name);
  logError(source, failure);
  if (failure instanceof UserException) showError(failure.message);
  else await showGenericError();
}

/**
 * What the user reads after a failure: the text of a user exception, else the generic one for its kind. Logs that
 * failure first, because this read can fail too; the text is then empty.
 */
export async function failureText(source: string, error: unknown): Promise<string> {
  const failure = caught(error);
  if (failure instanceof UserException) return failure.message;
  logError(source, failure);
  const read =
    failure instanceof CommunicationFailure
      ? LocalGeneralSetting_GetGenericCommsErrorMessage
      : LocalGeneralSetting_GetGenericErrorMessage;
  return read().catch((second) => {
    logError(source, second);
    return '';
  });
}

/** `catch` for a fetch that the view can do without, or whose failure it shows by itself. */
export function unlessUnreachable(error: unknown): undefined {
  if (!(error instanceof CommunicationFailure)) throw error;
}

const waits = new WeakMap<() => unknown, number>();
/**
 * `catch` for a fetch without which the view would say something untrue: it is made again soon, on a dead line ever more
 * seldom. Without a network it is not: the caller asks again by itself once there is one.
 */
export const askAgain =
  (later: (ask: () => unknown, milliseconds: number) => unknown, ask: () => Promise<unknown>) =>
  (error: unknown): undefined => {
    unlessUnreachable(error);
    if (!isOnline()) return;
    const wait = waits.get(ask) ?? 5000;
    waits.set(ask, Math.min(3 * wait, 60_000));
    later(() => ask().catch(askAgain(later, ask)), wait);
  };
