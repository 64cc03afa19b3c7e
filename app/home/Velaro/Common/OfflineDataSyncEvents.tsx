/*
 * Links the sync engine to the life of a layout: configures the engine at the start, passes its
 * reports on as the three events and draws nothing. LayoutBlank renders it without handlers, for
 * the engine's sake alone.
 */
import { defineComponent, onBeforeUnmount } from 'vue';
import { onUnanswered } from '#app/chat/Chatting_MCS/arrivals';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { configureSync, onSync } from '#app/platform/calls/sync';
import { onStreamReopened } from '#app/platform/phone/push';
import { catchUp, OfflineDataSync, OfflineDataSyncConfiguration, startChatSync } from '../background/sync';

/** Connects the offline-sync engine to the layout on screen. */
export const OfflineDataSyncEvents = defineComponent({
  name: 'OfflineDataSyncEvents',
  props: {
    SyncStart: event<[SyncUnit: string]>(),
    SyncComplete: event<[SyncUnit: string]>(),
    SyncError: event<[SyncUnit: string, ErrorMessage: string]>(),
  },
  setup(props) {
    const { raise } = useBlock(props, {
      OnInitialize: () => configureSync(OfflineDataSync, OfflineDataSyncConfiguration()),
    });
    // Each subscription starts here, during setup, and hands back the function that ends it.
    // Without these three hooks, every layout shown would leave listeners behind.
    onBeforeUnmount(onStreamReopened(catchUp));
    onBeforeUnmount(onUnanswered(startChatSync));
    onBeforeUnmount(
      onSync({
        start: (unit) => raise(props.SyncStart, unit),
        complete: (unit) => raise(props.SyncComplete, unit),
        error: (unit, message) => raise(props.SyncError, unit, message),
      }),
    );
    return () => null;
  },
});
