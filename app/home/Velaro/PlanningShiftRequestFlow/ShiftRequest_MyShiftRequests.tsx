import { defineComponent } from 'vue';
import { WB_ShiftTakeOverRequest_MyRequests } from '#app/planning/Planning_MCW/takeOver/own/WB_ShiftTakeOverRequest_MyRequests';
import { integer } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { variables } from '../variables';
import { toScreen } from './ways';

export const ShiftRequest_MyShiftRequests = defineComponent({
  name: 'ShiftRequest_MyShiftRequests',
  props: inputs({ ScreenViewTypeId: integer }),
  setup(props) {
    const Handler_OnClickShiftRequest = (ShiftRequestId: number, ScreenViewTypeId: number) =>
      toScreen('ShiftRequestDetail', ShiftRequestId, Transition.slideFromRight, {
        PreviousPageURL: `/Velaro/ShiftRequest_MyShiftRequests?ScreenViewTypeId=${ScreenViewTypeId}`,
      });
    return () => (
      <PlanningScreen title="Mijn overnameverzoeken" hasBar Back={toOverview}>
        {() => (
          <WB_ShiftTakeOverRequest_MyRequests
            StoreId={variables.SelectedStoreID}
            ScreenViewTypeId={props.ScreenViewTypeId}
            Event_OnClickShiftRequest={Handler_OnClickShiftRequest}
          />
        )}
      </PlanningScreen>
    );
  },
});
