// Notifications that the user opened, on the older push road.
import { listenToOlderPush, type Opened } from '#app/platform/phone/olderPush';
import { NotificationDataRec } from './records';

const textOf = (value: unknown) =>
  typeof value === 'string' ? value : value === undefined || value === null ? '' : JSON.stringify(value);

/** The notification that the plug-in's data describe. */
export function HandleNotificationData(NotificationJSON: string): NotificationDataRec {
  if (!NotificationJSON) return NotificationDataRec();
  const { title, body, click_action, tap, message, sound, badge, ...extra } = JSON.parse(NotificationJSON);
  return NotificationDataRec({
    Title: textOf(title),
    Body: textOf(body),
    Deeplink: textOf(click_action),
    AppInBackground: Boolean(tap),
    DataKeyValues: Object.entries(extra).map(([Key, value]) => ({ Key, Value: textOf(value) })),
  });
}

/** A notification that is opened within 50 ms; later ones go to the screen. */
export async function OpenNotification() {
  let stop = () => {};
  const happened = await new Promise<Opened | undefined>((resolve) => {
    setTimeout(resolve, 50);
    stop = listenToOlderPush(resolve);
  });
  stop();
  return {
    HasNotification: happened?.data !== undefined,
    NotificationJSON: JSON.stringify(happened?.data) ?? '',
    HasError: happened?.error !== undefined,
    ErrorJSON: JSON.stringify(happened?.error) ?? '',
  };
}
