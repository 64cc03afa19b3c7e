// The chat's screens on somebody's phone, while syncs wait or run behind them.
import '../core/testingPage';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { ConversationType, MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { applications } from '../chat/testing';
import { endSessionsOf } from '../core/sessions';
import { startTestServer } from '../core/testing';
import { demonstration } from '../demo';
import { sign } from '../directory/standInKeys';
import '../features';
import { demoStores, demoUsers } from '../users/demo';
import { Role, User, User_Role } from '../users/tables';

// Stands in for the layout by drawing just the three places, in reading order. Each slot is called
// unchecked, so a screen shown here must fill header, content and bottom, or the drawing throws.
vi.mock('#app/home/Velaro/Common/Layout', () => ({
  Layout: (_: object, { slots }: { slots: Record<string, () => unknown> }) =>
    ['header', 'content', 'bottom'].map((place) => slots[place]()),
}));
/**
 * Mock factories are lifted above the other statements of the module, so what they share with the
 * tests has to be made in vi.hoisted. Until a listener registers, opensAgain does nothing.
 */
const stream = vi.hoisted(() => ({ opensAgain: () => {} }));
vi.mock('#app/platform/phone/push', async (original) => ({
  ...(await original<object>()),
  // Keeps the latest listener only, and the answered function does not remove it: a listener stays
  // callable after its screen has ended.
  onStreamReopened(listener: () => void) {
    stream.opensAgain = listener;
    return () => {};
  },
}));

const server = startTestServer();
afterAll(server.close);
// One maker after another, in the order of the list, because each is awaited before the next
// begins.
beforeAll(async () => {
  for (const make of demonstration) await make();
});

/**
 * Signs a person in on a phone of their own and puts the app's modules together in one object;
 * where two modules export the same name, the later import wins. Every test starts here, before it
 * makes calls fail or opens a screen.
 */
async function signedIn(userId: number) {
  const { app, unsteady } = await server.person(userId, async () => ({
    ...(await import('#app/feed/Feed_MCW/roles')),
    ...(await import('#app/home/Velaro/Common/OfflineDataSyncEvents')),
    ...(await import('#app/home/Velaro/ConversationFlow/ConversationDetail')),
    ...(await import('#app/home/Velaro/ConversationFlow/ConversationList')),
    ...(await import('#app/chat/Chatting_MCS/deleting')),
    ...(await import('#app/chat/Chatting_MCS/tables')),
    ...(await import('#app/home/Velaro/background/sync')),
    ...(await import('#app/home/Velaro/entry/ready')),
    ...(await import('#app/home/Velaro/entry/renewal')),
    ...(await import('#app/home/Velaro/entry/signIn')),
    ...(await import('#app/home/Velaro/entry/stores')),
    ...(await import('#app/home/Velaro/tables')),
    ...(await import('#app/platform/blocks/testing')),
    ...(await import('#app/platform/calls/serverCall')),
    ...(await import('#app/platform/calls/sync')),
    ...(await import('#app/platform/phone/signIn/plugin')),
    ...(await import('#app/planning/Planning_MCS/tables')),
    ...(await import('#app/users/UserManagement_CS/stores')),
  }));
  await app.Login_SetUserStoreAndSync();
  await app.LocalUserInfo.create(app.LocalUserInfo.rec({ Id: 1 }));
  app.configureSync(app.OfflineDataSync, app.OfflineDataSyncConfiguration());
  onTestFinished(app.stopSync); // all phones here share the browser's storage: the next one would go on with it
  // Gets one entry for each sync that completes, so a test can wait for its length instead of for
  // a time.
  const ended: string[] = [];
  app.onSync({ complete: (unit) => ended.push(unit) });
  return { app, unsteady, ended };
}

type Phone = Awaited<ReturnType<typeof signedIn>>;
/** Starts a sync that tells the server of the store and then gets no answer; answers how to let it go on. */
async function startSlowSync({ app, unsteady }: Phone) {
  // The promise runs its function at once, so goOn has its real value long before it is answered
  // to the test.
  let goOn = () => {};
  const answer = new Promise<boolean>((done) => {
    goOn = () => done(true);
  });
  // Hands out one and the same promise each time, so that several held calls are all released by a
  // single goOn.
  const hold = vi.fn(() => answer);
  // Other paths give true straight away and pass. A call for the general configuration waits until
  // goOn makes the answer true.
  unsteady(async (path) => !path.endsWith('GeneralConfiguration_GetAll') || hold());
  app.startForUser();
  // The sync must really be stuck before the test goes on; otherwise what the test does next could
  // come before the sync instead of during it.
  await vi.waitFor(() => expect(hold).toHaveBeenCalled());
  return goOn;
}

test('a store that was chosen during a sync is told to the server, also when Chat is opened at once', async () => {
  const phone = await signedIn(demoUsers.sanne);
  const { app, ended } = phone;
  const goOn = await startSlowSync(phone);
  // The first sync is still held here, so this store is chosen while that sync runs.
  await app.enterStore(demoStores.zeist);
  // showBlock runs right here, as the argument is worked out at once; only its end is kept for
  // when the test finishes.
  onTestFinished(app.showBlock(app.ConversationList).end);
  const chat = String(SyncUnit.chatMessages);
  // Waits until the chat sync is noted in storage, so that it is surely asked for before the held
  // sync goes on.
  await vi.waitFor(() => expect(localStorage.getItem('velaro.sync')).toContain(chat));
  goOn();
  // The length has to be exactly three when looked at: a fourth completed sync would make this
  // fail as well.
  await vi.waitFor(() => expect(ended).toHaveLength(3));
  expect(await app.LocalPlanningCounters.first()).toMatchObject({ StoreId: demoStores.zeist });
});

test('after a break in the pushes the planning is up to date too, not only the chat', async () => {
  const { app } = await signedIn(demoUsers.sanne);
  onTestFinished(app.showBlock(app.OfflineDataSyncEvents).end);
  // The block has to be shown first, since it is what registers the listener that is called here.
  stream.opensAgain();
  await vi.waitFor(async () => expect(await app.LocalPlanningCounters.count()).toBe(1));
});

test('who has been made a manager meanwhile can decide about posts without starting the app anew', async () => {
  const { app } = await signedIn(demoUsers.daan);
  // Shows that the role is not there from the start, so the true at the end can only come from
  // what happens in between.
  expect(app.managesStore()).toBe(false);
  const { Id: Role_Id } = await Role.firstOrEmpty((q) => q.where('Name', '=', 'OS_KOVA_Manager'));
  const Id = await User_Role.create({ Id: 0, User_Id: demoUsers.daan, Role_Id });
  // The tests of this file share one server, and daan would otherwise stay a manager for those
  // that follow.
  onTestFinished(async () => void (await User_Role.delete({ Id })));
  await app.OfflineDataSync('');
  expect(app.managesStore()).toBe(true);
});

test('who comes back soon has only what is new brought', async () => {
  const { app, unsteady } = await signedIn(demoUsers.sanne);
  const chat = String(SyncUnit.chatMessages);
  await app.OfflineDataSync(chat);
  const asked: string[] = [];
  // Notes a call when it is asked and not again at its answer. push gives the new length, which is
  // at least 1, so the comparison is true and no call is lost.
  unsteady(async (path, what) => what === 'answer' || asked.push(path) > 0);
  await app.OfflineDataSync(chat);
  expect(asked).toEqual([expect.stringContaining('SyncChattingMeta_OneServerCall')]);
});

test('who comes back to a conversation hears at once whether the other one is there', async () => {
  const { app, unsteady } = await signedIn(demoUsers.sanne);
  await app.Sync_ConversationHeaders();
  const pair = await app.LocalConversation.first((q) =>
    q.where('ConversationTypeId', '=', ConversationType.oneOnOne),
  );
  const asks = vi.fn();
  // Counts requests only, because this function also hears of answers; true lets everything pass.
  unsteady(async (path, what) => {
    if (path.endsWith('GetUserStatus') && what === 'request') asks();
    return true;
  });
  onTestFinished(app.showBlock(app.ConversationDetail, { inputs: { LocalConversationId: pair!.Id } }).end);
  // Exactly one question before the event, so that the second one must be due to coming back.
  await vi.waitFor(() => expect(asks).toHaveBeenCalledTimes(1));
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.waitFor(() => expect(asks).toHaveBeenCalledTimes(2));
});

test('a conversation says that messages are fetched while a sync runs, and not when one comes back to it later', async () => {
  const phone = await signedIn(demoUsers.sanne);
  const { app, ended } = phone;
  await app.Sync_ConversationHeaders();
  const { Id: LocalConversationId, Name } = (await app.LocalConversation.first())!;
  // Opens the screen anew on each call and says IsSyncing both times, so a different subtitle must
  // come from whether a sync is really running.
  async function subtitle() {
    const inputs = { LocalConversationId, IsSyncing: true };
    const { place, find, end } = app.showBlock(app.ConversationDetail, { inputs });
    await vi.waitFor(() => expect(place.textContent).toContain(Name));
    // Gives undefined when there is no subtitle at all, which also satisfies the last expectation
    // of this test.
    const text = find('.conversation-names small')?.textContent;
    end();
    return text;
  }
  const goOn = await startSlowSync(phone);
  expect(await subtitle()).toBe('Berichten ophalen…');
  goOn();
  await vi.waitFor(() => expect(ended).toHaveLength(1));
  expect(await subtitle()).not.toBe('Berichten ophalen…');
});

test('one lost call at the opening of a conversation is made again: for its marks, its videos, and who wrote', async () => {
  const { app, unsteady } = await signedIn(demoUsers.sanne);
  await app.OfflineDataSync(String(SyncUnit.chatMessages));
  const { Id: LocalConversationId } = (await app.LocalConversation.first((q) =>
    q.where('Name', '=', 'Jamila Bakkali'),
  ))!;
  const once = ['GetPrivacySetting_1on1MessageStatus', 'GetIsVideoSharingEnabled', 'Wrapper_MarkAsRead'];
  const lost = new Set(once);
  const answered = new Set<string>();
  // Loses each of the three calls once: the first delete of a name gives true, so the call fails;
  // the second gives false, so it passes. A name in answered therefore means that the call was
  // made again.
  unsteady(async (path, what) => {
    const call = once.find((name) => path.endsWith(name));
    if (call && what === 'answer') answered.add(call);
    return !call || !lost.delete(call);
  });
  // Set before the screen opens, so that the waits it starts are on the faked clock. Each look
  // below then moves that clock on by 500 ms.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }); // which every look at the screen moves on
  onTestFinished(() => void vi.useRealTimers());
  const { place, end } = app.showBlock(app.ConversationDetail, { inputs: { LocalConversationId } });
  onTestFinished(end);
  await vi.waitFor(() => expect([...answered].sort()).toEqual([...once].sort()), {
    interval: 500,
    timeout: 20_000,
  });
  await vi.waitFor(() => expect(place.querySelector('[aria-label=Gelezen]')).not.toBeNull());
});

test('a session that was renewed behind a call is soon in the store where the user is', async () => {
  const { app } = await signedIn(demoUsers.sanne);
  const { DirectoryId: oid } = (await User.first((q) => q.where('Id', '=', demoUsers.sanne)))!;
  const account = { id: oid, username: '', claims: [] };
  const error = { ErrorCode: '', ErrorMessage: '' };
  // Signed for the same oid as the account, so that the renewed session belongs to the same user.
  const result = { token: await sign({ oid }, 'api://velaro', 60), account };
  vi.spyOn(app.signInPlugin, 'accounts').mockResolvedValue({ result: [account], error });
  vi.spyOn(app.signInPlugin, 'silent').mockResolvedValue({ result, error });
  app.Client_UseMSAL_Init();
  app.whenSessionEnds(app.renewOrLogOut);
  // The store is chosen in the session that is about to end, so the next session has to hear of it
  // again.
  await app.LocalUserStore_UpdateStoreInSession(demoStores.zeist);

  await endSessionsOf(demoUsers.sanne);
  // True although the session had ended: the renewal happens behind the call, and the caller
  // notices nothing.
  expect(await app.Sync_ConversationHeaders()).toBe(true);
  await vi.waitFor(async () =>
    expect(await app.LocalPlanningCounters.first()).toMatchObject({ StoreId: demoStores.zeist }),
  );
});

test('a message whose deletion got no answer soon shows as others see it', async () => {
  const { app, unsteady } = await signedIn(demoUsers.sanne);
  onTestFinished(app.showBlock(app.OfflineDataSyncEvents).end);
  await app.OfflineDataSync(String(SyncUnit.chatMessages));
  const own = await app.LocalConversationMessage.first((q) =>
    q.where('CreatedBy', '=', demoUsers.sanne).where('MessageTypeId', '=', MessageType.text),
  );
  const { Id: LocalConversationMessageId, ConversationId: LocalConversationId } = own!;
  const wish = { LocalConversationMessageId, LocalConversationId, ...applications };
  // The request passes and only the answer is lost, so the server deletes the message while the
  // phone takes it for a failure.
  unsteady(async (path, what) => !path.endsWith('Wrappers_Delete') || what === 'request');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(await app.LocalConversationMessageWrapper_Delete(wish)).toMatchObject({ Result: false });
  await vi.waitFor(async () =>
    expect(
      await app.LocalConversationMessage.first((q) => q.where('Id', '=', LocalConversationMessageId)),
    ).toMatchObject({ MessageStatusId: MessageStatus.delete }),
  );
});
