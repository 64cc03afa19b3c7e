import { defineComponent } from 'vue';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import { Wrapper_ShiftRequestSentToManager } from '#app/planning/Planning_MCS/requestActions';
import {
  ApplicationId,
  ShiftRequestCreateOrUpdateException,
} from '#app/planning/Planning_MCW/takeOver/constants';
import { WB_ShiftRequestSendToManagerLastCheck } from '#app/planning/Planning_MCW/takeOver/own/WB_ShiftRequestSendToManagerLastCheck';
import { integer, longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { showSuccess } from '#app/platform/screens/messages';
import { Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { useRequestScreen } from './useRequestScreen';
import { toAnswers, toMyShiftRequests, toScreen } from './ways';

export const ShiftRequestSelectManagerLastCheck = defineComponent({
  name: 'ShiftRequestSelectManagerLastCheck',
  props: inputs({ ShiftRequestId: longInteger, UserId_Manager: integer }),
  setup(props) {
    const { alive } = useBlock(props);
    const { ShiftRequestId, UserId_Manager } = props;
    const { Refresh, HasUsersAvailable, readAgain, Handler_NumberAvailable } = useRequestScreen();

    async function OnClick_Send() {
      const answer = await Wrapper_ShiftRequestSentToManager({
        ApplicationId,
        ShiftRequestId_Input: ShiftRequestId,
        UserId_Manager,
      });
      if (!answer.Result) readAgain();
      mustBeAccepted(answer, ShiftRequestCreateOrUpdateException);
      showSuccess('Je verzoek is ingediend bij je leidinggevende');
      if (alive()) await toMyShiftRequests();
    }
    const Handler_BackButtonPress = () =>
      toScreen('ShiftRequestSelectManager', ShiftRequestId, Transition.slideFromLeft, { UserId_Manager });

    return () => (
      <PlanningScreen title="Controleren" step="Stap 2 van 2" Back={Handler_BackButtonPress}>
        {{
          default: () => (
            <WB_ShiftRequestSendToManagerLastCheck
              ShiftRequestId={ShiftRequestId}
              UserId_Manager={UserId_Manager}
              Refresh={Refresh.value}
              Event_EditUser={Handler_BackButtonPress}
              Event_NumberAvailable={Handler_NumberAvailable}
              Event_SeeAllUserAnswers={toAnswers}
            />
          ),
          footer: () => (
            <Button disabled={!isOnline() || !HasUsersAvailable.value} onClick={OnClick_Send}>
              {() => 'Indienen'}
            </Button>
          ),
        }}
      </PlanningScreen>
    );
  },
});
