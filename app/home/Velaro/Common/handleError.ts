import {
  LocalGeneralSetting_GetGenericCommsErrorMessage,
  LocalGeneralSetting_GetGenericErrorMessage,
} from '#app/libraries/DOvuri_Lib/settings';
import { CommunicationFailure, logError, ServerFailure, trace, UserException } from '#app/platform';
import { MessageKind, showError, showMessage } from '#app/platform/messages';
import { visit } from '#app/platform/navigation';
import { Entry_Open } from '../entry';

const plainTexts = {
  general: 'Er ging iets mis. Probeer het zo nog eens.',
  communication: 'Er is geen verbinding. Controleer je internet en probeer het nog eens.',
};

/** What named user exceptions lead to instead of a message, such as a new version of the app. */
const roads = new Map<string, (exception: UserException) => unknown>();
export const leadOn = (exception: string, road: (exception: UserException) => unknown) =>
  roads.set(exception, road);

/** The server says that nobody is signed in: the sign-in renews itself, or ends. Answers whether the user can go on. */
let renewSignIn = async () => false;
export const whenNotSignedIn = (renew: () => Promise<boolean>) => {
  renewSignIn = renew;
};
export const notSignedIn = () => renewSignIn();

async function settingText(read: () => Promise<string>, plain: string): Promise<string> {
  try {
    return (await read()) || plain; // before the first sync there are no settings
  } catch (error) {
    logError('Common', error);
    return plain;
  }
}

/** Where every failure ends that no handler treated: logged once, told once. The splash leads on after it. */
export async function handleError(error: Error): Promise<void> {
  const isLedOn = error instanceof UserException && roads.has(error.exception);
  await tell(error);
  if (visit.screen?.address === '/Velaro/Splash_Custom' && !isLedOn) await Entry_Open();
}

async function tell(error: Error): Promise<void> {
  trace('Common', error.name);
  if (error instanceof UserException) {
    const road = roads.get(error.exception);
    if (road) await road(error);
    else if (error.message) showError(error.message);
    return;
  }
  if (error instanceof ServerFailure && error.code === 'not-signed-in') {
    if (await notSignedIn())
      showMessage('Je bent opnieuw aangemeld. Probeer het nog eens.', MessageKind.info);
    return;
  }
  if (error instanceof CommunicationFailure) {
    return showError(
      await settingText(LocalGeneralSetting_GetGenericCommsErrorMessage, plainTexts.communication),
    );
  }
  logError('Common', error);
  const isTold = error instanceof ServerFailure && error.code !== 'fault';
  showError(
    isTold
      ? error.message
      : await settingText(LocalGeneralSetting_GetGenericErrorMessage, plainTexts.general),
  );
}
