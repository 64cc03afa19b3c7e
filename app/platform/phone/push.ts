// Pushes: through the phone's push service, and without one over the server's event stream.
import { type Answer, answer, ending, missing } from './answer';
import { isOlderPushAvailable } from './olderPush';
import { isNative } from './platform';
import { Messaging, NativeSettings } from './plugins';
import { type PushListener, pushes } from './pushDelivery';
import { hasService, leaveService, listenToService } from './pushService';
import { closeStream, onStreamReopened, takeStream } from './pushStream';

export type { PushListener };
export { onStreamReopened };

/** Answers how to stop listening. */
export function listenForPushes(listener: PushListener): () => void {
  if (hasService()) listenToService();
  return pushes.listen(([kind, push]) => listener[kind](push));
}

/** False on a phone that carries the older plug-in in the place of this one. */
export const isPushAvailable = (): boolean =>
  hasService() || (!isOlderPushAvailable() && typeof EventSource !== 'undefined');

export type PushPermission = 'granted' | 'denied' | 'prompt';

/** The event stream needs nobody's leave. */
const permission = (ask: () => Promise<{ receive: string }>): Promise<Answer<PushPermission>> =>
  answer(async () => {
    const state = hasService() ? (await ask()).receive : 'granted';
    return state === 'granted' || state === 'denied' ? state : 'prompt';
  });

/** Whether pushes may reach this phone. */
export const pushPermission = () => permission(Messaging.checkPermissions);
export const requestPushPermission = () => permission(Messaging.requestPermissions);

/** By which pushes reach this phone now; "" while none do. */
let token = '';
/** Whether this phone gets pushes in this run of the app. */
export const isRegisteredForPushes = (): boolean => token !== '';

/** Has pushes sent to this phone and answers the token for the server; "" when that should keep the one it has. */
export const registerForPushes = (): Promise<Answer<string>> =>
  answer(async () => {
    // a service that is out of reach, or an iPhone that is not ready yet, gives its token later
    const given = hasService() ? await Messaging.getToken().catch(() => undefined) : undefined;
    if (given?.token) closeStream();
    token = given?.token || takeStream();
    return hasService() && !given?.token ? '' : token;
  });

/** For a phone that may not notify: pushes come while the app is open. */
export const hearPushesWhileOpen = (): Promise<Answer<string>> => answer(takeStream);

/** The service has given a registered phone another token: the server must hear of it. */
export function onNewPushToken(listener: () => void): () => void {
  if (!hasService()) return () => {};
  return ending(
    Messaging.addListener('tokenReceived', (given) => {
      if (token && token !== given.token) listener();
    }),
  );
}

export const unregisterFromPushes = (): Promise<Answer> =>
  answer(async () => {
    pushes.forgetWaiting(); // they were for whoever signs out now
    token = '';
    closeStream();
    if (hasService()) await leaveService();
  });

const openSettings = (page: Parameters<typeof NativeSettings.open>[0]): Promise<Answer> =>
  answer(async () => {
    if (!isNative()) throw missing('De instellingenpagina');
    await NativeSettings.open(page);
  });

/** The phone's settings page for this app's notifications. */
export const openNotificationSettings = () =>
  openSettings({ optionAndroid: 'app_notification', optionIOS: 'appNotification' });

/** The phone's settings page for this app. */
export const openAppSettings = () => openSettings({ optionAndroid: 'application_details', optionIOS: 'app' });
