/*
 * Shows a person's picture and name with a remove button. The list of chosen people belongs to the
 * host: a tap only reports the `UserId`, and the person stays visible until the host stops
 * rendering this block.
 */
import { defineComponent } from 'vue';
import { Avatar } from '#app/look/Avatar';
import { binary, longInteger, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

/** Somebody chosen for a group, with a cross to take the choice back. */
export const WB_AvatarSelectedPeople_v2 = defineComponent({
  name: 'WB_AvatarSelectedPeople_v2',
  props: {
    ...inputs({ UserId: longInteger, Name: text, Image: binary }),
    UserRemove: event<[UserId: number]>(),
  },
  setup(props) {
    const { raise } = useBlock(props);
    // The id is read at the tap, so it is that of the person shown at that moment.
    const OnClick_Remove = () => raise(props.UserRemove, props.UserId);
    return () => (
      <div class="selected-person">
        <Avatar Name={props.Name} Image={props.Image} size={48} />
        <button type="button" aria-label={`${props.Name} weghalen`} onClick={OnClick_Remove}>
          <Icon name="close" size={16} />
        </button>
        <span class="trunc-text">{props.Name}</span>
      </div>
    );
  },
});
