// Stands in every screen's layout, unseen: reports the user online at once, and again while the page is looked at.
import { defineComponent } from 'vue';
import { currentUserId, integer } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { isVisible } from '#app/platform/phone/visibility';
import { LogOnline } from './logOnline';

export const WB_LogOnline = defineComponent({
  name: 'WB_LogOnline',
  props: inputs({ Milliseconds: integer }),
  setup(props) {
    let timer: ReturnType<typeof setInterval> | undefined;
    const { own } = useBlock(props, {
      OnInitialize() {
        CallLogOnline();
        timer = setInterval(() => isVisible() && CallLogOnline(), own.Milliseconds);
      },
      OnDestroy: () => clearInterval(timer),
    });

    /** Nobody waits for it. */
    const CallLogOnline = () => void (currentUserId() && isOnline() && LogOnline());

    return () => null;
  },
});
