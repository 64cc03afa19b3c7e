/*
 * Sends "not available" as the colleague's answer, through a button with a confirmation sheet, and
 * then raises `Answered`. It is the counterpart of the block for "available" and shares its props
 * and `sendAnswer`.
 */
import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { ConfirmButton } from '#app/libraries/DOvuri_Pat/ConfirmButton';
import { ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { answerProps, sendAnswer } from './answerBlock';

export const WB_ShiftTakeOverRequest_SetReject = defineComponent({
  name: 'WB_ShiftTakeOverRequest_SetReject',
  props: answerProps,
  setup(props) {
    const { raise } = useBlock(props);
    // Handed over as `Confirmed` and not as a click handler, so the answer goes out after the
    // sheet. An error thrown while sending keeps `Answered` from being raised.
    async function confirmed() {
      await sendAnswer(props.ShiftRequestUserId, ShiftRequestUserStatus.rejected);
      await raise(props.Answered);
    }
    return () => (
      <ConfirmButton
        sheet={ActionSheetCaller.rejectTakeOver}
        kind="secondary"
        disabled={!isOnline()}
        Confirmed={confirmed}
      >
        {() => props.Label}
      </ConfirmButton>
    );
  },
});
