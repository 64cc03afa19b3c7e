import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { SyncUserStoreFeedFeatures } from './features';

/** A store began or stopped letting people write posts: the buttons for it follow. */
export async function ProcessNotification_PostCreationConfigurationChang({
  PushNotificationTypeId,
}: {
  PushNotificationTypeId: number;
  StoreId: number;
}): Promise<void> {
  if (PushNotificationTypeId === PushNotificationType.feed_PostCreationConfigurationChange)
    await SyncUserStoreFeedFeatures();
}
