/*
 * Lays out a header, the network notices, a content area and a bottom area from the host's slots.
 * Scrolling the content sets `isScrolled`, which gives the header its `scrolled` class; the
 * notices report network changes, which are passed on to the host.
 */
import { defineComponent, ref } from 'vue';
import { text } from '#app/platform';
import { event, inputs, places, useBlock } from '#app/platform/blocks/blocks';
import { WB_NetworkStatus } from './WB_NetworkStatus';

/** A view over a screen: only its content scrolls, between the header and the bottom area. */
export const WB_Modal_Layout = defineComponent({
  name: 'WB_Modal_Layout',
  props: { ...inputs({ HeaderExtendedClass: text }), NetworkStatusChanged: event<[boolean]>() },
  slots: places<'left' | 'title' | 'right' | 'content' | 'bottom'>(),
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    const isScrolled = ref(false);
    const OnScroll = ({ currentTarget }: Event) => {
      isScrolled.value = (currentTarget as Element).scrollTop > 0;
    };
    // The content must directly follow `WB_NetworkStatus`: that block takes its next sibling
    // element as the area to scroll along when a notice comes or goes.
    return () => (
      <div class="overlay">
        <header class={['header', isScrolled.value && 'scrolled', props.HeaderExtendedClass]}>
          {slots.left?.()}
          <h2 class="header-title">{slots.title?.()}</h2>
          {slots.right?.()}
        </header>
        <WB_NetworkStatus NetworkStatusChanged={(isOnline) => raise(props.NetworkStatusChanged, isOnline)} />
        <div class="content" tabindex={0} onScroll={OnScroll}>
          {slots.content?.()}
        </div>
        <div class="bottom">{slots.bottom?.()}</div>
      </div>
    );
  },
});
