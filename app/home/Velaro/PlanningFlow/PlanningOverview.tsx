import { defineComponent } from 'vue';
import { NativeActions_CloseApp } from '#app/libraries/DOvuri_Lib/platform';
import { WB_PlanningOverview } from '#app/planning/Planning_MCW/overview/WB_PlanningOverview';
import { isOnline } from '#app/platform/phone/network';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { writePlanningBadge } from '../background/counters';
import { variables } from '../variables';
import { PlanningScreen } from './PlanningScreen';

const to =
  (screen: string, parameters = {}, transition = Transition.slideFromRight) =>
  () =>
    navigateTo(screen, parameters, { transition });

const Handler_ButtonNewLeaveRequest = to('/Velaro/LeaveRequestCreateStep1', { LeaveRequestId: 0 });
const Handler_ButtonNewShiftRequest = to('/Velaro/ShiftRequestCreateStep1', { ShiftRequestId: 0 });
const Handler_SeeAllNotifications = to('/Velaro/PlanningNotificationList');
const Handler_SeeRoosters = to('/Velaro/Roosters');
const Handler_SeeLeaveRequestList = to('/Velaro/LeaveRequestList');
const Handler_SeeShiftTakeOverInbox = to('/Velaro/ShiftRequest_Inbox');
const Handler_SeeMyShiftTakeOver = to('/Velaro/ShiftRequest_MyShiftRequests');
const Handler_ExtraAvailability = to('/Velaro/AvailabilityList');
const Handler_ManagerTools = to('/Velaro/ShiftRequest_ManagerToHandle', {}, Transition.default);

export const PlanningOverview = defineComponent({
  name: 'PlanningOverview',
  setup() {
    return () => (
      <PlanningScreen title="Planning" isTab hasBar Back={NativeActions_CloseApp}>
        {() => (
          <WB_PlanningOverview
            IsOnline={isOnline()}
            StoreId={variables.SelectedStoreID}
            NewLeaveRequest={Handler_ButtonNewLeaveRequest}
            NewShiftRequest={Handler_ButtonNewShiftRequest}
            SeeAllNotifications={Handler_SeeAllNotifications}
            SeeRoosters={Handler_SeeRoosters}
            SeeLeaveRequestList={Handler_SeeLeaveRequestList}
            SeeShiftTakeOverInbox={Handler_SeeShiftTakeOverInbox}
            SeeMyShiftTakeOver={Handler_SeeMyShiftTakeOver}
            ExtraAvailability={Handler_ExtraAvailability}
            ManagerTools={Handler_ManagerTools}
            Counted={writePlanningBadge}
          />
        )}
      </PlanningScreen>
    );
  },
});
