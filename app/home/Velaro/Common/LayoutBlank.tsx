import { defineComponent, onBeforeUnmount } from 'vue';
import { boolean } from '#app/platform';
import { event, inputs, places, useBlock } from '#app/platform/blocks/blocks';
import { exitApp, onBackKey } from '#app/platform/phone/platform';
import { OfflineDataSyncEvents } from './OfflineDataSyncEvents';

/** A bare frame: the sync engine and the Back key, nothing else. */
export const LayoutBlank = defineComponent({
  name: 'LayoutBlank',
  props: { ...inputs({ ExitAppOnBackButtonPress: boolean }), BackButtonPressed: event() },
  slots: places<'content'>(),
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    // whatever is under way ends first
    const pressed = () =>
      setTimeout(() => (props.ExitAppOnBackButtonPress ? exitApp() : raise(props.BackButtonPressed)), 0);
    onBeforeUnmount(onBackKey(pressed));
    return () => (
      <div class="layout">
        {slots.content?.()}
        <OfflineDataSyncEvents />
      </div>
    );
  },
});
