// What people are told about the planning: a line among their notifications, and a push that brings the counts
// on their phones up to date.
import { ModuleType, NotificationType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { DateTime } from '#app/platform';
import { featureCodes, notToBeDisturbed } from '../core/doNotDisturb';
import { notify } from '../core/notifications';

const pushTypes = {
  [ModuleType.leaveRequest]: PushNotificationType.leaveRequest_Change,
  [ModuleType.shiftRequest]: PushNotificationType.shiftRequest_Change,
  [ModuleType.schedule]: PushNotificationType.schedule_Change,
};

interface News {
  Message: string;
  /** The screen that a tap opens. */
  URL: string;
  CreatedBy: number;
  CreatedOn: DateTime;
}

export async function tell(
  NotificationTypeId: number,
  { Id, StoreId }: { Id: number; StoreId: number },
  userIds: number[],
  news: News,
) {
  const notification = { ...news, StoreId, EntityId: Id, NotificationTypeId };
  const { ModuleTypeId } = NotificationType.row(NotificationTypeId)!;
  const extraData = { PushNotificationTypeId: pushTypes[ModuleTypeId], Attribute1: Id };
  const muted = await notToBeDisturbed(userIds, featureCodes.Planning_FeatureCode);
  const others = userIds.filter((id) => !muted.has(id));
  if (others.length) await notify(others, notification, {}, extraData);
  if (muted.size) await notify(muted, notification, { IsSilent: true }, extraData);
}
