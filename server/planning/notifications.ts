// What people are told about the planning: a line among their notifications, and a push that brings the counts
// on their phones up to date.
import { NotificationType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { DateTime } from '#app/platform';
import { featureCodes, notToBeDisturbed } from '../core/doNotDisturb';
import { notify } from '../core/notifications';

const pushTypes = {
  leaveRequest: PushNotificationType.leaveRequest_Change,
  shiftRequest: PushNotificationType.shiftRequest_Change,
  schedule: PushNotificationType.schedule_Change,
};

interface News {
  Message: string;
  /** The screen that a tap opens. */
  URL: string;
  CreatedBy: number;
  CreatedOn: DateTime;
}

export async function tell(
  kind: keyof typeof pushTypes,
  { Id, StoreId }: { Id: number; StoreId: number },
  userIds: number[],
  news: News,
) {
  const notification = { ...news, StoreId, EntityId: Id, NotificationTypeId: NotificationType[kind] };
  const extraData = { PushNotificationTypeId: pushTypes[kind], Attribute1: Id };
  const muted = await notToBeDisturbed(userIds, featureCodes.Planning_FeatureCode);
  const others = userIds.filter((id) => !muted.has(id));
  if (others.length) await notify(others, notification, {}, extraData);
  if (muted.size) await notify(muted, notification, { IsSilent: true }, extraData);
}
