// A start that fails: the page says so in place of the app. Plain elements, because nothing else may work.
import { PhoneFull, UserException } from '../failures';
import { logError } from '../log';
import { isOnline, onNetworkChange } from '../phone/network';
import { onResume } from '../phone/platform';
import { hideSplash } from '../phone/splash';
import { runtimeText } from './runtimeTexts';

/** What failed: the app's files, the phone's own data, or anything else. */
export type StartFailure = 'Resources' | 'DataModel' | 'Generic';

/**
 * Each call logs its error, but only the first builds a page: a later failure leaves the earlier
 * text standing.
 */
export function showStartError(failure: StartFailure, error: unknown): void {
  logError('start', error);
  if (document.querySelector('.start-error')) return;
  const page = document.createElement('div');
  page.className = 'start-error';
  page.setAttribute('role', 'alert');
  const again = document.createElement('button');
  again.className = 'button';
  again.textContent = 'Opnieuw proberen';
  again.onclick = () => location.reload();
  const isFull = error instanceof PhoneFull;
  // These two kinds carry their own wording. Others are looked up by key, so 'DataModel' reads
  // 'AppInitError.DataModel'; a key without a text gives an empty line.
  const text =
    isFull || error instanceof UserException ? error.message : runtimeText(`AppInitError.${failure}`);
  page.append(line(text), again);
  if (failure === 'Resources' && !isOnline()) {
    // The line is placed by the button's position, so the button can go only afterwards. Here the
    // return of the network reloads the page instead.
    again.before(line('Je bent offline. Zodra er verbinding is, gaat de app verder.'));
    again.remove();
    onNetworkChange(() => location.reload());
  }
  if (isFull) {
    again.before(line('Maak ruimte en kom dan hier terug: de app gaat dan verder waar je was.'));
    again.before(line('Is er ruimte genoeg? Start je telefoon dan opnieuw op.'));
    onResume(() => location.reload());
  }
  // The page is in the document before the splash goes, so nothing blank shows between them.
  document.body.append(page);
  void hideSplash();
}

/**
 * Set as textContent, so markup in an error's message shows as plain characters.
 */
function line(text: string) {
  const made = document.createElement('p');
  made.textContent = text;
  return made;
}
