// In-app notifications: one row per user, written together with the push that announces it.

import { LocalNotificationCounterRec, NotificationRec } from '#app/libraries/DOvuri_Lib/records';
import { NotificationStatus, NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { now, record, reference } from '#app/platform';
import { queryOver, table, type Within } from './database';
import { sendPush } from './pushes';

const Notification = table(
  'Notification',
  // without a store it counts in each of the user's stores
  record('Notification', { ...NotificationRec.fields, ModuleTypeId: reference, StoreId: reference }),
  { numbered: true, indexes: [['UserId', 'ModuleTypeId', 'CreatedOn'], ['EntityId']] },
);
export type Notification = ReturnType<typeof Notification.rec>;

type Told = Pick<Notification, 'NotificationTypeId'> &
  Partial<
    Pick<
      Notification,
      'Message' | 'URL' | 'URLAlternative' | 'EntityId' | 'StoreId' | 'CreatedBy' | 'CreatedOn'
    >
  >;
type Push = Parameters<typeof sendPush>[1];

/**
 * Tells these users something: a row in everybody's list and a push. `Message` and `URL` are those of the
 * notification's type unless given, and the push shows and opens the same unless it says otherwise. Call it after
 * the transaction that it tells about, never inside.
 */
export async function notify(
  userIds: Iterable<number>,
  notification: Told,
  push: Push = {},
  extraData: Parameters<typeof sendPush>[2] = {},
) {
  const type = NotificationType.row(notification.NotificationTypeId);
  if (!type) throw new Error('unknown type of notification');
  const CreatedOn = notification.CreatedOn ?? now();
  const told = Notification.rec({
    ...notification,
    Message: notification.Message ?? type.Message,
    URL: notification.URL ?? type.URL,
    ModuleTypeId: type.ModuleTypeId,
    NotificationStatusId: NotificationStatus.unread,
    CreatedOn,
    UpdatedBy: notification.CreatedBy,
    UpdatedOn: CreatedOn,
  });
  const users = [...new Set(userIds)];
  await Notification.createOrUpdateAll(users.map((UserId) => ({ ...told, UserId })));
  sendPush(
    users,
    { Text: told.Message, Deeplink: told.URL, ...push },
    { ModuleTypeId: told.ModuleTypeId, ...(told.StoreId && { StoreId: told.StoreId }), ...extraData },
  );
}

/** The newest of a user's notifications in these modules, read or not. */
export const notificationsOf = (userId: number, moduleTypeIds: readonly number[], atMost: number) =>
  Notification.rows((q) =>
    q
      .where('UserId', '=', userId)
      .where('ModuleTypeId', 'in', moduleTypeIds)
      .orderBy('CreatedOn', 'desc')
      .orderBy('Id', 'desc')
      .limit(atMost),
  );

export const countNotificationsOf = (userId: number, moduleTypeIds: readonly number[]) =>
  Notification.count((q) => q.where('UserId', '=', userId).where('ModuleTypeId', 'in', moduleTypeIds));

/** A user's unread notifications of one module in one store, counted by type. */
export async function unreadCountsOf(userId: number, moduleTypeId: number, storeId: number) {
  const counts = await queryOver({ Notification })
    .selectFrom('Notification')
    .where('UserId', '=', userId)
    .where('ModuleTypeId', '=', moduleTypeId)
    .where('NotificationStatusId', '=', NotificationStatus.unread)
    .where((eb) => eb.or([eb('StoreId', '=', storeId), eb('StoreId', 'is', null)]))
    .groupBy('NotificationTypeId')
    .orderBy('NotificationTypeId')
    .select((eb) => [
      'NotificationTypeId',
      'ModuleTypeId',
      eb.fn.countAll<number>().as('NumberUnreadMessages'),
    ])
    .execute();
  return counts.map((count) => LocalNotificationCounterRec(count));
}

/** The items of one module and store about which a user has something unread. */
export async function unreadEntitiesOf(
  userId: number,
  moduleTypeId: number,
  storeId: number,
): Promise<number[]> {
  const found = await queryOver({ Notification })
    .selectFrom('Notification')
    .where('UserId', '=', userId)
    .where('ModuleTypeId', '=', moduleTypeId)
    .where('StoreId', '=', storeId)
    .where('NotificationStatusId', '=', NotificationStatus.unread)
    .where('EntityId', 'is not', null)
    .select('EntityId')
    .distinct()
    .execute();
  return found.map(({ EntityId }) => EntityId);
}

/** Which ones is said by columns: `{ EntityId: 12, NotificationTypeId: … }`, or `{ Id }` for a single one. */
export const markNotificationsRead = (
  userId: number,
  which: Partial<Pick<Notification, 'Id' | 'EntityId' | 'NotificationTypeId' | 'ModuleTypeId' | 'StoreId'>>,
) =>
  Notification.update(
    { NotificationStatusId: NotificationStatus.read, UpdatedBy: userId, UpdatedOn: now() },
    { ...which, UserId: userId, NotificationStatusId: NotificationStatus.unread },
  );

/** A question that nobody answers any more leaves everybody's list, read or not. */
export const takeBackNotifications = (
  which: Pick<Notification, 'ModuleTypeId' | 'EntityId' | 'NotificationTypeId'>,
  within?: Within,
) => Notification.delete(which, within);
