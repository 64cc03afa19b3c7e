/*
 * Plays the way into the app against real tables in memory, with only the navigation replaced.
 * `phone` writes the state of the user into the tables, `startApp` loads `./entry` afresh so that
 * its memory of the run is empty, and `opens` and `guard` tell which screen comes out. The first
 * question to the guard after a start is answered with the splash, whatever is asked. Tests about
 * later steps therefore spend that first question on `guard('Splash_Custom')`.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { LocalUserInfoRec } from '../records';
import { LocalUserInfo } from '../tables';

const opened = vi.hoisted(() => [] as string[]);
/**
 * Hoisted because the mock's factory, which runs before the body of this module, reads it at once.
 * `known` is read only when `screenAt` is called, and can be an ordinary constant.
 */
const hasUnsavedWork = vi.hoisted(() => vi.fn(() => false));
const known = ['Splash_Custom', 'LoginAzure', 'SelectStore', 'FeedList', 'PostDetail', 'Update'];
vi.mock('#app/platform/screens/navigation', async () => ({
  Transition: (await import('#app/platform/screens/transitions')).Transition,
  loadAhead: vi.fn(),
  hasUnsavedWork,
  // Only notes the address and asks no guard; `opens` does that itself.
  navigateTo: async (address: string) => void opened.push(address),
  screenAt: (address: string) => known.includes(address.replace(/\?.*/, '').replace('/Velaro/', '')),
}));

beforeAll(async () => store.connect((await openMemory()).engine.run));

let entry: typeof import('./entry');
const at = (name: string) => `/Velaro/${name}`;
/**
 * Undefined means that the screen may open as asked; a name is the screen that opens in its place.
 */
const guard = async (name: string) => (await entry.guard(at(name)))?.replace('/Velaro/', '');
/**
 * Follows one navigation to its end: the address that `Entry_Open` chose, or what the guard puts
 * in its place.
 */
async function opens(): Promise<string> {
  await entry.Entry_Open();
  const address = opened.at(-1)!;
  return ((await entry.guard(address)) ?? address).replace('/Velaro/', '');
}

/** What stands on the phone, as far as the way in has come. */
async function phone({ signedIn = true, stores = 1, accepted = true, onboarded = true } = {}) {
  const flags = { HasAcceptedTermsAndCondition: accepted, HasDoneMobileOnboarding: onboarded };
  await LocalUserInfo.replaceAll(signedIn ? [LocalUserInfoRec({ Id: 1 })] : []);
  await LocalUser_KOVA.replaceAll(signedIn ? [LocalUser_KOVARec({ Id: 7, ...flags })] : []);
  const rows = Array.from({ length: stores }, (_, i) => LocalUserStoreRec({ Id: i + 1, StoreId: i + 1 }));
  await LocalUserStore.replaceAll(rows);
}

async function startApp() {
  // Gives `./entry` a new `run`: not started, no update, no store choice, nothing wanted.
  vi.resetModules();
  entry = await import('./entry');
  // the modules are new, the tables are not
  (await import('#app/platform/store/store')).store.connect((statements) => store.runTogether(statements));
}
beforeEach(async () => {
  // Emptied in place, because the mock holds on to this same array.
  opened.length = 0;
  await startApp();
  await phone();
});

// In the order of the entry road. The third user has neither accepted nor onboarded, which shows
// that the conditions come first.
test.each([
  ['nobody signed in', { signedIn: false }, 'LoginAzure'],
  ['no store', { stores: 0 }, 'InvalidPermissions'],
  ['conditions not accepted', { accepted: false, onboarded: false }, 'ConsentPage'],
  ['new user', { onboarded: false }, 'OnboardingSteps'],
])('%s: that screen is due, and whatever is asked for waits', async (_case, state, due) => {
  await guard('Splash_Custom');
  await phone(state);
  expect(await opens()).toBe(due);
  // Refused, but remembered with its query for when the way is free.
  expect(await guard('PostDetail?PostId=3')).toBe(due);
  expect(await guard(due)).toBeUndefined();
  expect(await guard('PasswordResetAzure')).toBeUndefined();
  await phone();
  // Nothing is due any more, so asking for a finished step leads to the remembered address. That
  // also uses it up, and the next opening goes to the home screen.
  expect(await guard(due)).toBe('PostDetail?PostId=3');
  expect(await opens()).toBe('FeedList');
});

test('every start goes over the splash, and then to where the page was', async () => {
  const splash = (await guard('PostDetail?PostId=3'))!;
  expect(splash).toMatch(/^Splash_Custom\?/);
  expect(await guard(splash)).toBeUndefined();
  expect(await opens()).toBe('PostDetail?PostId=3');
  expect(await guard('FeedList')).toBeUndefined();

  await startApp(); // killed on the splash, whose address the browser has written more plainly
  // The plain address and the encoded one yield the same `RedirectURL`, since a second "?" belongs
  // to the value. The guard writes it encoded again, hence the equal result.
  expect(await guard('Splash_Custom?RedirectURL=/Velaro/PostDetail?PostId=3')).toBe(splash);
  expect(await opens()).toBe('PostDetail?PostId=3');
});

test('after a sign-in the user of several stores chooses one, once', async () => {
  await guard('Splash_Custom');
  await phone({ stores: 3 });
  // Three stores alone do not bring up the choice; it must also have been asked for.
  expect(await opens()).toBe('FeedList');
  entry.askForStore(true);
  expect(await opens()).toBe('SelectStore');
  entry.askForStore(false);
  expect(await opens()).toBe('FeedList');
});

test('a version that must be installed holds up everything but its own screen', async () => {
  await guard('Splash_Custom');
  entry.holdForUpdate(at('Update?IsMandatory=true'));
  expect(await opens()).toBe('Update?IsMandatory=true');
  expect(await guard('FeedList')).toBe('Update?IsMandatory=true');
  // The update goes before the sign-in and every other step.
  expect(await guard('LoginAzure')).toBe('Update?IsMandatory=true');
  // Screens that are always free are compared without their query.
  expect(await guard('Update?IsMandatory=true')).toBeUndefined();
  // who stays to finish a form gets to its next page
  hasUnsavedWork.mockReturnValueOnce(true);
  expect(await guard('PostDetail')).toBeUndefined();
});

test('a link in another app opens what the user has here, and no step of the way in', async () => {
  const links = ['Update?IsUpdateFound=true&IsMandatory=true', 'Splash_Custom', 'LoginAzure', 'SelectStore'];
  // The query is cut off before comparing, so an update link with parameters is refused too.
  // `openLink` drops such links without navigating.
  for (const link of [...links, 'PostDetail?PostId=3']) await entry.openLink(at(link));
  expect(opened).toEqual([at('PostDetail?PostId=3')]);
});

test('what one user asked for does not open for the next', async () => {
  await guard('PostDetail?PostId=3');
  entry.forgetWanted();
  await phone({ signedIn: false });
  const isFromHistory = true;
  // Going back is refused like any other request, but not remembered. Otherwise the next user
  // would land on the post instead of the home screen.
  expect(await entry.guard(at('PostDetail?PostId=3'), isFromHistory)).toBe(at('LoginAzure'));
  await phone();
  expect(await opens()).toBe('FeedList');
});
