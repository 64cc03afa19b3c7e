// Pushes through the phone's own service, which knows Android phones and iPhones by one kind of token.
import { type PushMessage, PushMessageRec, pushChannel } from '../calls/pushMessage';
import { ending } from './answer';
import { hasNativePlugin, platform } from './platform';
import { Messaging } from './plugins';
import { deliver } from './pushDelivery';

/** A build without a push project leaves the plug-in out. */
export const hasService = (): boolean => hasNativePlugin('FirebaseMessaging');

let listening = false;
/** The container keeps what came before, such as the tap that started the app. */
export function listenToService(): void {
  if (listening) return;
  listening = true;
  if (platform() === 'android') {
    const channel = { id: pushChannel, name: 'Nieuws, chat en planning', importance: 4 } as const;
    Messaging.createChannel(channel).catch(() => {}); // older phones have none
  }
  ending(
    Messaging.addListener('notificationReceived', ({ notification }) => {
      const push = fromService(notification);
      deliver(push.IsSilent ? 'silent' : 'received', push);
    }),
  );
  ending(
    Messaging.addListener('notificationActionPerformed', ({ actionId, notification }) => {
      if (actionId !== 'dismiss') deliver('clicked', fromService(notification));
    }),
  );
}

/** The phone's next user gets another token, and sees nothing that was sent to this one. */
export const leaveService = () =>
  Promise.allSettled([Messaging.removeAllDeliveredNotifications(), Messaging.deleteToken()]);

interface ServiceNotification {
  id?: string;
  title?: string;
  body?: string;
  data?: unknown;
}

/** The service carries our extra data as members of `data`; an iPhone adds its own "aps" to them. */
export function fromService({ id, title, body, data }: ServiceNotification): PushMessage {
  const members: Record<string, unknown> = Object(data);
  const { click_action: Deeplink, aps: _aps, 'gcm.message_id': idOnIphone, ...extra } = members;
  const text = (value: unknown = '') => (typeof value === 'string' ? value : JSON.stringify(value));
  return PushMessageRec({
    Id: text(idOnIphone ?? id),
    Title: title,
    Text: body,
    Deeplink: text(Deeplink),
    IsSilent: !title && !body,
    ExtraData: Object.entries(extra).map(([Key, value]) => ({ Key, Value: text(value) })),
  });
}
