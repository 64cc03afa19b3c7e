/*
 * Maps the props of an overview entry onto the places of the general content row: icon, title,
 * badge and a sign for where the click leads.
 */
import { defineComponent } from 'vue';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { Badge } from '#app/look/Badge';
import { boolean, integer, text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

/** A row of the overview, with how much news waits behind it. */
export const OverviewEntry = defineComponent({
  name: 'OverviewEntry',
  props: { ...inputs({ title: text, icon: text, count: integer, leavesApp: boolean }), Click: event() },
  setup: (props) => () => (
    <WB_ListItemContentRow_v2 Click={props.Click}>
      {{
        left: () => <WB_IconCircle>{{ icon: () => <Icon name={props.icon} /> }}</WB_IconCircle>,
        title: () => props.title,
        // The count is passed on as it is, zero included; what to show for it is left to `Badge`.
        badge: () => <Badge count={props.count} />,
        // The icon warns beforehand that an entry opens something outside this app; it does not
        // change what `Click` does.
        right: () => <Icon name={props.leavesApp ? 'open_in_new' : 'chevron_right'} />,
      }}
    </WB_ListItemContentRow_v2>
  ),
});
