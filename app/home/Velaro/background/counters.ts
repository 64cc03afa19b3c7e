// The numbers on the bottom bar: one row per item and store.
import { ref } from 'vue';
import { LocalConversation } from '#app/chat/Chatting_MCS/tables';
import { Utils_SplitVersion } from '#app/home/MobileForceInstallManager_Ext/versionText';
import { AppUpdateIgnored } from '#app/home/Velaro_Update_MCW/tables';
import { Notification_GetCountersByModuleTypeId } from '#app/libraries/DOvuri_Lib/serverActions';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { SyncPlanningCounters } from '#app/planning/Planning_MCS/counters';
import { LocalPlanningCounters } from '#app/planning/Planning_MCS/tables';
import { logError, today } from '#app/platform';
import { buildInfo } from '#app/platform/phone/buildInfo';
import { queryOver } from '#app/platform/store/store';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { LocalMenuCounterRec } from '../records';
import { MenuItem } from '../staticLists';
import { LocalMenuCounter } from '../tables';
import { variables } from '../variables';

/** Rises when a number was written: badges in sight read theirs again. */
export const timesWritten = ref(0);

/**
 * The shared fields are spread last, so they win over fields of the same name in a count.
 */
async function writeCounters(MenuItemId: number, counts: { StoreId: number; Counter: number }[]) {
  const common = { MenuItemId, LastSyncDate: today(), IsActive: true };
  await LocalMenuCounter.createOrUpdateAll(
    counts.map((count) => LocalMenuCounterRec({ ...count, ...common })),
  );
  // Raised only after the rows are stored; earlier, a badge that reads again would still find the
  // old number. A failed write leaves it as it was.
  timesWritten.value += 1;
}
export const writeCounter = (MenuItemId: number, StoreId: number, Counter: number): Promise<void> =>
  writeCounters(MenuItemId, [{ StoreId, Counter }]);
/**
 * Writes a row for each of the user's stores, also where the count is 0, since a store that was
 * skipped would keep its old badge.
 */
async function writeInStores(MenuItemId: number, countOf: (StoreId: number) => number): Promise<void> {
  const stores = await LocalUserStore.rows();
  await writeCounters(
    MenuItemId,
    stores.map(({ StoreId }) => ({ StoreId, Counter: countOf(StoreId) })),
  );
}

const isSome = (count: number) => (count > 0 ? 1 : 0);

type Counts = Parameters<typeof LocalPlanningCounters.createOrUpdate>[0];
/** Every kind of planning item counts once, however many wait. */
export const planningBadge = (counts: Counts): number =>
  isSome(counts.CountInbox) +
  isSome(counts.CountMyShiftRequests) +
  isSome(counts.CountManager) +
  isSome(counts.CountLeaveRequest) +
  isSome(counts.CountSchedule);

/** The list's conversations with unread messages, by the phone's own tables. Back waits for it on many screens. */
export async function Sync_ConversationCounter(): Promise<void> {
  // A failure is logged and goes no further, so a screen that waits for this before going back is
  // not held up; the old badges stay.
  try {
    const unread = await queryOver({ LocalConversation })
      .selectFrom('LocalConversation')
      .where('NumberOfUnreadMessages', '>', 0)
      .where('IsActive', '=', true)
      .groupBy('StoreId')
      .select((eb) => ['StoreId', eb.fn.countAll<number>().as('Counter')])
      .execute();
    // Grouping gives no row for a store without unread conversations, hence the 0. Each group
    // counts conversations: two with 3 and 1 unread messages give 2.
    const countOf = (StoreId: number) => unread.find((row) => row.StoreId === StoreId)?.Counter ?? 0;
    await writeInStores(MenuItem.conversations, countOf);
  } catch (error) {
    logError('Sync_ConversationCounter', error);
  }
}

/**
 * The counts are brought in first, because the badge is worked out from what the phone's table
 * then holds.
 */
export async function Sync_PlanningCounter(): Promise<void> {
  await SyncPlanningCounters();
  await writePlanningBadge();
}
/** By the counts that are on the phone. */
export async function writePlanningBadge(): Promise<void> {
  // Only the first row is used, and the badge goes to the store named in that row, not to the
  // selected one. Without a row the present badge stays.
  const counts = await LocalPlanningCounters.first();
  if (counts) await writeCounter(MenuItem.planning, counts.StoreId, planningBadge(counts));
}

/** The set-aside app versions that are newer than the installed one. */
export async function Sync_SettingCounter(): Promise<void> {
  const { value } = await buildInfo();
  const { Number: installed } = Utils_SplitVersion(value?.Version ?? '');
  // Strictly newer: with 100 installed, the versions 90 and 100 do not count, 101 and 200 do. The
  // count is taken once and written to all the user's stores.
  const newer = await AppUpdateIgnored.count((q) => q.where('VersionInteger', '>', installed));
  await writeInStores(MenuItem.settings, () => newer);
}

/**
 * The number comes from the server and is written for the selected store alone. Unlike the
 * planning badge it adds up messages: counters of 2 and 3 give 5.
 */
export async function Sync_FeedCounter(): Promise<void> {
  if (!variables.SelectedStoreID) return;
  const { LocalNotificationCounter } = await Notification_GetCountersByModuleTypeId({
    ModuleTypeId: ModuleType.feed,
  });
  const unread = LocalNotificationCounter.reduce(
    (sum, { NumberUnreadMessages }) => sum + NumberUnreadMessages,
    0,
  );
  await writeCounter(MenuItem.feed, variables.SelectedStoreID, unread);
}

/**
 * The steps run one after another, and a rejection ends the series for the caller to handle. The
 * conversation counter is the exception, as it logs its own failure and lets the feed follow.
 */
export async function Sync_MenuItemCounters(): Promise<void> {
  await Sync_PlanningCounter();
  await Sync_SettingCounter();
  await Sync_ConversationCounter();
  await Sync_FeedCounter();
}
