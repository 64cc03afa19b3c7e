/*
 * Surrounds a screen's header, content and bottom with the listeners and services that screens
 * share, and passes what happens on to the screen as events. Keyboard, Back key and push listeners
 * start during setup and end on unmount. Services for signed-in users are mounted once the sign-in
 * check has succeeded. Where push is not available, FirebaseCloudMessaging feeds its data into the
 * same handler as an ordinary push. The scroll handler slides the header away, and pulling down
 * refreshes if the screen listens for it.
 */
import PullRefresh from 'vant/es/pull-refresh';
import 'vant/es/pull-refresh/style';
import { defineComponent, onBeforeUnmount, ref } from 'vue';
import type { NotificationStrRec } from '#app/libraries/DOvuri_Lib/records';
import { WB_NetworkStatus } from '#app/libraries/DOvuri_Pat/WB_NetworkStatus';
import { boolean, longInteger, trace } from '#app/platform';
import { event, inputs, places, useBlock } from '#app/platform/blocks/blocks';
import type { PushMessage } from '#app/platform/calls/pushMessage';
import { onKeyboard, showAccessoryBar } from '#app/platform/phone/keyboard';
import { onBackKey } from '#app/platform/phone/platform';
import { isPushAvailable, listenForPushes } from '#app/platform/phone/push';
import { navigateTo, Transition, visit } from '#app/platform/screens/navigation';
import { FirebaseCloudMessaging } from '#app/sync/FirebaseMobile/FirebaseCloudMessaging';
import { WB_LogOnline } from '#app/sync/UserOnline_MCW/WB_LogOnline';
import { Notification_ProcessNotification } from '../background/push';
import { CONST_Milliseconds } from '../constants';
import { whenAppUpdated } from '../entry/appUpdated';
import { Client_SetStoreVariables } from '../entry/stores';
import { isSignedIn } from '../signedIn';
import { variables } from '../variables';
import { AddKeyboardHeightiOS, AjustFocus, ZeroHeight } from './layoutKeyboard';
import { OfflineDataSyncEvents } from './OfflineDataSyncEvents';
import { WB_CheckAzureADSession } from './WB_CheckAzureADSession';

/** Frames a screen and tells it what happens behind it: pushes, syncs, the network, the Back key, the keyboard. */
export const Layout = defineComponent({
  name: 'Layout',
  props: {
    /** `StoreId` is for a screen that may show something of another store than the one in session. */
    ...inputs({
      HideHeaderOnScroll: boolean,
      AddKeyboardHeightWhenKeyboardOpen: boolean,
      StoreId: longInteger,
    }),
    FirebaseNewNotification: event<[NotificationStrRec]>(),
    OnSyncStart: event<[SyncUnit: string]>(),
    OnSyncComplete: event<[SyncUnit: string]>(),
    OnSyncError: event<[SyncUnit: string, ErrorMessage: string]>(),
    NetworkStatusChanged: event<[IsNetworkOnline: boolean]>(),
    OnPullToRefresh: event(),
    BackButtonPressed: event(),
    KeyboardWillShow: event(),
    KeyboardDidHide: event(),
  },
  slots: places<'header' | 'content' | 'bottom'>(),
  setup(props, { slots }) {
    const { raise, alive, later } = useBlock(props, {
      async OnInitialize() {
        isServed.value = await isSignedIn();
      },
      OnReady() {
        // When the content was held back, the header and bottom get a frame to be painted before
        // the heavier part is added.
        if (!hasContent.value) requestAnimationFrame(() => later(showContent));
        void showAccessoryBar(true);
        whenAppUpdated();
      },
    });
    /** The services behind a screen are for a signed-in user. */
    const isServed = ref(false);
    // Read once during setup: without frameFirst the content is part of the first render.
    const hasContent = ref(!visit.frameFirst);
    function showContent() {
      hasContent.value = true;
    }
    const isScrolled = ref(false);
    /** Of the header while it has made room for the content. */
    const hiddenHeight = ref(0);
    const isRefreshing = ref(false);
    const header = ref<HTMLElement | null>(null);
    const bottomkeyboard = ref<HTMLElement | null>(null);
    // A function and not an object, because both elements are null until the screen is mounted;
    // each keyboard event looks them up afresh.
    const frame = () => ({ header: header.value, bottomkeyboard: bottomkeyboard.value });

    type Processed = Awaited<ReturnType<typeof Notification_ProcessNotification>>;
    // The screen's event calls the module ModuleId and carries no store, so ModuleTypeId is
    // renamed and StoreId left out.
    const tellScreen = ({ ModuleTypeId: ModuleId, StoreId: _, ...fields }: Processed) =>
      raise(props.FirebaseNewNotification, { ModuleId, ...fields });

    // A push can arrive while OnInitialize is still checking, so a false isServed leads to a new
    // check. The result is a boolean or a promise, hence the await in the callers.
    const takesPushes = () => isServed.value || isSignedIn();
    async function OnDefaultNotificationReceived({ ExtraData }: PushMessage) {
      if (await takesPushes()) await tellScreen(await Notification_ProcessNotification(ExtraData));
    }
    // Every silent push is processed for a signed-in user, but the screen hears of it only if its
    // store matters there. With store 5 selected and StoreId 8, a push for 8 is told and one for 9
    // is not.
    async function OnSilentNotificationReceived({ ExtraData }: PushMessage) {
      if (!(await takesPushes())) return;
      const processed = await Notification_ProcessNotification(ExtraData);
      // Has to come before the comparison, which reads SelectedStoreID.
      await Client_SetStoreVariables();
      const concernsScreen = [variables.SelectedStoreID, props.StoreId].includes(processed.StoreId);
      // The screen may have been left during the awaits above.
      if (alive() && concernsScreen) await tellScreen(processed);
    }
    /** Also for a tap on an action of a notification. */
    const OnNotificationClicked = ({ Deeplink }: PushMessage) =>
      Deeplink
        ? navigateTo(Deeplink, {}, { transition: Transition.default, isFromOutside: true })
        : undefined;

    async function ActionHandler_OnPullToRefreshTrigger() {
      try {
        await raise(props.OnPullToRefresh);
      } finally {
        // Also reached when the screen's handler fails, so the spinner does not keep turning; the
        // error still goes on to the caller.
        isRefreshing.value = false;
      }
    }
    // The position of the last scroll that counted, not of the last event. Small steps therefore
    // add up: from 0, a move to 5 is ignored, and a move on to 10 counts as 10.
    let lastTop = 0;
    const OnScroll = ({ currentTarget }: Event) => {
      const { scrollTop, scrollHeight, clientHeight } = currentTarget as Element;
      // Set before the early return, so the header's scrolled class also works on screens that
      // keep their header.
      isScrolled.value = scrollTop > 0;
      if (!props.HideHeaderOnScroll || Math.abs(scrollTop - lastTop) < 8) return;
      // Hiding works through the margin, so this height stays the same while the header is away.
      // With a header of 60, scrolling down hides it while more than 120 remains below; scrolling
      // up, or being within the first 60, brings it back.
      const height = header.value?.offsetHeight ?? 0;
      // near the end it stays as it is: the room that it gives would move the content again
      if (scrollTop < lastTop || scrollTop < height) hiddenHeight.value = 0;
      else if (scrollHeight - clientHeight - scrollTop > 2 * height) hiddenHeight.value = height;
      lastTop = scrollTop;
    };

    const makesRoom = () => props.AddKeyboardHeightWhenKeyboardOpen;
    // Each of these calls returns the function that ends it. A new listener belongs in this list,
    // or it would outlive the screen.
    const ends = [
      onBackKey(() => raise(props.BackButtonPressed)),
      onKeyboard({
        // The room is made first and the focus adjusted after that; the screen's own handler comes
        // last.
        willShow(height) {
          AddKeyboardHeightiOS(frame(), makesRoom(), height);
          AjustFocus();
          return raise(props.KeyboardWillShow);
        },
        willHide: () => ZeroHeight(frame(), makesRoom()),
        // The heights are reset a second time after the screen's handler has finished, on top of
        // the reset in willHide.
        async didHide() {
          await raise(props.KeyboardDidHide);
          ZeroHeight(frame(), makesRoom());
        },
      }),
      listenForPushes({
        received: OnDefaultNotificationReceived,
        silent: OnSilentNotificationReceived,
        clicked: OnNotificationClicked,
      }),
    ];
    // Without this a screen that has been left would still answer the Back key, the keyboard and
    // pushes.
    onBeforeUnmount(() => {
      for (const end of ends) end();
    });

    // Serves as the slot of PullRefresh and is called directly without it. While the content is
    // held back it gives false, which Vue draws as nothing.
    const content = () => hasContent.value && slots.content?.();
    return () => (
      <div class="layout">
        <div
          ref={header}
          class={['layout-header', isScrolled.value && 'scrolled']}
          style={{
            marginTop: hiddenHeight.value ? `calc(var(--v-top) - ${hiddenHeight.value}px)` : undefined,
          }}
        >
          {slots.header?.()}
        </div>
        <WB_NetworkStatus NetworkStatusChanged={(online) => raise(props.NetworkStatusChanged, online)} />
        <div class="content" tabindex={0} onScroll={OnScroll}>
          {props.OnPullToRefresh ? (
            <PullRefresh
              modelValue={isRefreshing.value}
              onUpdate:modelValue={(value: boolean) => {
                // Vant sets this to true when the user lets go; the refresh handler sets it back.
                isRefreshing.value = value;
              }}
              onRefresh={ActionHandler_OnPullToRefreshTrigger}
            >
              {content}
            </PullRefresh>
          ) : (
            content()
          )}
        </div>
        <div ref={bottomkeyboard} class="bottomkeyboard" />
        {slots.bottom?.()}
        <OfflineDataSyncEvents
          SyncStart={(unit) => raise(props.OnSyncStart, unit)}
          SyncComplete={(unit) => raise(props.OnSyncComplete, unit)}
          SyncError={(unit, message) => raise(props.OnSyncError, unit, message)}
        />
        {isServed.value && (
          <>
            <WB_CheckAzureADSession />
            <WB_LogOnline Milliseconds={CONST_Milliseconds()} />
            {!isPushAvailable() && (
              <FirebaseCloudMessaging
                NewNotification={({ DataKeyValues }) =>
                  OnDefaultNotificationReceived({ ExtraData: DataKeyValues } as PushMessage)
                }
                ErrorEvent={(reason) => trace('FirebaseCloudMessaging', reason)}
              />
            )}
          </>
        )}
      </div>
    );
  },
});
