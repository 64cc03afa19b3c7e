/*
 * Checks that a phone passes from one user to the next without leaving the former user's data,
 * however the logout goes. Each call of phone stands for a start of the app. Its signIn answers
 * for the sign-in plugin and waits for a full sync, after which a test logs out, often at an
 * awkward moment: without a connection, halfway through a sync, or with a store that stops
 * answering. The tests then count rows or compare the whole store. Where two starts must share
 * what the phone holds, the test connects both to one engine, as a new one would begin empty.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { UserShortInfoRec } from '#app/chat/Chatting_MCS/records';
import { ConversationType, MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { longInteger, record } from '#app/platform';
import { openMemory } from '#app/platform/store/engine/engine';
import type { Run } from '#app/platform/store/sql/database';
import { startGroup } from '../chat/groups';
import { applications, chatPhone } from '../chat/testing';
import { write } from '../chat/writing';
import { endSessionsOf } from '../core/sessions';
import { startTestServer } from '../core/testing';
import { demonstration } from '../demo';
import { sign } from '../directory/standInKeys';
import '../features';
import { demoStores, demoUsers } from '../users/demo';
import { User } from '../users/tables';

// There are no screens here, so moving between them is replaced by a spy that shows where the app
// wanted to go. The real Transition stays, since the app's code passes it along.
vi.mock('#app/platform/screens/navigation', async () => ({
  Transition: (await import('#app/platform/screens/transitions')).Transition,
  hasUnsavedWork: () => false,
  navigateTo: vi.fn(),
}));

const server = startTestServer();
// Jamila writes to both Sanne and Daan beforehand, so that each has a conversation to receive.
// Without it, a store that is empty after a logout would prove nothing.
beforeAll(async () => {
  for (const make of demonstration) await make();
  const jamila = await chatPhone(server, demoUsers.jamila);
  for (const LocalUserId of [demoUsers.sanne, demoUsers.daan]) {
    // Id 0 asks for a new conversation; the id to write in comes back in the answer.
    const started = await jamila.app.LocalConversation_StartOrChange({
      ...{ LocalConversationId: 0, ConversationTypeId: ConversationType.oneOnOne, UserIdsToDeleteList: [] },
      ...{ ConversationTitle: '', StoreId: demoStores.utrecht, SessionGUID: '', IsImageToBeDeleted: false },
      UserShortInfoList: [UserShortInfoRec({ LocalUserId })],
      ...applications,
    });
    await jamila.say(started.LocalConversationId_CreatedOrUpdated, 'Ben je er morgen?');
  }
});
afterAll(server.close);

/**
 * Starts with user 0, so nobody is signed in yet. The modules are spread into one object, through
 * which the tests reach the app's functions, tables and variables.
 */
async function phone() {
  const { app, offline, unsteady } = await server.person(0, async () => ({
    ...(await import('#app/home/Velaro/entry/signIn')),
    ...(await import('#app/home/Velaro/entry/logout')),
    ...(await import('#app/home/Velaro/entry/renewal')),
    ...(await import('#app/home/Velaro/background/sync')),
    ...(await import('#app/home/Velaro/variables')),
    ...(await import('#app/home/Velaro_Update_MCW/tables')),
    ...(await import('#app/chat/Chatting_MCS/drafts')),
    ...(await import('#app/chat/Chatting_MCS/pieces')),
    ...(await import('#app/chat/Chatting_MCS/tables')),
    ...(await import('#app/users/UserManagement_CS/tables')),
    ...(await import('#app/platform/phone/signIn/plugin')),
    ...(await import('#app/home/Velaro/signedIn')),
    ...(await import('#app/platform/screens/navigation')),
    ...(await import('#app/platform/calls/serverCall')),
    ...(await import('#app/platform/calls/session')),
    ...(await import('#app/platform/store/store')),
  }));
  app.Client_UseMSAL_Init();
  // Joins the end of a session to its renewal or logout. The last test depends on this, since it
  // never calls either of them itself.
  app.whenSessionEnds(app.renewOrLogOut);
  return {
    app,
    offline,
    unsteady,
    async signIn(userId: number) {
      // The token carries this user's directory id, by which the server finds who signs in.
      const { DirectoryId } = (await User.first((q) => q.where('Id', '=', userId)))!;
      const token = await sign({ oid: DirectoryId }, 'api://velaro', 60);
      const account = { id: DirectoryId, username: '', claims: [] };
      const error = { ErrorCode: '', ErrorMessage: '' };
      const signedIn = { result: { token, account }, error };
      // All three ways of the plugin answer for the same account. They are set again at each
      // sign-in, so that a second user on this phone does not get the first one's token.
      vi.spyOn(app.signInPlugin, 'accounts').mockResolvedValue({ result: [account], error });
      vi.spyOn(app.signInPlugin, 'interactive').mockResolvedValue(signedIn);
      vi.spyOn(app.signInPlugin, 'silent').mockResolvedValue(signedIn);
      await app.signInHere();
      // Waits for the data too, so a test can count rows as soon as signIn returns.
      await app.OfflineDataSync('');
    },
    /** Everything that the phone holds; moments count as equal. */
    async contents() {
      // Asks the store itself for its tables, so one that a test does not know of is compared as
      // well.
      const [{ rows }] = await app.store.runTogether([
        { sql: "select name from sqlite_master where type = 'table' order by name" },
      ]);
      const tables = rows.map(({ name }) => ({ sql: `select * from "${name}"` }));
      // One query per table in the order of the names, so that result i belongs to name i below.
      const results = await app.store.runTogether(tables);
      // Rows are sorted as text, because their order in the store does not matter, and each moment
      // becomes the same word: two phones that synchronised a second apart still compare as equal.
      return Object.fromEntries(
        results.map((result, i) => [
          rows[i].name,
          result.rows.map((row) => JSON.stringify(row).replace(/\d{4}-\d\d-\d\dT[\d:.]+Z/g, 'then')).sort(),
        ]),
      );
    },
  };
}

test('who signs in after somebody else finds the phone as a new one, also when the logout had no connection', async () => {
  const shared = await phone();
  await shared.signIn(demoUsers.sanne);
  // Makes sure that there is something to lose: the same variable must be 0 after the logout.
  expect(shared.app.variables.TotalUserStores).toBe(4);
  expect(await shared.app.LocalConversation.count()).toBeGreaterThan(0);
  // A draft and an unsent file exist on the phone alone, so no sync could bring them back or clear
  // them away.
  await shared.app.LocalConversationDraftMessage.create(
    shared.app.LocalConversationDraftMessage.rec({ Id: 1, Message: 'Nog niet af' }),
  );
  const { LocalConversationUnsentFile } = shared.app;
  await LocalConversationUnsentFile.create(LocalConversationUnsentFile.rec({ Id: 'a', ConversationId: 1 }));

  // The server cannot hear of this logout, yet the phone must end its own session and forget the
  // user and the chosen store.
  shared.offline(true);
  await shared.app.Logout_Run();
  expect(await shared.app.isSignedIn()).toBe(false);
  expect(shared.app.currentUserId()).toBe(0);
  expect(shared.app.variables).toMatchObject({
    SelectedStoreID: 0,
    SelectedStoreName: '',
    TotalUserStores: 0,
  });
  expect(shared.app.navigateTo).toHaveBeenLastCalledWith('/Velaro/LoginAzure', {}, expect.anything());
  // The draft outlives the logout itself. It goes when somebody else signs in, as the steps below
  // show.
  expect(await shared.app.LocalConversationDraftMessage.count()).toBe(1);
  // a screen that is still going has looked for it
  const unsent = () => shared.app.writingIn(1).Message.value;
  // The draft is read from the store in the background, so its text appears a little later.
  await vi.waitFor(() => expect(unsent()).toBe('Nog niet af'));

  shared.offline(false);
  await shared.signIn(demoUsers.daan);
  // The text that a screen held in memory has to go as well, not just the row in the table.
  expect(unsent()).toBe('');
  // A phone that never had another user is the measure: after the same sign-in, both must hold the
  // same rows in every table.
  const fresh = await phone();
  await fresh.signIn(demoUsers.daan);
  expect(await shared.contents()).toEqual(await fresh.contents());
});

test('what a user leaves in a table stays for that user alone, also after the app was ended before it noted who that is', async () => {
  // One engine for all three starts: it stays while the app begins again, as a store on the phone
  // does.
  const { engine } = await openMemory();
  const found = [];
  // each time the app starts anew, without what the page had kept
  for (const userId of [demoUsers.sanne, demoUsers.sanne, demoUsers.daan]) {
    const { app, signIn } = await phone();
    app.store.connect(engine.run);
    await signIn(userId);
    const { LocalConversationDraftMessage: drafts, AppUpdateIgnored: ofThePhone } = app;
    // Declared after the sign-in and known to this test alone, so the clearing cannot rely on a
    // fixed list of tables.
    const addedLater = app.localTable('AddedLater', record('AddedLaterRec', { Id: longInteger }));
    // Counted before anything is written, so each line shows what the former start left behind.
    found.push([await drafts.count(), await addedLater.count(), await ofThePhone.count()]);
    // The row may be there from the former start, so it is created or updated under the same id.
    await drafts.createOrUpdate({ Id: 1, Message: 'Nog niet af' });
    await addedLater.createOrUpdate({ Id: 1 });
    await ofThePhone.createOrUpdate(ofThePhone.rec({ Id: 1 }));
    await app.Logout_Run();
  }
  // Sanne finds nothing at first, and her own rows at her second start. Daan finds neither of her
  // two, but does find the ignored update, which belongs to the phone and not to a user.
  expect(found).toEqual([
    [0, 0, 0],
    [1, 1, 1],
    [0, 0, 1],
  ]);
});

test('a sync that is under way at the logout leaves nothing behind', async () => {
  const { app, signIn } = await phone();
  // The number of turns that the sync gets before the logout begins, from none at all to well
  // under way.
  for (const steps of [0, 1, 5, 20, 80]) {
    await signIn(demoUsers.sanne);
    // The logout may make this sync fail, which is allowed here; uncaught, it would end the test.
    const sync = app.OfflineDataSync('').catch(() => {});
    // Each await lets the waiting promises go one turn further, without a timer.
    for (let i = 0; i < steps; i++) await null;
    // Waits for both, as a sync that is still running could write rows after the count.
    await Promise.all([sync, app.Logout_Run()]);
    expect(await app.LocalConversation.count()).toBe(0);
    expect(await app.LocalUserStore.count()).toBe(0);
    expect(await app.isSignedIn()).toBe(false);
  }
});

/** Answers one question at a time, each in a task of its own, as the store's thread does. */
async function slowStore(): Promise<Run> {
  const { engine } = await openMemory();
  // The tail of the queue: each question waits for the one before it.
  let last: Promise<unknown> = Promise.resolve();
  return (statements) => {
    // The pause before each answer lets other work come in between, which an engine that answers
    // at once would hide.
    const mine = last.then(() => new Promise(setImmediate)).then(() => engine.run(statements));
    // The queue goes on after a failed question, while the one who asked still gets the error.
    last = mine.catch(() => {});
    return mine;
  };
}

test('who signs out during the first sync leaves nothing, and finds every message at the next sign-in', async () => {
  // Six groups of 26 messages make 156, enough to spread over many answers.
  for (const ConversationTitle of ['Lampen', 'Vazen', 'Kussens', 'Kaarsen', 'Stoelen', 'Tafels']) {
    const wish = { ConversationTitle, userIds: [demoUsers.sanne] };
    const { id: ConversationId } = await startGroup(demoUsers.jamila, demoStores.utrecht, wish);
    for (const Message of 'abcdefghijklmnopqrstuvwxyz')
      await write(demoUsers.jamila, {
        ...{ GUID: ConversationId + Message, ConversationId, MessageTypeId: MessageType.text, Message },
      });
  }
  const { app, signIn, unsteady } = await phone();
  app.store.connect(await slowStore());
  // Small pieces, so that the sync takes many calls and a logout can fall between two of them.
  Object.assign(app.pieces, { first: 5, next: 5 });
  await signIn(demoUsers.sanne);
  // The measure for later: every sign-in after a broken one must come to this same number.
  const all = await app.LocalConversationMessage.count();
  for (const moment of [5, 13, 21]) {
    await app.Logout_Run();
    let answers = 0;
    // Starts the logout as the chosen answer comes in, for instance the fifth, and lets that
    // answer through. The promise takes over the logout's own, so waiting for it means waiting
    // until the logout is done.
    const logout = new Promise<void>((done) => {
      unsteady(async (path, what) => {
        if (what === 'answer' && path.endsWith('SyncConversationMessages') && ++answers === moment)
          done(app.Logout_Run());
        return true;
      });
    });
    // The sign-in must fail rather than finish for a user who has left. The check is attached at
    // once, so that its error is caught while the logout still runs.
    await Promise.all([logout, expect(signIn(demoUsers.sanne)).rejects.toThrow('signed out')]);
    // Gives the phone its ordinary line back, or the next sign-in would go on counting answers.
    unsteady(async () => true);
    for (const table of [app.LocalConversationMessage, app.LocalConversationMarker])
      expect(await table.count()).toBe(0);
    await signIn(demoUsers.sanne);
    // Had the broken sync left a trace of what it had already fetched, the next one could pass
    // over messages and end below this number.
    expect(await app.LocalConversationMessage.count()).toBe(all);
  }
});

/** The page's private file system, as far as a mark needs it. */
function privateFiles() {
  // Names are enough, since no content is read. Asking for an absent one fails unless it may be
  // created; removing an absent one does nothing.
  const names = new Set<string>();
  const getFileHandle = async (name: string, { create = false } = {}) => {
    if (create) names.add(name);
    else if (!names.has(name)) throw new Error('NotFoundError');
  };
  const removeEntry = async (name: string) => void names.delete(name);
  return { storage: { getDirectory: async () => ({ getFileHandle, removeEntry }) } };
}

// a store that is busy answers none of them
test.each([0, 1, 4, 9])(
  'an app that ends after the store has done %i steps of a logout does the rest at its next start',
  async (steps) => {
    // Set once for both starts, so a mark that the first leaves is there for the second.
    vi.stubGlobal('navigator', privateFiles());
    const { engine } = await openMemory();
    const ended = await phone();
    // Counting down from infinity leaves infinity, so the whole sign-in is answered before the
    // limit is set.
    let left = Infinity;
    // With 4 steps left, four questions are answered and the fifth waits forever, as in an app
    // that was ended. With 0, the very first one hangs.
    ended.app.store.connect((statements) => (left-- > 0 ? engine.run(statements) : new Promise(() => {})));
    await ended.signIn(demoUsers.sanne);
    left = steps;
    // Not awaited, because it can never finish.
    void ended.app.Logout_Run();
    // Below zero means that the logout has asked for one step more than it got, and so is stuck
    // where the test wants it.
    await vi.waitFor(() => expect(left).toBeLessThan(0));

    const { app, signIn } = await phone();
    app.store.connect(engine.run);
    // The half-done logout already counts: nobody is signed in at the new start, even before the
    // rest is cleared.
    expect(await app.isSignedIn()).toBe(false);
    await app.endLeftSession();
    const tables = [app.LocalConversation, app.LocalConversationMessage, app.LocalConversationMarker];
    for (const table of [...tables, app.LocalUserStore]) expect(await table.count()).toBe(0);
    // The remains of the old session must not stand in the way of a new one for the same user.
    await signIn(demoUsers.sanne);
    expect(await app.isSignedIn()).toBe(true);
  },
);

test('a window that has handed over the app, and then finds its session ended, signs nobody out elsewhere', async () => {
  vi.stubGlobal('navigator', privateFiles());
  const { app, signIn } = await phone();
  await signIn(demoUsers.daan);
  const handedOver = await phone();
  // This window no longer has the store, so its logout must not touch the session that the first
  // window still uses.
  handedOver.app.store.disconnect();
  void handedOver.app.Logout_Run();
  // Gives the logout a turn to do its work; checked at once, the session would be there in any
  // case.
  await new Promise(setImmediate);
  expect(await app.isSignedIn()).toBe(true);
});

test('a sign-in waits for whatever still ends the former session', async () => {
  const { app, signIn, unsteady } = await phone();
  await signIn(demoUsers.sanne);
  // Every call takes at least ten milliseconds, so the logout is still busy when the next user
  // comes.
  unsteady(async () => {
    await new Promise((resolve) => setTimeout(resolve, 10));
    return true;
  });
  const logout = app.Logout_Run();
  // Looks every millisecond, to catch the moment when the phone has let go of Sanne but the logout
  // still runs.
  await vi.waitFor(async () => expect(await app.isSignedIn()).toBe(false), { interval: 1 });
  // All three overlap. A late step of the logout must not clear away Daan's new session or his
  // data.
  await Promise.all([logout, signIn(demoUsers.daan), app.endLeftSession()]);
  expect(await app.isSignedIn()).toBe(true);
  // Reads the session again before asking whose it is.
  await app.readSession();
  expect(app.currentUserId()).toBe(demoUsers.daan);
  expect(await app.LocalUserStore.count()).toBeGreaterThan(0);
});

test('on a line that has gone, the end of the former session does not keep the next user waiting', async () => {
  const { app } = await phone();
  const waits: number[] = [];
  // Each call fails at once and notes how long it was prepared to wait, so the test needs no real
  // delay.
  app.useTransport(async (_method, _path, _body, timeout) => {
    waits.push(timeout);
    throw new Error('time-out');
  });
  // The server was not reached, so the session is not reported as ended; the longest wait must
  // stay under five seconds all the same.
  expect(await app.endLeftSession()).toBe(false);
  expect(Math.max(...waits)).toBeLessThan(5000);
});

test('a session that the server has ended renews itself behind the calls that find out, or the user signs out', async () => {
  const { app, signIn } = await phone();
  await signIn(demoUsers.sanne);
  // Two syncs at once, so that both find out that the session has ended.
  const calls = () => Promise.all([app.OfflineDataSync(''), app.OfflineDataSync('1')]);
  await endSessionsOf(demoUsers.sanne);
  await calls();
  // Both calls succeed on a single renewal; one for each would count two.
  expect(app.signInPlugin.silent).toHaveBeenCalledOnce();

  // Now the renewal fails too, so the calls must fail and the user has to sign in again.
  vi.mocked(app.signInPlugin.silent).mockResolvedValue({ error: { ErrorCode: 'FAILED', ErrorMessage: '' } });
  await endSessionsOf(demoUsers.sanne);
  await expect(calls()).rejects.toThrow();
  // The logout runs behind the failed calls, so its last step may come after their errors.
  await vi.waitFor(() =>
    expect(app.navigateTo).toHaveBeenLastCalledWith('/Velaro/LoginAzure', {}, expect.anything()),
  );
  expect(await app.isSignedIn()).toBe(false);
  expect(await app.LocalConversation.count()).toBe(0);
});
