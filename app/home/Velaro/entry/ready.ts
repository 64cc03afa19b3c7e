// The start of a run of the app. What the first screen needs is awaited, everything else goes on behind it.

import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { SyncLocalStaticEntities, TriggerOfflineDataSync } from '#app/libraries/DOvuri_Pat/sync';
import { currentUserId, now } from '#app/platform';
import { followDay } from '#app/platform/blocks/day';
import { readAgain } from '#app/platform/blocks/readAgain';
import { readAccess } from '#app/platform/calls/access';
import { readSession } from '#app/platform/calls/session';
import { onSync } from '#app/platform/calls/sync';
import { onAppLink } from '#app/platform/phone/appLinks';
import { onNetworkChange } from '#app/platform/phone/network';
import { onResume } from '#app/platform/phone/platform';
import { onNewPushToken, onStreamReopened } from '#app/platform/phone/push';
import { SyncUtil_SetLastAppOpened } from '#app/sync/Velaro_MSync/markers';
import { SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { Sync_ConversationCounter } from '../background/counters';
import { guarded } from '../background/guarded';
import { CloudMessaging_Initialize, CloudMessaging_InitializeAgain } from '../background/push';
import { OfflineDataSync_Onboarding, OnApplicationResume } from '../background/sync';
import { Start_APM_OnApplicationReady } from '../serverActions';
import { isSignedIn } from '../signedIn';
import { openLink } from './entry';
import { renewOrLogOut } from './renewal';
import { Client_UseMSAL_Init } from './signIn';

let ready: Promise<void> | undefined;
/** The steps that the splash waits for. */
export const whenReady = (): Promise<void> => (ready ??= OnApplicationReady());

async function OnApplicationReady(): Promise<void> {
  onResume(OnApplicationResume);
  await guarded('Client_UseMSAL_Init', Client_UseMSAL_Init);
  await readAccess().catch(() => {}); // each call tries again
}

/** Behind the first screen's questions to the store, which a write would hold up, and before any sync. */
export function noteOpened(): void {
  setTimeout(() => guarded('SyncUtil_SetLastAppOpened', () => SyncUtil_SetLastAppOpened(now())));
}

async function startMonitoring(): Promise<void> {
  const answer = await Start_APM_OnApplicationReady({});
  if (!answer.Start_APM_OnApplicationReady) return;
  await (await import('#app/monitoring/VO_KT_APM_BL/start')).Initialize_APM_RUM();
}

let behind: Promise<void> | undefined;
/** What nobody waits for, once the first screen stands. */
export const whenShown = (): Promise<void> => (behind ??= startBehind());

async function startBehind(): Promise<void> {
  void guarded('SyncLocalStaticEntities', () => SyncLocalStaticEntities(ActionSheetCaller.rows));
  void guarded('Start_APM_OnApplicationReady', startMonitoring);
  onAppLink(openLink);
  onNewPushToken(() => CloudMessaging_InitializeAgain({ mustRegister: true }));
  // there is one after a resume and when the line is back, also where the phone did not notice that it had gone
  onSync({
    complete() {
      readAgain('synced');
      void CloudMessaging_InitializeAgain();
    },
  });
  followDay();
  onResume(followDay);
  // what the server alone knows does not wait for the sync, which the same moments start
  for (const onReturn of [onResume, onStreamReopened]) onReturn(() => readAgain());
  onNetworkChange((isBack) => isBack && readAgain());
  if (await isSignedIn()) {
    void Sync_ConversationCounter(); // the last run may have ended in a conversation
    await guarded('session', async () => {
      await readSession();
      if (!currentUserId()) await renewOrLogOut(); // the server has ended it meanwhile
    });
    if (await isSignedIn()) startForUser();
  } else await guarded('OfflineDataSync_Onboarding', OfflineDataSync_Onboarding);
}

/** After every start with a user, and after a sign-in. */
export function startForUser(): void {
  void guarded('CloudMessaging_Initialize', () => CloudMessaging_Initialize(true));
  TriggerOfflineDataSync({ SyncUnit: String(SyncUnit.allData) });
}
