// The list of a user's notifications.
import { NotificationStatus, NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { type ModuleTypeIdentifierRecord, NotificationStrRec } from '#app/libraries/DOvuri_Pat/records';
import {
  GetNotificationsByUserId,
  Notification_GetTotalByUserIdAndModuleTypeId,
} from '#app/libraries/DOvuri_Pat/serverActions';
import type { RecordOf } from '#app/platform';
import { serve, signedIn } from '../core/actions';
import { countNotificationsOf, notificationsOf } from '../core/notifications';
import { User, UserPhoto } from '../users/tables';

/**
 * The app sends the modules as records, whereas the queries take plain numbers.
 */
const idsIn = (modules: RecordOf<typeof ModuleTypeIdentifierRecord>[]) =>
  modules.map(({ ModuleTypeIdentifier }) => ModuleTypeIdentifier);

serve(GetNotificationsByUserId, signedIn, async ({ MaxRecords, ModuleTypeIdList }, { userId }) => {
  // A negative maximum counts as 0.
  const found = await notificationsOf(userId, idsIn(ModuleTypeIdList), Math.max(MaxRecords, 0));
  // Each author is looked up once, however many notifications are theirs: two queries serve the
  // whole list.
  const authors = [...new Set(found.map(({ CreatedBy }) => CreatedBy))];
  const users = await User.rows((q) => q.where('Id', 'in', authors));
  const photos = await UserPhoto.rows((q) => q.where('UserId', 'in', authors));

  const NotificationStrList = found.map((row) => {
    const type = NotificationType.row(row.NotificationTypeId);
    // Only types that show an avatar name their author. For the others, and for an author who is
    // not found, Id falls back to 0 and Name to empty; the photo is then sought for user 0, which
    // relies on no user having that number.
    const { Id = 0, Name = '' } =
      (type?.IconIsUserAvatar && users.find((user) => user.Id === row.CreatedBy)) || {};
    return NotificationStrRec({
      ...row,
      NotificationTypeLabel: type?.Label,
      IsRead: row.NotificationStatusId === NotificationStatus.read,
      UserName: Name,
      UserAvatar: photos.find(({ UserId }) => UserId === Id)?.Content,
    });
  });
  return { NotificationStrList };
});

// It takes the same modules as the list but no maximum, so the total can be higher than the number
// of notifications listed.
serve(Notification_GetTotalByUserIdAndModuleTypeId, signedIn, async ({ ModuleTypeIdList }, { userId }) => ({
  Total: await countNotificationsOf(userId, idsIn(ModuleTypeIdList)),
}));
