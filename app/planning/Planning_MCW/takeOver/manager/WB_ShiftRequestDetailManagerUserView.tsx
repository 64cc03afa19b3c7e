/*
 * Shows one person under a fixed title, from a record that the host hands in; it reads nothing
 * from the server and passes no edit event on to the display block.
 */
import { defineComponent } from 'vue';
import { inputs } from '#app/platform/blocks/blocks';
import { UserDisplayStrRec } from '../../records';
import { WB_UserDisplayWithorWithOutEditSectionandTitle } from '../shared/WB_UserDisplayWithorWithOutEditSectionandTitle';

/** The colleague who got the shift. */
export const WB_ShiftRequestDetailManagerUserView = defineComponent({
  name: 'WB_ShiftRequestDetailManagerUserView',
  props: inputs({ UserDisplayStr: UserDisplayStrRec }),
  setup: (props) => () => (
    <WB_UserDisplayWithorWithOutEditSectionandTitle
      Title="Overgenomen door"
      UserDisplayStr={props.UserDisplayStr}
    />
  ),
});
