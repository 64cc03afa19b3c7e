import { defineComponent } from 'vue';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import { SourceView } from '#app/look/SourceView';
import { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { WrapperClient_ShiftRequestStep1 } from '#app/planning/Planning_MCS/requestActions';
import { ShiftRequestCreateOrUpdateException } from '#app/planning/Planning_MCW/takeOver/constants';
import { WB_ShiftRequestCreate } from '#app/planning/Planning_MCW/takeOver/create/WB_ShiftRequestCreate';
import { Step1_GetShiftRequestById } from '#app/planning/Planning_MCW/takeOver/serverActions';
import { longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { keepInAddress, Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { variables } from '../variables';
import { toScreen } from './ways';

export const ShiftRequestCreateStep1 = defineComponent({
  name: 'ShiftRequestCreateStep1',
  props: inputs({ ShiftRequestId: longInteger }),
  setup(props) {
    const { own, alive } = useBlock(props);
    const GetShiftRequestById = useSource(ShiftRequestRec(), async () => {
      if (!own.ShiftRequestId) return ShiftRequestRec({ StoreId: variables.SelectedStoreID });
      return (await Step1_GetShiftRequestById(own)).List[0].ShiftRequest;
    });
    function Handler_ShiftRequestChanged(changed: ShiftRequestRec) {
      GetShiftRequestById.data = changed;
    }
    async function OnClick_Next() {
      const answer = await WrapperClient_ShiftRequestStep1({ ShiftRequestRec: GetShiftRequestById.data });
      if (!alive()) return;
      const { ShiftRequestId } = mustBeAccepted(answer, ShiftRequestCreateOrUpdateException);
      keepInAddress({ ShiftRequestId });
      await toScreen('ShiftRequestCreateStep2', ShiftRequestId);
    }

    const form = () => (
      <WB_ShiftRequestCreate
        ShiftRequestRec={GetShiftRequestById.data}
        ShiftRequestChange={Handler_ShiftRequestChanged}
      />
    );
    return () => (
      <PlanningScreen
        title="Overname vragen"
        step="Stap 1 van 3"
        closes
        Back={() => toOverview(Transition.slideFromTop)}
      >
        {{
          default: () => <SourceView source={GetShiftRequestById}>{form}</SourceView>,
          footer: () => (
            <Button disabled={!isOnline() || !GetShiftRequestById.isFetched} onClick={OnClick_Next}>
              {() => 'Collega’s kiezen'}
            </Button>
          ),
        }}
      </PlanningScreen>
    );
  },
});
