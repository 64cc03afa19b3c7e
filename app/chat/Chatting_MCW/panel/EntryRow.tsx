/*
 * Draws one row of a list whose look and behaviour follow from `isFinal`, `needsNetwork` and the
 * connection. Being unavailable outweighs the rest: it takes away the press, the red and the
 * arrow, and replaces the detail.
 */
import { defineComponent } from 'vue';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { event } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { isOnline } from '#app/platform/phone/network';

/** A row that leads on, or with `isFinal` does something that cannot be undone. */
export const EntryRow = defineComponent({
  name: 'EntryRow',
  props: {
    icon: { type: String, required: true },
    title: { type: String, required: true },
    detail: String,
    isFinal: Boolean,
    needsNetwork: Boolean,
    Click: event(),
  },
  setup: (props) => () => {
    const isUnavailable = props.needsNetwork && !isOnline();
    // Red marks a final row only while it can be pressed: with `isFinal` and `needsNetwork` both
    // set and no connection, this is false and the row gets 'unavailable' instead.
    const isRed = props.isFinal && !isUnavailable;
    return (
      <WB_ListItemContentRow_v2
        class={isUnavailable && 'unavailable'}
        Click={isUnavailable ? undefined : props.Click}
      >
        {{
          left: () => (
            <WB_IconCircle ExtendedClass={isRed ? 'icon-circle-red' : ''}>
              {{ icon: () => <Icon name={props.icon} /> }}
            </WB_IconCircle>
          ),
          title: () => <span class={isRed && 'row-action'}>{props.title}</span>,
          content: () => (isUnavailable ? 'Alleen met verbinding' : props.detail),
          // The arrow promises a next view, so a final row goes without it, as does one that
          // cannot be pressed.
          right: () => !isUnavailable && !props.isFinal && <Icon name="chevron_right" />,
        }}
      </WB_ListItemContentRow_v2>
    );
  },
});
