// The older push road: permission and registration, for phones without the present push plug-in.
import { caught, log, logError, now } from '#app/platform';
import { hardwareId } from '#app/platform/phone/buildInfo';
import { showConfirm } from '#app/platform/phone/dialogs';
import { askOlderPush, isOlderPushAvailable } from '#app/platform/phone/olderPush';
import { SwitchToNotificationSettings } from '../VO_NativePermissionsPlugin/permissions';
import { GetDevicePlatform } from './platform';
import {
  AndroidPermissionsRec,
  General_ResponseRec,
  InitCloudMessaging_ResponseRec,
  RegisterDevice_ResponseRec,
} from './records';
import {
  GetSiteProperty_EnableLogs,
  RegisterDevice as registerAtServer,
  UnregisterDevice as unregisterAtServer,
} from './serverActions';
import { AndroidPermissions } from './tables';

/** Both push roads register under this name, so that either can undo it. */
const ApplicationId = 'Velaro';

export function CheckFirebasePlugin() {
  const IsAvailable = isOlderPushAvailable();
  return { IsAvailable, Error: IsAvailable ? '' : 'De oudere dienst voor meldingen ontbreekt.' };
}

export async function GetToken() {
  const { code, value } = await askOlderPush('getToken');
  return { Token: value ?? '', IsSuccess: code === '0' };
}

export async function GetId() {
  const { code, value } = await askOlderPush('getId');
  return { Id: value ?? '', IsSuccess: code === '0' };
}

export async function HasPermission() {
  const { code, message, value } = await askOlderPush('hasPermission');
  return { hasPermission: value?.isEnabled ?? false, IsSuccess: code === '0', ErrorMessage: message };
}

/** Asks the user; answers whether the asking succeeded. */
export const GrantsPermission = async (): Promise<boolean> =>
  (await askOlderPush('requestPermission')).code === '0';

export const SetAlreadyAskedPermissions = async (): Promise<void> =>
  void (await AndroidPermissions.create(AndroidPermissionsRec({ AlreadyAsked: true, AskedOn: now() })));

/** Answers whether the user wants to go to the phone's settings. */
export const ShowSettingsPopup = async (): Promise<boolean> =>
  (await showConfirm(
    'Je kan push notificaties aanzetten in je instellingen. Klik op "Annuleren" om zonder notificaties verder te gaan.',
    { title: 'Notificaties ontvangen?', buttons: ['Ga naar instellingen', 'Annuleren'] },
  )) === 1;

/** The user is asked once, and after a refusal pointed to the settings once. */
async function askPermissionOnce(): Promise<boolean> {
  if ((await HasPermission()).hasPermission) return true;
  if (await AndroidPermissions.count()) return false;
  await GrantsPermission();
  await SetAlreadyAskedPermissions();
  if ((await HasPermission()).hasPermission) return true;
  if (await ShowSettingsPopup()) SwitchToNotificationSettings();
  return false;
}

/** The push service gives its token some time after the first start: asks for it each second. */
async function waitForToken(): Promise<string> {
  for (;;) {
    await new Promise((resolve) => setTimeout(resolve, 1000));
    const { code, message, value } = await askOlderPush('getToken');
    if (code !== '0') throw new Error(message);
    if (value !== null) return value;
  }
}

let token: Promise<string> | undefined;
/** Every screen registers the device; they all wait for the same token. */
function tokenOfRun(): Promise<string> {
  token ??= waitForToken().catch((error) => {
    token = undefined;
    throw error;
  });
  return token;
}

/** Has the signed-in user's pushes sent to this device. A failure is in the response. */
export async function RegisterDevice(): Promise<RegisterDevice_ResponseRec> {
  const response = RegisterDevice_ResponseRec({
    HasPermission: (await HasPermission()).hasPermission,
    DeviceHardwareId: (await hardwareId()).value ?? '',
    ApplicationId,
  });
  try {
    response.RegistrationId = await tokenOfRun();
    const { RegistrationId, DeviceHardwareId } = response;
    const DevicePlatform = GetDevicePlatform();
    const registration = { ApplicationId, RegistrationId, DevicePlatform, DeviceHardwareId };
    response.General_Response = (await registerAtServer(registration)).Response;
  } catch (error) {
    const { name, message } = caught(error);
    logError('RegisterDevice', name);
    response.General_Response = General_ResponseRec({ ErrorCode: name, ErrorMessage: message });
  }
  return response;
}

export async function UnregisterDevice(): Promise<void> {
  const DeviceHardwareId = (await hardwareId()).value ?? '';
  await unregisterAtServer({ ApplicationId, DeviceHardwareId });
}

/** Starts pushes on this road. */
export async function InitCloudMessaging(): Promise<InitCloudMessaging_ResponseRec> {
  const { IsAvailable, Error: ErrorMessage } = CheckFirebasePlugin();
  if (!IsAvailable)
    return InitCloudMessaging_ResponseRec({ General_Response: General_ResponseRec({ ErrorMessage }) });
  const PermissionGranted = await askPermissionOnce();
  const response = await RegisterDevice();
  await logOutcome(response.General_Response.Success);
  return { PermissionGranted, ...response };
}

/** The server says whether this road writes to the phone's log. */
async function logOutcome(isRegistered: boolean): Promise<void> {
  const { Value } = await GetSiteProperty_EnableLogs({}).catch((error) => ({ Value: !caught(error) }));
  if (Value) log('InitCloudMessaging', isRegistered ? 'registered' : 'not registered');
}
