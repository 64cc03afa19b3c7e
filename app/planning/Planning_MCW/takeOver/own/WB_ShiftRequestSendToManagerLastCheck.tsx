/*
 * Sums up a request before it goes to the manager: the chosen manager, the shift and the number of
 * replies. One read delivers the manager and the shift together, while the replies block does its
 * own read from the reply props passed on to it. Editing the manager is handed to the host through
 * Event_EditUser.
 */
import { defineComponent } from 'vue';
import { SourceView } from '#app/look/SourceView';
import { integer, now } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { CONST_ShiftRequestManagerLabel } from '../../constants';
import { WB_FormaRequestDateRequested } from '../../dates/WB_FormaRequestDateRequested';
import { DetailRow } from '../../shared/DetailRow';
import { LastCheck_GetLastCheck } from '../serverActions';
import { repliesOf, replyProps } from '../shared/replies';
import { WB_ShiftRequestDetailDate } from '../shared/WB_ShiftRequestDetailDate';
import { WB_ShiftRequestShowNumberOfReplies } from '../shared/WB_ShiftRequestShowNumberOfReplies';
import { WB_UserDisplayWithorWithOutEditSectionandTitle } from '../shared/WB_UserDisplayWithorWithOutEditSectionandTitle';

/** What will go to the manager. */
export const WB_ShiftRequestSendToManagerLastCheck = defineComponent({
  name: 'WB_ShiftRequestSendToManagerLastCheck',
  props: {
    ...inputs({ UserId_Manager: integer }),
    ...replyProps,
    Event_EditUser: event(),
  },
  setup(props) {
    const { own } = useBlock(props);
    // The read needs ShiftRequestId as well as UserId_Manager; the first comes in with replyProps.
    const GetLastCheck = useSource(LastCheck_GetLastCheck.outputs(), () => LastCheck_GetLastCheck(own), {
      live: true,
    });
    const summary = () => {
      // What remains after taking out the manager is StartDateTime, EndDateTime and Description,
      // exactly the inputs of the date block, so it can be spread there.
      const { UserDisplayStr, ...shift } = GetLastCheck.data;
      return (
        <>
          <WB_UserDisplayWithorWithOutEditSectionandTitle
            UserDisplayStr={UserDisplayStr}
            Title={CONST_ShiftRequestManagerLabel()}
            Event_EditUser={props.Event_EditUser}
          />
          <WB_ShiftRequestDetailDate {...shift}>{submittedOn}</WB_ShiftRequestDetailDate>
          <WB_ShiftRequestShowNumberOfReplies {...repliesOf(props)} />
        </>
      );
    };
    return () => <SourceView source={GetLastCheck}>{summary}</SourceView>;
  },
});

/**
 * The request has no submission date yet, so this row shows the moment of rendering. It is passed
 * as a slot and thus lands below the shift's own rows.
 */
const submittedOn = () => (
  <DetailRow label="Datum van indienen">{() => <WB_FormaRequestDateRequested DateTime={now()} />}</DetailRow>
);
