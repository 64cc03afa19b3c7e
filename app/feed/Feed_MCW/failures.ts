// What the feed's blocks do with a failure.
import { LocalGeneralSetting_GetGenericErrorMessage } from '#app/libraries/DOvuri_Lib/settings';
import { CommunicationFailure, caught, logError, trace } from '#app/platform';
import { isOnline } from '#app/platform/phone/network';
import { showError } from '#app/platform/screens/messages';

export const showGenericError = async () => showError(await LocalGeneralSetting_GetGenericErrorMessage());

/** For a handler that guards its own work. */
export async function tellFailure(source: string, error: unknown): Promise<void> {
  trace(source, caught(error).name);
  logError(source, error);
  await showGenericError();
}

/** For a fetch whose failure the view shows by itself, or nobody needs to know. */
export function unlessUnreachable(error: unknown): void {
  if (!(error instanceof CommunicationFailure)) throw error;
}

/** Without a network the band under the header has said it all. */
export function unlessOffline(error: unknown): void {
  if (isOnline()) throw error;
  unlessUnreachable(error);
}
