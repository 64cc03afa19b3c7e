import { defineComponent } from 'vue';
import { WB_IncomingShiftRequestToHandle } from '#app/planning/Planning_MCW/takeOver/manager/WB_IncomingShiftRequestToHandle';
import { integer } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Transition } from '#app/platform/screens/navigation';
import { writePlanningBadge } from '../background/counters';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { variables } from '../variables';
import { toScreen } from './ways';

export const ShiftRequest_ManagerToHandle = defineComponent({
  name: 'ShiftRequest_ManagerToHandle',
  props: inputs({ ScreenViewTypeId: integer }),
  setup(props) {
    const Handler_SeeShiftRequestDetail = (ShiftRequestId: number, ScreenViewTypeId: number) =>
      toScreen('ShiftRequest_ManagerDetail', ShiftRequestId, Transition.default, { ScreenViewTypeId });
    return () => (
      <PlanningScreen title="Overnames beoordelen" hasBar Back={toOverview}>
        {() => (
          <WB_IncomingShiftRequestToHandle
            StoreId={variables.SelectedStoreID}
            ScreenViewTypeId={props.ScreenViewTypeId}
            SeeShiftRequestDetail={Handler_SeeShiftRequestDetail}
            Counted={writePlanningBadge}
          />
        )}
      </PlanningScreen>
    );
  },
});
