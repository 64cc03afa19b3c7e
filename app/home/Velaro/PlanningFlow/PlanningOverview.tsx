import { defineComponent, ref, watch } from 'vue';
import { NativeActions_CloseApp } from '#app/libraries/DOvuri_Lib/platform';
import { WB_PlanningOverview } from '#app/planning/Planning_MCW/overview/WB_PlanningOverview';
import { isOnline } from '#app/platform/phone/network';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { variables } from '../variables';
import { PlanningScreen } from './PlanningScreen';

const to =
  (screen: string, parameters = {}, transition = Transition.slideFromRight) =>
  () =>
    navigateTo(screen, parameters, { transition });

const ways = {
  NewLeaveRequest: to('/Velaro/LeaveRequestCreateStep1', { LeaveRequestId: 0 }),
  NewShiftRequest: to('/Velaro/ShiftRequestCreateStep1', { ShiftRequestId: 0 }),
  SeeAllNotifications: to('/Velaro/PlanningNotificationList'),
  SeeRoosters: to('/Velaro/Roosters'),
  SeeLeaveRequestList: to('/Velaro/LeaveRequestList'),
  SeeShiftTakeOverInbox: to('/Velaro/ShiftRequest_Inbox'),
  SeeMyShiftTakeOver: to('/Velaro/ShiftRequest_MyShiftRequests'),
  ExtraAvailability: to('/Velaro/AvailabilityList'),
  ManagerTools: to('/Velaro/ShiftRequest_ManagerToHandle', {}, Transition.default),
};

export const PlanningOverview = defineComponent({
  name: 'PlanningOverview',
  setup() {
    const Refresh = ref(0);
    function refresh() {
      Refresh.value += 1;
    }
    watch(isOnline, (isBack) => isBack && refresh());
    return () => (
      <PlanningScreen title="Planning" isTab hasBar Back={NativeActions_CloseApp} News={refresh}>
        {() => (
          <WB_PlanningOverview
            IsOnline={isOnline()}
            Refresh={Refresh.value}
            StoreId={variables.SelectedStoreID}
            {...ways}
          />
        )}
      </PlanningScreen>
    );
  },
});
