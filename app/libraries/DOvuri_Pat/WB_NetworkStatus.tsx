import { defineComponent, nextTick, onBeforeUnmount, ref, watch } from 'vue';
import { restTaps } from '#app/look/glide';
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

    // a notice that comes or goes moves the content below it: that scrolls along, and where it cannot, takes no tap yet
    const notices = ref<HTMLElement>();
    const topOf = (area: HTMLElement) => area.firstElementChild?.getBoundingClientRect().top ?? 0;
    // and not at every update: a content that has just been filled would take no tap either
    watch([online, isPhoneFull], async () => {
      const area = notices.value?.nextElementSibling as HTMLElement;
      const before = topOf(area);
      await nextTick();
      if (area.scrollTop > 0) area.scrollTop += topOf(area) - before;
      if (Math.abs(topOf(area) - before) >= 1) restTaps(area);
    });

    return () => (
      <div class="network-status" role="status" ref={notices}>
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
