// Pushes: this phone's registration, and what a push changes before the screen hears of it.
import { ProcessNotification } from '#app/chat/Chatting_MCS/pushes';
import { ProcessNotification_PostCreationConfigurationChang } from '#app/feed/Feed_MCS/pushes';
import { PushNotificationField_GetNotificationFields } from '#app/libraries/DOvuri_Lib/notifications';
import type { KeyValuePairRec } from '#app/libraries/DOvuri_Lib/records';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { identifierOf } from '#app/libraries/DOvuri_Lib/texts';
import {
  countsOf,
  ProcessNotification_LeaveRequest,
  ProcessNotification_Schedule,
  ProcessNotification_ShiftRequest,
} from '#app/planning/Planning_MCS/counters';
import type { LocalPlanningCountersRec } from '#app/planning/Planning_MCS/records';
import { caught, currentUserId, log, logError, now } from '#app/platform';
import { readAgain } from '#app/platform/blocks/readAgain';
import { isPostponed } from '#app/platform/calls/sync';
import { hardwareId } from '#app/platform/phone/buildInfo';
import { platform } from '#app/platform/phone/platform';
import {
  hearPushesWhileOpen,
  isPushAvailable,
  openNotificationSettings,
  pushPermission,
  registerForPushes,
  requestPushPermission,
  unregisterFromPushes,
} from '#app/platform/phone/push';
import { inTurn } from '#app/platform/turns';
import {
  InitCloudMessaging,
  ShowSettingsPopup,
  UnregisterDevice as unregisterOlderWay,
} from '#app/sync/FirebaseMobile/device';
import { SyncWrapper_ApplicationalConfig } from '#app/sync/Velaro_MSync/settings';
import { SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { SyncWrapper_UserStore } from '#app/sync/Velaro_MSync/stores';
import { CONST_ApplicationName, CONST_DesktopApplicationName } from '../constants';
import { Client_SetStoreVariables } from '../entry/stores';
import { AndroidPermissionsRec, InitFCMResponseRec } from '../records';
import { RegisterDevice, UnregisterDevice } from '../serverActions';
import { isSignedIn } from '../signedIn';
import { MenuItem } from '../staticLists';
import { AndroidPermissions } from '../tables';
import { variables } from '../variables';
import { planningBadge, Sync_ConversationCounter, writeCounter } from './counters';
import { guarded } from './guarded';
import { startChatSync, startWholeSync } from './sync';

export const HasAlreadyAskedPermissions = async () => (await AndroidPermissions.first()) !== undefined;
export const SetAlreadyAskedPermissions = async () =>
  void (await AndroidPermissions.create(AndroidPermissionsRec({ AlreadyAsked: true })));

/** Whether notifications may be shown; the user is asked once and pointed to the settings once. */
export async function CloudMessaging_CheckPermissions(): Promise<boolean> {
  if ((await pushPermission()).value === 'granted') return true;
  if (await HasAlreadyAskedPermissions()) return false;
  const asked = await requestPushPermission();
  await SetAlreadyAskedPermissions();
  if (asked.value === 'granted') return true;
  if (await ShowSettingsPopup()) await openNotificationSettings();
  return false;
}

/** Whether the server sends this phone its pushes, for as long as the session and the phone's token last. */
let isRegistered = false;

export async function CloudMessaging_RegisterDevice(): Promise<InitFCMResponseRec> {
  const { value: Token = '' } = await registerForPushes();
  const { value: HardwareId = '' } = await hardwareId();
  const ApplicationId = CONST_ApplicationName();
  if (Token) {
    const IsAndroid = platform() === 'android';
    await RegisterDevice({ ApplicationId, UserId: currentUserId(), HardwareId, Token, IsAndroid });
    isRegistered = true;
  }
  return InitFCMResponseRec({ HasPermissions: true, ApplicationId, HardwareId, Token });
}

/** One at a time: the phone's own question about notifications sends the app away and back. */
export const CloudMessaging_Initialize = (mustRegister = false): Promise<void> =>
  inTurn('CloudMessaging_Initialize', async () => {
    if (mustRegister) isRegistered = false;
    if (!isPushAvailable()) return void (await InitCloudMessaging());
    if (await CloudMessaging_CheckPermissions()) {
      if (!isRegistered) await CloudMessaging_RegisterDevice();
    } else {
      isRegistered = false; // the user may have refused since
      await hearPushesWhileOpen();
    }
  });

/** The phone may be allowed to notify by now, have a line again or another token, or be in a new session. */
export const CloudMessaging_InitializeAgain = ({ mustRegister = false } = {}): Promise<void> =>
  guarded('CloudMessaging_InitializeAgain', async () => {
    if (isPushAvailable() && (await isSignedIn())) await CloudMessaging_Initialize(mustRegister);
  });

export async function CloudMessaging_UnregisterDevice(): Promise<void> {
  isRegistered = false;
  if (!isPushAvailable()) return void (await unregisterOlderWay());
  await unregisterFromPushes();
  const { value: HardwareId = '' } = await hardwareId();
  await UnregisterDevice({ ApplicationId: CONST_ApplicationName(), HardwareId });
}

/** Hands a push to the module that it concerns; afterwards the tables and badges are up to date. */
export async function Notification_ProcessNotification(KeyValuePairList: KeyValuePairRec[]) {
  const { StoreId, ...notification } = PushNotificationField_GetNotificationFields(KeyValuePairList);
  let concerned = StoreId;
  try {
    concerned = await processByModule(notification, StoreId);
  } catch (error) {
    logError('Notification_ProcessNotification', caught(error));
    // it brings what the lost call would have; many pushes on a dead line ask for it once
    if (!isPostponed(String(SyncUnit.allData))) startWholeSync();
  }
  // a push without a store of its own concerns the one in session
  return { ...notification, StoreId: concerned || variables.SelectedStoreID };
}

type Notification = Omit<ReturnType<typeof PushNotificationField_GetNotificationFields>, 'StoreId'>;

async function processByModule(notification: Notification, StoreId: number): Promise<number> {
  const { ModuleTypeId, PushNotificationTypeId, Attribute1, Attribute2 } = notification;
  switch (ModuleTypeId) {
    case ModuleType.chatting: {
      const { ModuleTypeId: _, ...message } = notification;
      const applications = {
        ApplicationId: CONST_ApplicationName(),
        DesktopApplicationId: CONST_DesktopApplicationName(),
      };
      const concerned = await ProcessNotification({ ...message, ...applications }, startChatSync);
      await Sync_ConversationCounter();
      return concerned;
    }
    case ModuleType.feed: {
      const concerned = identifierOf(Attribute2);
      await ProcessNotification_PostCreationConfigurationChang({
        PushNotificationTypeId,
        StoreId: concerned,
      });
      return concerned;
    }
    case ModuleType.settings:
      await ProcessNotification_Settings();
      return StoreId;
    case ModuleType.leaveRequest:
    case ModuleType.shiftRequest:
    case ModuleType.schedule:
      return ProcessNotification_Planning(ModuleTypeId, Attribute1);
    default:
      return StoreId;
  }
}

/** Brings the planning counts and the badge of the store that the item belongs to up to date. */
export async function ProcessNotification_Planning(ModuleTypeId: number, Attribute1 = ''): Promise<number> {
  const id = identifierOf(Attribute1);
  const { StoreId, badge } = await answeredCounts(ModuleTypeId, id);
  if (!StoreId) return 0; // an item that is gone, or of a store where the user does not work
  await writeCounter(MenuItem.planning, StoreId, badge(await countsOf(StoreId)));
  return StoreId;
}

type Badge = (row: LocalPlanningCountersRec) => number;

async function answeredCounts(ModuleTypeId: number, id: number): Promise<{ StoreId: number; badge: Badge }> {
  if (ModuleTypeId === ModuleType.shiftRequest) {
    const { StoreId, TotalShiftRequestCount } = await ProcessNotification_ShiftRequest(id);
    const others = { CountInbox: 0, CountMyShiftRequests: 0, CountManager: 0 };
    return { StoreId, badge: (row) => TotalShiftRequestCount + planningBadge({ ...row, ...others }) };
  }
  if (ModuleTypeId === ModuleType.schedule) {
    const { StoreId, CountShedule } = await ProcessNotification_Schedule(id);
    return { StoreId, badge: (row) => planningBadge({ ...row, CountSchedule: CountShedule }) };
  }
  const { StoreId, CountLeaveRequest } = await ProcessNotification_LeaveRequest(id);
  return { StoreId, badge: (row) => planningBadge({ ...row, CountLeaveRequest }) };
}

/** For screens that read an item: the badge of its store follows once their own handler has ended. */
export function Async_PlanningUpdateBadgeByModuleTypeId(ModuleTypeId: number, ItemId = 0): void {
  setTimeout(async () => {
    try {
      await ProcessNotification_Planning(ModuleTypeId, String(ItemId));
      // the user may be back at the overview, which shows the counts too; an item that is fetched again comes back here
      readAgain('stored');
    } catch (error) {
      const reason = error instanceof Error ? error.message : String(error);
      log('Velaro', `Failed updating planning badges asynchronously with error: ${reason}`);
    }
  }, 0);
}

export async function ProcessNotification_Settings(): Promise<void> {
  await SyncWrapper_UserStore();
  await Client_SetStoreVariables();
  await SyncWrapper_ApplicationalConfig(CONST_ApplicationName(), now());
}
