/*
 * Sends "available" as the colleague's answer with one click and then raises `Answered`, on which
 * the host reads the request again. The button is disabled while the phone is offline.
 */
import { defineComponent } from 'vue';
import { Button } from '#app/look/Button';
import { ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { answerProps, sendAnswer } from './answerBlock';

export const WB_ShiftTakeOverRequest_SetAvailable = defineComponent({
  name: 'WB_ShiftTakeOverRequest_SetAvailable',
  props: answerProps,
  setup(props) {
    const { raise } = useBlock(props);
    async function OnClick_Available() {
      // `sendAnswer` returns no result, so `Answered` follows a refusal too; just a thrown error
      // skips it.
      await sendAnswer(props.ShiftRequestUserId, ShiftRequestUserStatus.accepted);
      await raise(props.Answered);
    }
    return () => (
      <Button disabled={!isOnline()} onClick={OnClick_Available}>
        {() => props.Label}
      </Button>
    );
  },
});
