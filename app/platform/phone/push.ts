// Pushes: the phone's push service, and in the browser the server's event stream.
import { type PushMessage, PushMessageRec, streamToken } from '../calls/pushMessage';
import { serverOrigin } from '../calls/serverCall';
import { type Answer, answer, missing } from './answer';
import { newestListener } from './newestListener';
import { hasNativePlugin, isNative } from './platform';
import { isVisible } from './visibility';

export interface PushListener {
  /** One that has something to read. */
  received(push: PushMessage): void;
  /** One that only tells the app to refresh. */
  silent(push: PushMessage): void;
  /** The user tapped it. */
  clicked(push: PushMessage): void;
}
type Kind = keyof PushListener;

const pushes = newestListener<[Kind, PushMessage]>();
const seen: string[] = [];

function deliver(kind: Kind, push: PushMessage) {
  const mark = `${kind} ${push.Id}`;
  if (push.Id && seen.includes(mark)) return;
  seen.splice(0, 0, mark);
  seen.length = Math.min(seen.length, 100);
  pushes.tell([kind, push]);
}

/** Answers how to stop listening. */
export function listenForPushes(listener: PushListener): () => void {
  if (hasService()) listenToService();
  return pushes.listen(([kind, push]) => listener[kind](push));
}

const hasService = () => hasNativePlugin('PushNotifications');
export const isPushAvailable = (): boolean =>
  isNative() ? hasService() : typeof EventSource !== 'undefined';

export type PushPermission = 'granted' | 'denied' | 'prompt';

/** Whether pushes may reach this phone. A browser's event stream needs nobody's leave. */
export const pushPermission = (): Promise<Answer<PushPermission>> =>
  answer(async () =>
    isNative() ? permitted((await (await service()).checkPermissions()).receive) : 'granted',
  );

export const requestPushPermission = (): Promise<Answer<PushPermission>> =>
  answer(async () =>
    isNative() ? permitted((await (await service()).requestPermissions()).receive) : 'granted',
  );

const permitted = (state: string): PushPermission =>
  state === 'granted' || state === 'denied' ? state : 'prompt';

let isRegistered = false;
/** Whether this phone gets pushes in this run of the app. */
export const isRegisteredForPushes = (): boolean => isRegistered;

/** Has pushes sent to this phone and answers the token by which the server names it. */
export const registerForPushes = (): Promise<Answer<string>> =>
  answer(async () => {
    const token = isNative() ? await registerWithService() : takeStream();
    isRegistered = true;
    return token;
  });

export const unregisterFromPushes = (): Promise<Answer> =>
  answer(async () => {
    pushes.forgetWaiting(); // they were for whoever signs out now
    isRegistered = false;
    if (isNative()) await (await service()).unregister();
    else closeStream();
  });

/** The phone's settings page for this app's notifications. */
export const openNotificationSettings = (): Promise<Answer> =>
  answer(async () => {
    if (!isNative()) throw missing('De instellingenpagina');
    const { NativeSettings, AndroidSettings, IOSSettings } = await import('capacitor-native-settings');
    await NativeSettings.open({
      optionAndroid: AndroidSettings.AppNotification,
      optionIOS: IOSSettings.AppNotification,
    });
  });

/** The phone's settings page for this app. */
export const openAppSettings = (): Promise<Answer> =>
  answer(async () => {
    if (!isNative()) throw missing('De instellingenpagina');
    const { NativeSettings, AndroidSettings, IOSSettings } = await import('capacitor-native-settings');
    await NativeSettings.open({
      optionAndroid: AndroidSettings.ApplicationDetails,
      optionIOS: IOSSettings.App,
    });
  });

// --- the phone's push service ---

const service = async () => (await import('@capacitor/push-notifications')).PushNotifications;

async function registerWithService(): Promise<string> {
  const PushNotifications = await service();
  const handles: { remove(): Promise<void> }[] = [];
  try {
    return await new Promise<string>((resolve, reject) => {
      const listen = async () => {
        handles.push(
          await PushNotifications.addListener('registration', ({ value }) => resolve(value)),
          await PushNotifications.addListener('registrationError', ({ error }) => reject(new Error(error))),
        );
        await PushNotifications.register();
      };
      listen().catch(reject);
      setTimeout(() => reject(new Error('De telefoon kreeg geen adres voor meldingen.')), 30_000);
    });
  } finally {
    for (const handle of handles) void handle.remove();
  }
}

let listening = false;
async function listenToService() {
  if (listening) return;
  listening = true;
  const PushNotifications = await service();
  await PushNotifications.addListener('pushNotificationReceived', (notification) => {
    const push = fromService(notification);
    deliver(push.IsSilent ? 'silent' : 'received', push);
  });
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
    deliver('clicked', fromService(notification)),
  );
}

interface ServiceNotification {
  id?: string;
  title?: string;
  body?: string;
  data?: Record<string, unknown>;
}

/** The service carries our extra data as members of `data`; an iPhone adds its own "aps" to them. */
export function fromService({ id, title, body, data = {} }: ServiceNotification): PushMessage {
  const { click_action: Deeplink, aps: _aps, ...extra } = data;
  const text = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value));
  return PushMessageRec({
    Id: id,
    Title: title,
    Text: body,
    Deeplink: Deeplink ? String(Deeplink) : '',
    IsSilent: !title && !body,
    ExtraData: Object.entries(extra).map(([Key, value]) => ({ Key, Value: text(value) })),
  });
}

// --- the server's event stream ---

let stream: EventSource | undefined;
let again: ReturnType<typeof setTimeout> | undefined;
let failures = 0;
/** Up to where pushes have come: a new stream begins with what was missed. */
let lastPosition = '';

function takeStream(): string {
  lastPosition = '';
  openStream();
  // browsers only let a page ask to show notifications when the user has just touched it
  if (globalThis.Notification?.permission === 'default')
    addEventListener('click', () => void Notification.requestPermission(), { once: true });
  return streamToken;
}

function openStream() {
  closeStream();
  const address = `${serverOrigin()}/moduleservices/events${lastPosition && `?after=${lastPosition}`}`;
  const opened = new EventSource(address, { withCredentials: true });
  stream = opened;
  opened.onopen = () => {
    failures = 0;
  };
  const reached = ({ lastEventId }: MessageEvent) => {
    lastPosition = lastEventId;
  };
  opened.addEventListener('ready', reached);
  opened.onmessage = (event) => {
    reached(event);
    fromStream(event.data);
  };
  opened.onerror = () => {
    // the browser itself tries again after a broken connection, but not after a refusal
    if (opened.readyState !== EventSource.CLOSED || opened !== stream) return;
    again = setTimeout(openStream, Math.min(60_000, 2000 * 2 ** failures++));
  };
}

function closeStream() {
  clearTimeout(again);
  stream?.close();
  stream = undefined;
}

function fromStream(data: string) {
  const push = PushMessageRec.read(JSON.parse(data));
  deliver(push.IsSilent ? 'silent' : 'received', push);
  if (push.IsSilent || isVisible() || globalThis.Notification?.permission !== 'granted') return;
  const shown = new Notification(push.Title, { body: push.Text, tag: push.Id });
  shown.onclick = () => {
    window.focus();
    shown.close();
    deliver('clicked', push);
  };
}
