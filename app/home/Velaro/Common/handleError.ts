import { failureText } from '#app/libraries/DOvuri_Lib/failures';
import { CommunicationFailure, ServerFailure, trace, UserException } from '#app/platform';
import { showError, showFailure } from '#app/platform/screens/messages';
import { Transition, visit } from '#app/platform/screens/navigation';
import { Entry_Open } from '../entry/entry';

/** Before the first sync there are no settings to read a text from. */
const plainTexts = {
  general: 'Er ging iets mis. Probeer het zo nog eens.',
  communication: 'Er is geen verbinding. Controleer je internet en probeer het nog eens.',
};

const offerUpdate = (IsMandatory: boolean) => async () =>
  (await import('../UpdateFlow/offerUpdate')).offerUpdate(IsMandatory);
/** What these exceptions lead to instead of a message. */
const roads: Record<string, (() => Promise<void>) | undefined> = {
  'Velaro.NewMandatoryAppVersionDetected': offerUpdate(true),
  'Velaro.NewAppVersionDetected': offerUpdate(false),
};

/** Where every failure ends that no handler treated: logged once, told once. The splash leads on after it. */
export async function handleError(error: Error): Promise<void> {
  trace('Common', error.name);
  try {
    await treat(error);
  } finally {
    if (visit.screen?.address === '/Velaro/Splash_Custom') await Entry_Open(Transition.fade);
  }
}

async function treat(error: Error): Promise<void> {
  if (error instanceof UserException) {
    const road = roads[error.exception];
    if (road) return road();
    if (error.message) showError(error.message);
    return;
  }
  const text = await failureText('Common', error);
  if (error instanceof ServerFailure && error.code !== 'fault') showFailure(error.message, error);
  else
    showFailure(
      text || (error instanceof CommunicationFailure ? plainTexts.communication : plainTexts.general),
      error,
    );
}
