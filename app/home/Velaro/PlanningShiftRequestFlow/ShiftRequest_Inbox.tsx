import { defineComponent } from 'vue';
import { WB_ShiftRequestInbox } from '#app/planning/Planning_MCW/takeOver/inbox/WB_ShiftRequestInbox';
import { integer } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { variables } from '../variables';
import { toScreen } from './ways';

export const ShiftRequest_Inbox = defineComponent({
  name: 'ShiftRequest_Inbox',
  props: inputs({ ScreenViewTypeId: integer }),
  setup(props) {
    const { own } = useBlock(props);
    function Handler_ScreenViewTypeChange(ScreenViewTypeId_New: number) {
      own.ScreenViewTypeId = ScreenViewTypeId_New;
    }
    const Handler_OnClickShiftRequest = (ShiftRequestId: number) =>
      toScreen('ShiftRequestDetail', ShiftRequestId, Transition.default, {
        PreviousPageURL: `/Velaro/ShiftRequest_Inbox?ScreenViewTypeId=${own.ScreenViewTypeId}`,
      });
    return () => (
      <PlanningScreen title="Verzoeken van collega’s" hasBar Back={toOverview}>
        {() => (
          <WB_ShiftRequestInbox
            StoreId={variables.SelectedStoreID}
            ScreenViewTypeId={own.ScreenViewTypeId}
            ScreenViewTypeChange={Handler_ScreenViewTypeChange}
            OnClickShiftRequest={Handler_OnClickShiftRequest}
          />
        )}
      </PlanningScreen>
    );
  },
});
