/*
 * Passes a name, a picture as binary data and the online state on to `Avatar`, which does all the
 * drawing.
 */
import { defineComponent } from 'vue';
import { Avatar } from '#app/look/Avatar';
import { binary, boolean, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

export const WB_UserAvatarIsOnline = defineComponent({
  name: 'WB_UserAvatarIsOnline',
  props: inputs({ Name: text, Image: binary, IsOnline: boolean }),
  setup: (props) => () => <Avatar Name={props.Name} Image={props.Image} IsOnline={props.IsOnline} />,
});
