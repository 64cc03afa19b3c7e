import { defineComponent, ref } from 'vue';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { LeaveRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { WB_LeaveRequestDetail } from '#app/planning/Planning_MCW/leave/WB_LeaveRequestDetail';
import { WB_WithDrawLeaveRequest } from '#app/planning/Planning_MCW/leave/WB_WithDrawLeaveRequest';
import { longInteger, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { showSuccess } from '#app/platform/screens/messages';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { Async_PlanningUpdateBadgeByModuleTypeId } from '../background/push';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { returnTo } from '../PlanningFlow/ways';

export const LeaveRequestDetail = defineComponent({
  name: 'LeaveRequestDetail',
  props: inputs({ LeaveRequestId: longInteger, PreviousPageURL: text }),
  setup(props) {
    const LeaveRequestStatusId2 = ref(0);
    const Refresh = ref(0);
    function refresh() {
      Refresh.value += 1;
    }
    function Handler_LeaveRequestDetailLeaveRequestStatus(LeaveRequestStatusId: number) {
      LeaveRequestStatusId2.value = LeaveRequestStatusId;
      Async_PlanningUpdateBadgeByModuleTypeId(ModuleType.leaveRequest, props.LeaveRequestId);
    }
    const Handler_NotSupported = () =>
      navigateTo(
        '/Velaro/LeaveRequestsNotSupported',
        { Id: props.LeaveRequestId },
        { transition: Transition.none, replace: true },
      );
    const Handler_BackButtonPress = () => returnTo(props.PreviousPageURL);
    async function Handler_LeaveRequestWithDraw() {
      await Handler_BackButtonPress();
      showSuccess('Je verlofaanvraag is ingetrokken');
    }

    return () => (
      <PlanningScreen title="Verlofaanvraag" Back={Handler_BackButtonPress}>
        {{
          default: () => (
            <WB_LeaveRequestDetail
              LeaveRequestId={props.LeaveRequestId}
              Refresh={Refresh.value}
              LeaveRequestStatus={Handler_LeaveRequestDetailLeaveRequestStatus}
              NotSupported={Handler_NotSupported}
            />
          ),
          footer: () =>
            LeaveRequestStatusId2.value === LeaveRequestStatus.submitted && (
              <WB_WithDrawLeaveRequest
                LeaveRequestId={props.LeaveRequestId}
                Withdrawn={Handler_LeaveRequestWithDraw}
                Refused={refresh}
              />
            ),
        }}
      </PlanningScreen>
    );
  },
});
