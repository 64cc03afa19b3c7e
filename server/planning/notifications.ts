// What people are told about the planning: a line among their notifications, and a push that brings the counts
// on their phones up to date.
import { ModuleType, NotificationType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { DateTime } from '#app/platform';
import { featureCodes, notToBeDisturbed } from '../core/doNotDisturb';
import { notify } from '../core/notifications';
import { elsewhereToo } from '../users/stores';
import { Store } from '../users/tables';

const pushTypes = {
  [ModuleType.leaveRequest]: PushNotificationType.leaveRequest_Change,
  [ModuleType.shiftRequest]: PushNotificationType.shiftRequest_Change,
  [ModuleType.schedule]: PushNotificationType.schedule_Change,
};

interface News {
  /** What is told; `where` names the store, for those who also work in another one. */
  Message(where: string): string;
  /** The screen that a tap opens. */
  URL: string;
  CreatedBy: number;
  CreatedOn: DateTime;
}

export async function tell(
  NotificationTypeId: number,
  { Id, StoreId }: { Id: number; StoreId: number },
  userIds: number[],
  { Message, ...news }: News,
) {
  const { ModuleTypeId } = NotificationType.row(NotificationTypeId)!;
  const extraData = { PushNotificationTypeId: pushTypes[ModuleTypeId], Attribute1: Id };
  const muted = await notToBeDisturbed(userIds, featureCodes.Planning_FeatureCode);
  const { Name } = await Store.firstOrEmpty((q) => q.where('Id', '=', StoreId));
  const elsewhere = await elsewhereToo(userIds, StoreId);
  for (const IsSilent of [false, true])
    for (const hasMore of [false, true]) {
      const readers = userIds.filter((id) => muted.has(id) === IsSilent && elsewhere.has(id) === hasMore);
      const told = { ...news, Message: Message(hasMore ? ` in ${Name}` : ''), StoreId, EntityId: Id };
      if (readers.length) await notify(readers, { ...told, NotificationTypeId }, { IsSilent }, extraData);
    }
}
