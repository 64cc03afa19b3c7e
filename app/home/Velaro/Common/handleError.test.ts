/*
 * Tests which message handleError shows for each kind of failure and that the splash moves on even
 * when its treatment fails. Navigation, entry and the update offer are replaced by mocks, while
 * messages and the store are real, the latter in memory. The tests share that state, so their
 * order matters.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { CommunicationFailure, RoleException, ServerFailure, UserException } from '#app/platform';
import { closeMessage, messageShown } from '#app/platform/screens/messages';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { handleError } from './handleError';

/**
 * Vitest moves vi.mock above the imports, so what the factories use must be hoisted as well.
 */
const page = vi.hoisted(() => ({ screen: { address: '' } }));
vi.mock('#app/platform/screens/navigation', () => ({ Transition: {}, visit: page }));
const opened = vi.hoisted(() => vi.fn());
vi.mock('../entry/entry', () => ({ Entry_Open: opened }));
// Always rejects, which lets the last test show that a failed offer does not stop the splash.
vi.mock('../UpdateFlow/offerUpdate', () => ({ offerUpdate: () => Promise.reject(new Error('not loaded')) }));

beforeAll(async () => store.connect((await openMemory()).engine.run));
// Otherwise the text of an earlier case could still stand there, and the case that expects none
// would fail.
beforeEach(closeMessage);

test.each([
  ['an exception has its own text', new UserException('Velaro.Some', 'Kies een winkel.'), 'Kies een winkel.'],
  ['or none, after a cancel', new UserException('Velaro.LoginException'), ''],
  ['so has a refusal', new ServerFailure('forbidden', 'Dit mag niet.'), 'Dit mag niet.'],
  ['a fault has not', new ServerFailure('fault', 'id 3 is null'), 'Er ging iets mis.'],
  ['a missing role neither', new RoleException('NotAdmin', 'Admin role required'), 'Er ging iets mis.'],
  ['a lost connection', new CommunicationFailure('time-out'), 'Er is geen verbinding.'],
])('%s', async (_case, error, text) => {
  await handleError(error);
  // A text need only match the beginning, as the plain texts go on with advice; an empty one
  // demands that nothing is shown.
  expect(messageShown()).toMatch(text ? new RegExp(`^${text}`) : /^$/);
});

test('the text of the settings comes first', async () => {
  // The row stays in the store, so the cases that expect the plain general text have to run before
  // this.
  await LocalGeneralSetting.create(
    LocalGeneralSettingRec({ Code: 'GENERICERRORMESSAGE', TextValue: 'Oeps' }),
  );
  await handleError(new Error('x is undefined'));
  expect(messageShown()).toBe('Oeps');
});

test('whatever fails on the splash, the app goes on from there', async () => {
  page.screen.address = '/Velaro/Splash_Custom';
  // The rejected offer is swallowed here, since only the step after it counts. Exactly one call
  // also proves that the earlier tests, with an empty address, opened nothing.
  await handleError(new UserException('Velaro.NewAppVersionDetected', '2.0')).catch(() => {});
  expect(opened).toHaveBeenCalledOnce();
});
