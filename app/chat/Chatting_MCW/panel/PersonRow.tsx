/*
 * Fills the general list row with somebody's photo, name and departments, and leaves two places to
 * the caller: `below` goes under the departments, `right` is handed on as it is.
 */
import { defineComponent, type PropType } from 'vue';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { Avatar } from '#app/look/Avatar';
import { event, places } from '#app/platform/blocks/blocks';
import type { LocalUserRec } from '../../Chatting_MCS/records';

/** Somebody in a list: photo, name and departments, with room under them and at the right. */
export const PersonRow = defineComponent({
  name: 'PersonRow',
  props: {
    person: {
      type: Object as PropType<Pick<LocalUserRec, 'Name' | 'BinaryData' | 'DepartmentChannels'>>,
      required: true,
    },
    isUser: Boolean,
    Click: event(),
  },
  slots: places<'below' | 'right'>(),
  setup:
    (props, { slots }) =>
    () => (
      <WB_ListItemContentRow_v2 Click={props.Click}>
        {{
          left: () => <Avatar Name={props.person.Name} Image={props.person.BinaryData} />,
          // Only the title changes for the user's own row; the avatar still gets the real name.
          title: () => (props.isUser ? 'Jij' : props.person.Name),
          // `below` may be left out: the optional call then gives undefined, which Vue renders as
          // nothing.
          content: () => [props.person.DepartmentChannels, slots.below?.()],
          right: slots.right,
        }}
      </WB_ListItemContentRow_v2>
    ),
});
