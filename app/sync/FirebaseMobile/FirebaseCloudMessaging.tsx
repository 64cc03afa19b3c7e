// Stands in a screen's layout, unseen: registers the device on the older push road and hands on what the user opens.
import { defineComponent } from 'vue';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { listenToOlderPush } from '#app/platform/phone/olderPush';
import { navigateTo, screenAt, Transition } from '#app/platform/screens/navigation';
import { CheckFirebasePlugin, RegisterDevice } from './device';
import { HandleNotificationData } from './notifications';
import type { NotificationDataRec } from './records';

export const FirebaseCloudMessaging = defineComponent({
  name: 'FirebaseCloudMessaging',
  props: { NewNotification: event<[NotificationDataRec]>(), ErrorEvent: event<[string]>() },
  setup(props) {
    // Does nothing until there is a listener, so the block can also end during registration or
    // without the plug-in.
    let stopListening = () => {};
    // The arrow looks the variable up when the block ends; passing stopListening itself would hold
    // on to the empty function.
    const { alive, raise } = useBlock(props, { OnReady, OnDestroy: () => stopListening() });

    async function OnReady(): Promise<void> {
      const { IsAvailable, Error } = CheckFirebasePlugin();
      if (!IsAvailable) return ErrorHandler(Error);
      await RegisterDevice();
      // Registration may wait seconds for a token. If the block ended meanwhile, OnDestroy has
      // already run and nothing would stop a listener added now.
      if (!alive()) return;
      stopListening = listenToOlderPush(({ data, error }) =>
        data ? NotificationHandler(JSON.stringify(data)) : ErrorHandler(error),
      );
    }

    const ErrorHandler = (error: string) => raise(props.ErrorEvent, error);

    async function NotificationHandler(NotificationJSON: string) {
      const notification = HandleNotificationData(NotificationJSON);
      // Moves on by itself just for a tap from the background whose link names a screen of the
      // app; otherwise the parent decides.
      if (notification.AppInBackground && screenAt(notification.Deeplink))
        await navigateTo(notification.Deeplink, {}, { transition: Transition.default });
      else await raise(props.NewNotification, notification);
    }

    return () => null;
  },
});
