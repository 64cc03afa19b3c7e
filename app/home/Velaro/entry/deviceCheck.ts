import { currentUserId, logError } from '#app/platform';
import { isDeviceBroken } from '#app/platform/phone/deviceIntegrity';
import { showAlert } from '#app/platform/phone/dialogs';
import { exitApp } from '#app/platform/phone/platform';
import { LogSecurityException } from '../serverActions';

const message =
  'De beveiliging van deze telefoon is aangepast. Daardoor zijn gegevens van collega’s hier niet veilig. Gebruik Velaro op een andere telefoon.';

/** Ends the app on a phone without its own protection, where the build asks for that. Answers whether it goes on. */
export async function isDeviceSafe(): Promise<boolean> {
  if (!import.meta.env.VITE_REFUSES_ROOTED) return true;
  const { value: isBroken } = await isDeviceBroken();
  if (!isBroken) return true;
  if (currentUserId()) {
    const report = { ExceptionMessage: 'The app was opened on a rooted phone.' };
    LogSecurityException(report).catch((error) => logError('isDeviceSafe', error));
  }
  await showAlert(message, { title: 'Velaro opent hier niet', button: 'Sluiten' });
  await exitApp(); // an iPhone lets no app close itself: there it stays on the splash
  return false;
}
