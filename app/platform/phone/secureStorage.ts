// Small secrets, kept by the phone's own safe.
import { UserException } from '../failures';
import { logError } from '../log';
import { clientVariables } from '../records/clientVariables';
import { now } from '../records/dateTime';
import { dateTime, list, type RecordOf, record, text } from '../records/records';
import { SecureStorage } from './plugins';
import { isVisible } from './visibility';

/** A silent push starts the app on a locked iPhone too. */
const afterFirstUnlockOnThisPhone = 3;

/** The safe of some phones is busy now and then. */
const inSafe = <T>(step: () => Promise<T>): Promise<T> =>
  step().catch(() => new Promise((later) => setTimeout(later, 300)).then(step));

const FailureRec = record('SafeFailure', { Name: text, Since: dateTime });
const kept = clientVariables('safe', { Failures: list(FailureRec) });

/** With the store's key go drafts and photos that were not sent: a safe gets this long to come round. */
const patience = 5 * 60_000;
/** Two bad moments that are further apart have nothing to do with each other. */
const memory = 60 * 60_000;
const ageOf = ({ Since }: RecordOf<typeof FailureRec>) => Date.now() - Date.parse(Since);
kept.Failures = kept.Failures.filter((failure) => ageOf(failure) < memory);
/** As this start found it, so that no secret is given up halfway. */
const lost = kept.Failures.filter((failure) => ageOf(failure) > patience).map(({ Name }) => Name);

function noteFailure(Name: string) {
  if (!kept.Failures.some((failure) => failure.Name === Name))
    kept.Failures = [...kept.Failures, { Name, Since: now() }];
}
function noteSuccess(name: string) {
  kept.Failures = kept.Failures.filter(({ Name }) => Name !== name);
}

/** A safe that fails costs a start of the app. What it has refused for some minutes is given up: undefined. */
function giveUp(name: string, error: unknown): undefined {
  logError('safe', error);
  const isLocked = !isVisible(); // a push has started the app, and nobody has opened the phone yet
  if (lost.includes(name) && !isLocked) return;
  if (!isLocked) noteFailure(name);
  throw new UserException(
    'Velaro.SafeException',
    'Je telefoon geeft de gegevens van de app nu niet vrij. Wacht vijf minuten en probeer het dan opnieuw.',
  );
}

export async function readSecret(name: string): Promise<string | undefined> {
  try {
    const secret = await inSafe(() => SecureStorage.getItem(name));
    if (secret) noteSuccess(name); // a safe that takes nothing still says that it has none
    return secret ?? undefined;
  } catch (error) {
    return giveUp(name, error);
  }
}

export async function writeSecret(name: string, secret: string): Promise<void> {
  await SecureStorage.setDefaultKeychainAccess(afterFirstUnlockOnThisPhone);
  await inSafe(() => SecureStorage.setItem(name, secret));
  noteSuccess(name);
}

/** For a secret that the next start cannot do without. */
export const mustWriteSecret = (name: string, secret: string): Promise<void> =>
  writeSecret(name, secret).catch((error) => giveUp(name, error));

export const deleteSecret = (name: string): Promise<void> => inSafe(() => SecureStorage.removeItem(name));
