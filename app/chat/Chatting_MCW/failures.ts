// What the chat's actions answer as `ErrorMessage` when they fail.
import { LocalGeneralSetting_GetGenericCommsErrorMessage } from '#app/libraries/DOvuri_Lib/settings';
import { showError } from '#app/platform/screens/messages';

export const isUnreached = (ErrorMessage: string): boolean => ErrorMessage.startsWith('[COMMERROR]');

export const showFailure = async (ErrorMessage: string) =>
  showError(
    isUnreached(ErrorMessage) ? await LocalGeneralSetting_GetGenericCommsErrorMessage() : ErrorMessage,
  );
