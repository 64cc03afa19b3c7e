/*
 * Runs the real `Logout_Run` with its outside calls replaced by steps that write their name into
 * `done`. A test then compares that list with the expected order, after letting one named step
 * throw, setting unsaved work, or calling twice. The list, the failing name and `isMarked` are
 * shared by the tests; `beforeEach` resets the list and the mark, but not the failing name.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { commentOn, feedOf, lastView } from '#app/feed/Feed_MCW/list/memory';
import { Logout_Run } from './logout';

/**
 * Vitest lifts `vi.mock` above the imports, so what the mock factories use must be lifted too.
 */
const steps = vi.hoisted(() => {
  const done: string[] = [];
  let failing = '';
  return {
    done,
    isWriting: false,
    fail: (name: string) => {
      failing = name;
    },
    // The name is noted before the throw, so a failing step still stands in `done` and the
    // expected list is the same for each case.
    step: (name: string) => async () => {
      done.push(name);
      if (name === failing) throw new Error(name);
    },
  };
});
const { done, fail, step } = steps;

vi.mock('#app/chat/Chatting_MCS/cleaning', () => ({ CleanLocalStorage: steps.step('chat') }));
vi.mock('#app/users/UserManagement_CS/stores', () => ({ LocalUserStore_DeleteAll: steps.step('stores') }));
vi.mock('#app/users/Velaro_UserManagement_MCS/currentUser', () => ({
  LocalUser_DeleteAll: steps.step('user'),
}));
vi.mock('#app/sync/Velaro_MSync/markers', () => ({
  LastSynchronisationDateTime_Clear: steps.step('markers'),
}));
vi.mock('../tables', () => ({
  LocalMenuCounter: { deleteAll: steps.step('counters') },
  LocalUserInfo: { deleteAll: steps.step('session') },
}));
vi.mock('./stores', () => ({ CleanClientVars: steps.step('variables') }));
vi.mock('../background/push', () => ({ CloudMessaging_UnregisterDevice: steps.step('device') }));
vi.mock('./entry', () => ({ forgetWanted: () => {} }));
vi.mock('../serverActions', () => ({ DoLogout: steps.step('server') }));
// The empty init leaves `UseMSAL` as it was, so the logout takes the branch with `directory` and
// `server`.
vi.mock('./signIn', () => ({ Client_UseMSAL_Init: () => {}, signInOrOut: '' }));
vi.mock('#app/users/ADALPlugin/signIn', () => ({ ADALLogout: steps.step('directory') }));
vi.mock('#app/users/MSAL_Login_Lib/signIn', () => ({ MSAL_Logout: steps.step('MSAL') }));
vi.mock('#app/platform/screens/navigation', () => ({
  Transition: { default: 1 },
  hasUnsavedWork: () => steps.isWriting,
  navigateTo: steps.step('sign-in screen'),
}));

const wipe = ['user', 'markers', 'chat', 'counters', 'stores', 'variables'];
/**
 * The second wipe clears what came in while the server session was still open.
 */
const all = [...wipe, 'device', 'message', 'directory', 'server', ...wipe, 'session', 'sign-in screen'];

let isMarked = false;
const removeEntry = async () => {
  isMarked = false;
};
vi.stubGlobal('navigator', { storage: { getDirectory: async () => ({ removeEntry }) } });
beforeEach(() => {
  // Emptied in place, because the steps hold this same array.
  done.splice(0);
  isMarked = true;
});

// `message` is not in the table: `leave` awaits it unguarded, so its failure would stop the
// logout.
test.each(['nothing', ...wipe, 'device', 'directory', 'server', 'session'])(
  'a logout goes to its end when this fails: %s',
  async (failing) => {
    fail(failing);
    await Logout_Run(undefined, step('message'));
    expect(done).toEqual(all);
    // with the session still on a full phone it is not over: the sign-in screen goes on
    expect(isMarked).toBe(failing === 'session');
  },
);

test('a session that ends while the user writes leaves all in place until that screen is left', async () => {
  steps.isWriting = true;
  await expect(Logout_Run()).rejects.toThrow('Kopieer wat je schreef');
  expect(done).toEqual([]);
  steps.isWriting = false;
  await Logout_Run();
  expect(done).toContain('sign-in screen');
});

test('the news that the phone showed last is forgotten, and what was written under it', async () => {
  feedOf(1, 1);
  commentOn(3).Comment = 'Ik neem de ladder mee';
  await Logout_Run();
  expect([lastView(1), commentOn(3).Comment]).toEqual([undefined, '']);
});

test('two callers at once share one logout', async () => {
  // The first call sets `running` before it waits for anything, so the second gets the same
  // promise.
  await Promise.all([Logout_Run(), Logout_Run()]);
  expect(done.filter((name) => name === 'sign-in screen')).toHaveLength(1);
});
