// What the offline-sync engine does for this app, and when it is asked.
import { SyncChat, SyncLocalConversations_FilterDateTime } from '#app/chat/Chatting_MCS/sync';
import { SyncLocalOnboardingSteps } from '#app/home/Velaro_Onboarding_MCW/steps';
import { TriggerOfflineDataSync } from '#app/libraries/DOvuri_Pat/sync';
import { now, nullDateTime } from '#app/platform';
import { readRoles } from '#app/platform/calls/session';
import { isSyncReady } from '#app/platform/calls/sync';
import { LastSynchronisationDateTime_CreateOrUpdate, newsSince } from '#app/sync/Velaro_MSync/markers';
import { Sync_LocalGeneralSettings, SyncWrapper_ApplicationalConfig } from '#app/sync/Velaro_MSync/settings';
import { SyncSource, SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { SyncWrapper_UserStore } from '#app/sync/Velaro_MSync/stores';
import { SyncUserData } from '#app/users/Velaro_UserManagement_MCS/currentUser';
import { Sync_DoNotDisturbFeatureCodes } from '#app/users/Velaro_UserManagement_MCS/doNotDisturb';
import { LocalDoNotDisturbFeatureCodes } from '#app/users/Velaro_UserManagement_MCS/tables';
import { CONST_ApplicationName, CONST_DesktopApplicationName } from '../constants';
import { Client_SetStoreVariables } from '../entry/stores';
import { isSignedIn } from '../signedIn';
import { Sync_ConversationCounter, Sync_MenuItemCounters } from './counters';

/** Syncs from the source's marker, and moves the markers to the answer of this sync when that has succeeded. */
async function fromMarker(sources: number[], sync: typeof SyncChat): Promise<boolean> {
  const LastSyncDateTime = now();
  const AnsweredOn = await sync({
    LastSynchronizationDateTime: await newsSince(sources[0]),
    IsServerMoment: true,
    ApplicationId: CONST_ApplicationName(),
    DesktopApplicationId: CONST_DesktopApplicationName(),
  });
  if (!AnsweredOn) return false;
  for (const SyncSourceId of sources)
    await LastSynchronisationDateTime_CreateOrUpdate({ SyncSourceId, LastSyncDateTime, AnsweredOn });
  return true;
}

/** Brings the local conversation headers up to date; false when that failed. */
export const Sync_ConversationHeaders = (): Promise<boolean> =>
  fromMarker([SyncSource.chatConversationHeaders], SyncLocalConversations_FilterDateTime);

/** For when the phone may have missed something of the chat: the engine tries until it gets through. */
export const startChatSync = (): void => TriggerOfflineDataSync({ SyncUnit: String(SyncUnit.chatMessages) });

/** Also tells the server in which store the user is. */
export const startWholeSync = (DiscardPendingSyncUnits = false): void =>
  TriggerOfflineDataSync({ SyncUnit: String(SyncUnit.allData), DiscardPendingSyncUnits });

/** Pushes of any kind may have been missed: the chat comes first, because somebody may be reading it. */
export function catchUp(): void {
  startChatSync();
  startWholeSync();
}

async function syncChat(): Promise<void> {
  const isDone = await fromMarker([SyncSource.chatMessages, SyncSource.chatMeta], SyncChat);
  await Sync_ConversationCounter(); // whatever it has stored
  if (!isDone) throw new Error('the chat could not be synced');
}

async function syncAll(): Promise<void> {
  await SyncUserData();
  await readRoles();
  await SyncWrapper_UserStore();
  await Client_SetStoreVariables(); // the server may have moved the user to another store
  await OfflineDataSync_ApplicationalConfig(CONST_ApplicationName());
  if (!(await LocalDoNotDisturbFeatureCodes.count())) await Sync_DoNotDisturbFeatureCodes();
  await syncChat();
  await Sync_MenuItemCounters();
}

/** The work of one unit of the engine; an empty name means everything. */
export async function OfflineDataSync(SyncUnitName: string): Promise<void> {
  if (!(await isSignedIn())) return;
  await (SyncUnitName === String(SyncUnit.chatMessages) ? syncChat() : syncAll());
}

export const OfflineDataSyncConfiguration = () => ({
  onOnline: true,
  onResume: false, // the resume handler asks for itself
  retry: true,
  retrySeconds: 30,
  ownUnit: String(SyncUnit.allData),
});

export const OfflineDataSync_ApplicationalConfig = (ApplicationName: string) =>
  SyncWrapper_ApplicationalConfig(ApplicationName, now());

export async function OfflineDataSync_Onboarding(): Promise<void> {
  await Sync_LocalGeneralSettings(nullDateTime);
  await SyncLocalOnboardingSteps();
}

let waiting: ReturnType<typeof setInterval> | undefined;

/** Syncs once the engine is there; a later resume takes the place of one that still waits. */
export function OnApplicationResume(): void {
  clearInterval(waiting);
  waiting = setInterval(() => {
    if (!isSyncReady()) return;
    clearInterval(waiting);
    startWholeSync(true);
  }, 50);
}
