import type { KeyValuePairRec } from './records';
import { SyncPushNotificationTypess } from './serverActions';
import { PushNotificationField } from './staticLists';
import { LocalPushNotificationType } from './tables';
import { identifierOf } from './texts';

/** What a push's extra data say. Of two pairs with one key the first counts; what is absent reads as 0 or "". */
export function PushNotificationField_GetNotificationFields(KeyValuePairList: KeyValuePairRec[]) {
  const valueOf = (field: number) => {
    const key = PushNotificationField.row(field)!.Label;
    return KeyValuePairList.find(({ Key }) => Key === key)?.Value ?? '';
  };
  return {
    ModuleTypeId: identifierOf(valueOf(PushNotificationField.ModuleTypeId)),
    PushNotificationTypeId: identifierOf(valueOf(PushNotificationField.PushNotificationTypeId)),
    Attribute1: valueOf(PushNotificationField.Attribute1),
    Attribute2: valueOf(PushNotificationField.Attribute2),
    Attribute3: valueOf(PushNotificationField.Attribute3),
    Attribute4: valueOf(PushNotificationField.Attribute4),
    StoreId: identifierOf(valueOf(PushNotificationField.StoreId)),
  };
}

/** Replaces the phone's push types by those of one application. */
export async function SyncLocalPushNotificationTypess(ApplicationalEntityId: number): Promise<void> {
  const { LocalPushNotificationTypess } = await SyncPushNotificationTypess({ ApplicationalEntityId });
  await LocalPushNotificationType.replaceAll(LocalPushNotificationTypess);
}
