import { defineComponent, ref } from 'vue';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { WrapperClient_ShiftRequestSentToColleagues } from '#app/planning/Planning_MCS/requestActions';
import { showingRefusal } from '#app/planning/Planning_MCW/outcomes';
import { ShiftRequestCreateOrUpdateException } from '#app/planning/Planning_MCW/takeOver/constants';
import { WB_ShiftRequestCheckDetail } from '#app/planning/Planning_MCW/takeOver/create/WB_ShiftRequestCheckDetail';
import { WB_ShiftRequestSendToColleagues } from '#app/planning/Planning_MCW/takeOver/create/WB_ShiftRequestSendToColleagues';
import { longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { MessageKind, showMessage } from '#app/platform/screens/messages';
import { Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toMyShiftRequests, toScreen } from './ways';

const sent =
  'Je hebt een dienstovername verzoek verzonden naar je collega’s. Wanneer  tenminste één van je collega’s beschikbaar is kun je het verzoek indienen bij je leidinggevende';

export const ShiftRequestCreateStep3 = defineComponent({
  name: 'ShiftRequestCreateStep3',
  props: inputs({ ShiftRequestId: longInteger }),
  setup(props) {
    const { alive } = useBlock(props);
    const isShown = ref(false);
    const Handler_CreateShiftRequest = () =>
      showingRefusal('ShiftRequestCreateStep3.Handler_CreateShiftRequest', async () => {
        const answer = await WrapperClient_ShiftRequestSentToColleagues({
          ShiftRequestId_Input: props.ShiftRequestId,
        });
        mustBeAccepted(answer, ShiftRequestCreateOrUpdateException);
        // nobody reads this in the usual three seconds
        showMessage(sent, MessageKind.success, { milliseconds: 8000 });
        if (alive()) await toMyShiftRequests();
      });
    const Handler_BackButtonPress = (IsCollegaEdit: boolean) =>
      IsCollegaEdit
        ? toScreen('ShiftRequestCreateStep2', props.ShiftRequestId, Transition.none)
        : toScreen('ShiftRequestCreateStep1', props.ShiftRequestId, Transition.default);
    function Handler_Shown() {
      isShown.value = true;
    }

    return () => (
      <PlanningScreen title="Controleren" step="Stap 3 van 3" Back={() => Handler_BackButtonPress(true)}>
        {{
          default: () => (
            <WB_ShiftRequestCheckDetail
              ShiftRequestId={props.ShiftRequestId}
              OnClick_EditBack={Handler_BackButtonPress}
              Shown={Handler_Shown}
            />
          ),
          footer: () =>
            isShown.value && (
              <WB_ShiftRequestSendToColleagues IsOnline={isOnline()} Confirmed={Handler_CreateShiftRequest} />
            ),
        }}
      </PlanningScreen>
    );
  },
});
