// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { LocalConversation } from '#app/chat/Chatting_MCS/tables';
import { AppUpdateIgnored, AppUpdateIgnoredRec } from '#app/home/Velaro_Update_MCW/tables';
import { ModuleType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import {
  LocalPlanningCountersRec,
  LocalUserStorePlanningFeaturesRec,
} from '#app/planning/Planning_MCS/records';
import { LocalPlanningCounters, LocalUserStorePlanningFeatures } from '#app/planning/Planning_MCS/tables';
import { WB_PlanningOverview } from '#app/planning/Planning_MCW/overview/WB_PlanningOverview';
import { CommunicationFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { forgetSession, readSession } from '#app/platform/calls/session';
import { configureSync, isPostponed, stopSync } from '#app/platform/calls/sync';
import { clearLog, logEntries } from '#app/platform/log';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { MenuItem } from '../staticLists';
import { LocalMenuCounter } from '../tables';
import { variables } from '../variables';
import { Sync_ConversationCounter, Sync_SettingCounter, writeCounter } from './counters';
import { Async_PlanningUpdateBadgeByModuleTypeId, Notification_ProcessNotification } from './push';
import { OfflineDataSyncConfiguration } from './sync';

/** What the server answers, by the last part of the address. */
let answers: Record<string, object> = {};
/**
 * The inputs of the calls in order, including those that get no answer, so a test can also prove
 * that nothing more was asked.
 */
let asked: unknown[] = [];
// The store and transport are set up once for all tests; the rows and answers that tests share are
// reset before each one.
beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  useTransport(async (_method, path, body) => {
    asked.push(JSON.parse(body ?? '{}').inputs);
    const outputs = answers[path.split('/').at(-1)!];
    // A call without a prepared answer fails like a dead line, so a test plays lost calls by
    // simply leaving the answer out.
    if (!outputs) throw new CommunicationFailure(`nothing answers ${path}`);
    return { status: 200, text: JSON.stringify({ outputs }) };
  });
});
beforeEach(async () => {
  answers = {};
  asked = [];
  await LocalMenuCounter.deleteAll();
  // Two stores, 1 and 2, because the conversation and settings counters write a row for each store
  // in this table.
  await LocalUserStore.replaceAll([1, 2].map((id) => LocalUserStoreRec({ Id: id, StoreId: id })));
});

/**
 * Gives undefined when no row was written, which a test can tell apart from a written 0.
 */
const badge = async (item: number, StoreId: number) =>
  (await LocalMenuCounter.first((q) => q.where('MenuItemId', '=', item).where('StoreId', '=', StoreId)))
    ?.Counter;
/**
 * Values become text, as the fields of a push are key and value pairs of strings.
 */
const push = (fields: Record<string, number>) =>
  Notification_ProcessNotification(
    Object.entries(fields).map(([Key, Value]) => ({ Key, Value: String(Value) })),
  );

// In the first case inbox 3, manager 1 and the answered leave 2 give 1 + 1 + 1 = 3. In the second
// the answered 0 takes the place of the stored 4, so nothing counts. In the third all five kinds
// are above zero and give 5, whatever their size.
test.each([
  ['every kind counts once, and the leave as answered', [3, 0, 1, 0, 0], 2, 3],
  ['the stored leave does not count', [0, 0, 0, 4, 0], 0, 0],
  ['all kinds', [1, 2, 3, 4, 5], 6, 5],
])('the planning badge after a leave push: %s', async (_case, stored, CountLeaveRequest, expected) => {
  const [CountInbox, CountMyShiftRequests, CountManager, leave, CountSchedule] = stored;
  const counts = { CountInbox, CountMyShiftRequests, CountManager, CountLeaveRequest: leave, CountSchedule };
  await LocalPlanningCounters.replaceAll([LocalPlanningCountersRec({ UserId: 7, StoreId: 2, ...counts })]);
  answers.ActionWrapper_GetCounterTotalLeaveRequest = { CountLeaveRequest, StoreId: 2 };
  const { StoreId } = await push({ ModuleTypeId: ModuleType.leaveRequest, Attribute1: 12 });
  expect(StoreId).toBe(2);
  expect(await badge(MenuItem.planning, 2)).toBe(expected);
});

// No answers are prepared, so each push fails in its module. The store named in the push must
// survive that, as it is set before the call is tried.
test('a planning push whose call gets lost still reaches its screen, and a sync brings the rest', async () => {
  const allData = String(SyncUnit.allData);
  const sync = vi.fn().mockRejectedValue(new CommunicationFailure('the line is still dead'));
  configureSync(sync, OfflineDataSyncConfiguration());
  onTestFinished(stopSync);
  for (const Attribute1 of [12, 13, 14]) {
    const given = { ModuleTypeId: ModuleType.leaveRequest, Attribute1, StoreId: 2 };
    expect(await push(given)).toMatchObject({ Attribute1: String(Attribute1), StoreId: 2 });
    // The failed sync has to be postponed before the next push comes, because the push handler
    // looks at exactly that to decide whether to start another.
    await vi.waitFor(() => expect(isPostponed(allData)).toBe(true));
  }
  // Three lost pushes, one attempt: the second and third find the whole sync postponed already.
  expect(sync.mock.calls).toEqual([[allData]]);
});

// The phone holds counts of store 1 only, while the item turns out to belong to store 2. The
// counts of store 2 must then be fetched, or its leave and schedule news would vanish from the
// badge.
test('reading an item of another store leaves that store the badge of its other news', async () => {
  await writeCounter(MenuItem.planning, 2, 3);
  await LocalPlanningCounters.replaceAll([LocalPlanningCountersRec({ UserId: 7, StoreId: 1 })]);
  answers.ActionWrapper_GetCounterTotalShiftRequest = { StoreId: 2 };
  const LocalPlanningCountersList = [{ StoreId: 2, CountLeaveRequest: 1, CountSchedule: 4 }];
  answers.ActionSync_PlanningCounters = { LocalPlanningCountersList };
  Async_PlanningUpdateBadgeByModuleTypeId(ModuleType.shiftRequest, 12);
  // The badge goes from 3 to 2: no shift requests remain, leave 1 and schedule 4 count once each.
  await vi.waitFor(async () => expect(await badge(MenuItem.planning, 2)).toBe(2));
  // The order matters: the store is known only from the answer about the item, and its counts are
  // asked for afterwards.
  expect(asked).toEqual([{ ShiftRequestId: 12 }, { StoreId: 2 }]);
});

// Store 2 starts with one inbox item, so the overview shows a badge. Reading the item brings a
// total of nothing, and the mounted overview must lose its badge without being opened again.
test('the overview to which somebody has gone back shows what is read since', async () => {
  const [UserId, StoreId] = [7, 2];
  answers.session = { UserId, Roles: [] };
  await readSession();
  await LocalUserStorePlanningFeatures.replaceAll([
    LocalUserStorePlanningFeaturesRec({ StoreId, IsShiftTakeOverAvailable: true }),
  ]);
  await LocalPlanningCounters.replaceAll([LocalPlanningCountersRec({ UserId, StoreId, CountInbox: 1 })]);
  const { find, end } = showBlock(WB_PlanningOverview, { inputs: { StoreId } });
  await vi.waitFor(() => expect(find('.badge')).not.toBeNull());
  answers.ActionWrapper_GetCounterTotalShiftRequest = { StoreId };
  // Emptied here so that the calls made while the overview was loading do not count in the check
  // below.
  asked = [];
  Async_PlanningUpdateBadgeByModuleTypeId(ModuleType.shiftRequest, 12);
  await vi.waitFor(() => expect(find('.badge')).toBeNull());
  // an item that a dead line kept away would be fetched, read and counted again without end
  expect(asked).toEqual([{ ShiftRequestId: 12 }]);
  // The block is taken down and the session forgotten so that neither reaches into the next tests.
  end();
  forgetSession();
});

// The call returns before anything is fetched, so the test waits for the log. The missing answer
// makes the update fail, and no badge row may be written then.
test('a refresh that a screen asks for follows later, and its failure is only logged', async () => {
  clearLog();
  Async_PlanningUpdateBadgeByModuleTypeId(ModuleType.schedule);
  await vi.waitFor(() =>
    expect(logEntries()).toContainEqual(
      expect.objectContaining({
        source: 'Velaro',
        message: expect.stringMatching(/^Failed updating planning badges asynchronously with error: /),
      }),
    ),
  );
  expect(await LocalMenuCounter.count()).toBe(0);
});

// Store 1 has two active conversations with unread messages, 3 and 1, which count as 2
// conversations and not 4 messages. The one without unread messages and the inactive one are left
// out. Store 2 must get a written 0.
test('conversations of the list with something unread count per store', async () => {
  const unread: [number, number, boolean][] = [
    [1, 3, true],
    [1, 1, true],
    [1, 0, true],
    [1, 2, false],
    [2, 0, true],
  ];
  await LocalConversation.replaceAll(
    unread.map(([StoreId, NumberOfUnreadMessages, IsActive], i) =>
      LocalConversation.rec({ Id: i + 1, StoreId, NumberOfUnreadMessages, IsActive }),
    ),
  );
  const badges = () => Promise.all([1, 2].map((StoreId) => badge(MenuItem.conversations, StoreId)));
  await Sync_ConversationCounter();
  expect(await badges()).toEqual([2, 0]);
  // Only the table changes here; the badge follows when the chat push makes the counter run again.
  await LocalConversation.update({ NumberOfUnreadMessages: 1 }, { StoreId: 2 });
  await push({ ModuleTypeId: ModuleType.chatting }); // whatever screen is open
  expect(await badges()).toEqual([2, 1]);
});

// Of the four versions only 101 and 200 lie above the installed one. Both stores get that same 2,
// since set-aside versions belong to the phone and not to a store.
test('set-aside versions count at the settings while they are newer than the installed one', async () => {
  const versions = ['0.9.0', '1.0.0', '1.0.1', '2.0.0'].map((VersionNumber, i) =>
    AppUpdateIgnoredRec({ Id: i + 1, VersionNumber, VersionInteger: [90, 100, 101, 200][i] }),
  );
  await AppUpdateIgnored.replaceAll(versions);
  await Sync_SettingCounter();
  expect([await badge(MenuItem.settings, 1), await badge(MenuItem.settings, 2)]).toEqual([2, 2]);
});

// A feed push names its store in Attribute2, a push without a module in StoreId. When neither
// gives a store, the selected store 1 is the answer.
test('a push concerns the store that it names, else the one in session', async () => {
  variables.SelectedStoreID = 1;
  const feed = {
    ModuleTypeId: ModuleType.feed,
    PushNotificationTypeId: PushNotificationType.feed_PostLike,
  };
  expect((await push({ ...feed, Attribute2: 2 })).StoreId).toBe(2);
  expect((await push(feed)).StoreId).toBe(1);
  expect((await push({ StoreId: 2 })).StoreId).toBe(2);
  expect((await push({})).StoreId).toBe(1);
});
