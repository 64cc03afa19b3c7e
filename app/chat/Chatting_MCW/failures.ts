// Some of the chat's actions mark in their `ErrorMessage` that the server was not reached.
import { LocalGeneralSetting_GetGenericCommsErrorMessage } from '#app/libraries/DOvuri_Lib/settings';
import { showError } from '#app/platform/screens/messages';

export const isUnreached = (ErrorMessage: string): boolean => ErrorMessage.startsWith('[COMMERROR]');

export const showReason = async (ErrorMessage: string) =>
  showError(
    isUnreached(ErrorMessage) ? await LocalGeneralSetting_GetGenericCommsErrorMessage() : ErrorMessage,
  );
