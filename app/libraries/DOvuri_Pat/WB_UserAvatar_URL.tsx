/*
 * Passes a name and the address of a picture to `Avatar`, without an online state.
 */
import { defineComponent } from 'vue';
import { Avatar } from '#app/look/Avatar';
import { text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

export const WB_UserAvatar_URL = defineComponent({
  name: 'WB_UserAvatar_URL',
  props: inputs({ URL: text, Name: text }),
  setup: (props) => () => <Avatar Name={props.Name} URL={props.URL} />,
});
