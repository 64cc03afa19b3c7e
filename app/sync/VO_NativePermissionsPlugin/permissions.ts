// The phone's permission to show notifications. Without the push service every action but the first one fails.
import type { Answer } from '#app/platform/phone/answer';
import {
  isPushAvailable,
  isRegisteredForPushes,
  openAppSettings,
  openNotificationSettings,
  pushPermission,
  registerForPushes,
  requestPushPermission,
} from '#app/platform/phone/push';
import { ErrorRec, NotificationTypeRec } from './records';
import { iOSNotificationAuthorizationStatus, iOSNotificationTypes } from './staticLists';

export const CheckNativePermissionsPlugin = (): boolean => isPushAvailable();

function outcomeOf<T>({ code, message, value }: Answer<T>) {
  if (code === 'missing') throw new Error(message);
  return { value, outcome: { Success: code === '0', ErrorMsg: message } };
}

/** Whether this phone is registered for pushes. */
export const CheckNotificationAutorization = async () => {
  const { outcome } = outcomeOf(await pushPermission());
  return { ...outcome, Authorized: outcome.Success && isRegisteredForPushes() };
};

export async function CheckNotificationsEnabled() {
  const { outcome, value } = outcomeOf(await pushPermission());
  return { ...outcome, Enabled: value === 'granted' };
}

const statuses = {
  prompt: iOSNotificationAuthorizationStatus.notRequested,
  denied: iOSNotificationAuthorizationStatus.deniedAlways,
  granted: iOSNotificationAuthorizationStatus.granted,
};

export async function GetNotificationAuthorizationStatus() {
  const { outcome, value } = outcomeOf(await pushPermission());
  return { ...outcome, Status: value ? statuses[value] : '' };
}

/** The push service gives leave for all types together. */
export async function GetRemoteNotificationTypes() {
  const { Enabled, ErrorMsg } = await CheckNotificationsEnabled();
  return {
    NotificationTypes: Object.values(iOSNotificationTypes).map((NotificationType) =>
      NotificationTypeRec({ NotificationType, IsEnabled: Enabled }),
    ),
    Error: ErrorRec({ ErrorMessage: ErrorMsg }),
  };
}

interface Request {
  RequestAlert: boolean;
  RequestSound: boolean;
  RequestBadge: boolean;
  /** Asks only, and leaves the registration for pushes to somebody else. */
  OmitRegistration: boolean;
}

/** The push service asks for all types together, once any is wanted. */
export async function RequestNotificationAuthorization(request: Request) {
  const { RequestAlert, RequestSound, RequestBadge, OmitRegistration } = request;
  if (!RequestAlert && !RequestSound && !RequestBadge) return { Success: true, ErrorMsg: '' };
  const { outcome, value } = outcomeOf(await requestPushPermission());
  if (value !== 'granted' || OmitRegistration) return outcome;
  return outcomeOf(await registerForPushes()).outcome;
}

// neither learns whether the page opened

export const SwitchToAppSettings = (): void => void openAppSettings();
export const SwitchToNotificationSettings = (): void => void openNotificationSettings();
