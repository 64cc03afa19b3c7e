/*
 * Shows the word "Online" or "Offline" from `IsOnline`, and adds the class `active` only when
 * online.
 */
import { defineComponent } from 'vue';
import { boolean } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

export const WB_OnlineOfline = defineComponent({
  name: 'WB_OnlineOfline',
  props: inputs({ IsOnline: boolean }),
  setup: (props) => () => (
    <span class={['online-mark', props.IsOnline && 'active']}>{props.IsOnline ? 'Online' : 'Offline'}</span>
  ),
});
