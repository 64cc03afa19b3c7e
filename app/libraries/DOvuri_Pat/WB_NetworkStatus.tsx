import { defineComponent, onBeforeUnmount, ref } from 'vue';
import { PhoneFull } from '#app/platform';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { isOnline, onNetworkChange } from '#app/platform/phone/network';
import { isPhoneFull } from '#app/platform/store/phoneFull';
import { WB_IconMessage } from './WB_IconMessage';

/** The notices of a phone without a network or without room; tells its host whenever the network comes or goes. */
export const WB_NetworkStatus = defineComponent({
  name: 'WB_NetworkStatus',
  props: { NetworkStatusChanged: event<[IsNetworkOnline: boolean]>() },
  setup(props) {
    const { raise } = useBlock(props);
    const online = ref(isOnline());
    onBeforeUnmount(
      onNetworkChange((now) => {
        online.value = now;
        return raise(props.NetworkStatusChanged, now);
      }),
    );
    return () => (
      <div class="network-status" role="status">
        {isPhoneFull() && (
          <WB_IconMessage
            Message={new PhoneFull().message}
            MaterialIconNameId="warning"
            ExtendedClass="warning"
          />
        )}
        {!online.value && (
          <WB_IconMessage
            Message="Je bent offline. Je ziet wat al is opgehaald."
            MaterialIconNameId="cloud_off"
            ExtendedClass="warning"
          />
        )}
      </div>
    );
  },
});
