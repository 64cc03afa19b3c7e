import { defineComponent } from 'vue';
import { WB_LeaveRequestList } from '#app/planning/Planning_MCW/leave/WB_LeaveRequestList';
import { integer } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { addressOf, navigateTo } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { variables } from '../variables';

const Handler_SeeLeaveRequestDetails = (LeaveRequestId: number, ScreenViewTypeId: number) =>
  navigateTo('/Velaro/LeaveRequestDetail', {
    LeaveRequestId,
    PreviousPageURL: addressOf('/Velaro/LeaveRequestList', { ScreenViewTypeId }),
  });

export const LeaveRequestList = defineComponent({
  name: 'LeaveRequestList',
  props: inputs({ ScreenViewTypeId: integer }),
  setup: (props) => () => (
    <PlanningScreen title="Mijn verlof" hasBar Back={toOverview}>
      {() => (
        <WB_LeaveRequestList
          StoreId={variables.SelectedStoreID}
          ScreenViewTypeId={props.ScreenViewTypeId}
          Select={Handler_SeeLeaveRequestDetails}
        />
      )}
    </PlanningScreen>
  ),
});
