// After an update the rows of an older version take the shape of the present one, once.
import { LocalConversation_FIX_UpdateStoreId } from '#app/chat/Chatting_MCS/cleaning';
import { LocalConversation } from '#app/chat/Chatting_MCS/tables';
import { LocalPlanningCountersFIXUpdateStoreId } from '#app/planning/Planning_MCS/counters';
import { LocalPlanningCounters } from '#app/planning/Planning_MCS/tables';
import { logError, text } from '#app/platform';
import { buildInfo } from '#app/platform/phone/buildInfo';
import { clientVariables } from '#app/platform/records/clientVariables';
import { refersTo } from '#app/platform/store/store';
import { Sync_Fix_LastSyncDateTime } from '#app/sync/Velaro_MSync/markers';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';

/**
 * The version that ran here last, empty as long as none was recorded.
 */
const known = clientVariables('appVersion', { Version: text });

/**
 * Answers 0 when no store is in session, which the callers take as "nothing to assign".
 */
const storeInSession = async () =>
  (await LocalUserStore.first((q) => q.where('IsInSession', '=', true)))?.StoreId ?? 0;

export async function AppUpdate_LocalPlanningCounters(): Promise<void> {
  const withoutStore = await LocalPlanningCounters.count((q) => q.where(refersTo('StoreId', 0)));
  const StoreId = await storeInSession();
  // Needs both rows without a store and a store to give them; otherwise the rows stay as they are.
  if (withoutStore && StoreId) await LocalPlanningCountersFIXUpdateStoreId(StoreId);
}

export async function AppUpdate_UpdateConversationsStoreId(): Promise<void> {
  const withoutStore = await LocalConversation.count((q) => q.where(refersTo('StoreId', 0)));
  const StoreId = await storeInSession();
  if (withoutStore && StoreId) await LocalConversation_FIX_UpdateStoreId(StoreId);
}

/**
 * One after the other: when a step throws, the later ones do not run and the new version is not
 * recorded.
 */
async function ActionHandler_OnAppUpdated(): Promise<void> {
  await AppUpdate_LocalPlanningCounters();
  await AppUpdate_UpdateConversationsStoreId();
  await Sync_Fix_LastSyncDateTime();
}

/**
 * Holds for one run of the app, and is set before the first await, so that a second call cannot
 * start the migrations beside the first.
 */
let isChecked = false;
/** Runs the migrations when another version of the app ran here last. */
export function whenAppUpdated(): void {
  if (isChecked) return;
  isChecked = true;
  (async () => {
    const { value } = await buildInfo();
    const version = value?.Version ?? '';
    // With 0.9.0 recorded and another version built, the migrations run. With nothing recorded
    // there is no older version to migrate from, and the version is only noted.
    if (known.Version && known.Version !== version) await ActionHandler_OnAppUpdated();
    // Must stay after the migrations: when one fails the old version remains, and the next start
    // tries again. Each step therefore has to bear being run twice.
    known.Version = version;
  })().catch((error) => logError('ActionHandler_OnAppUpdated', error));
}
