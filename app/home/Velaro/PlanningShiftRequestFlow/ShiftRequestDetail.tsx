import { defineComponent, ref } from 'vue';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { WB_ShiftRequestDetail } from '#app/planning/Planning_MCW/takeOver/detail/WB_ShiftRequestDetail';
import { WB_ShiftTakeOverRequest_Availability } from '#app/planning/Planning_MCW/takeOver/detail/WB_ShiftTakeOverRequest_Availability';
import { WB_ShitRequestWithDrawSendToManager } from '#app/planning/Planning_MCW/takeOver/own/WB_ShitRequestWithDrawSendToManager';
import { longInteger, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { showSuccess } from '#app/platform/screens/messages';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { Async_PlanningUpdateBadgeByModuleTypeId } from '../background/push';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { returnTo } from '../PlanningFlow/ways';
import { useRequestScreen } from './useRequestScreen';
import { toAnswers, toScreen } from './ways';

export const ShiftRequestDetail = defineComponent({
  name: 'ShiftRequestDetail',
  props: inputs({ ShiftRequestId: longInteger, PreviousPageURL: text }),
  setup(props) {
    const { ShiftRequestId } = props;
    const { Refresh, HasUsersAvailable, readAgain, Handler_NumberAvailable } = useRequestScreen();
    const reported = ref<{
      ShiftRequestStatusId: number;
      isMyShiftRequest: boolean;
      StartDateTime: string;
    }>();

    function Handler_ShiftRequestStatus(
      ShiftRequestStatusId: number,
      isMyShiftRequest: boolean,
      StartDateTime: string,
    ) {
      reported.value = { ShiftRequestStatusId, isMyShiftRequest, StartDateTime };
      Async_PlanningUpdateBadgeByModuleTypeId(ModuleType.shiftRequest, ShiftRequestId);
    }
    const Handler_NotSupported = () =>
      navigateTo(
        '/Velaro/ShiftRequestsNotSupported',
        { Id: ShiftRequestId },
        { transition: Transition.none, replace: true },
      );
    const Handler_BackButtonPress = () => returnTo(props.PreviousPageURL);
    const Handler_SentToManager = () =>
      toScreen('ShiftRequestSelectManager', ShiftRequestId, Transition.default, { UserId_Manager: 0 });
    async function Handler_ShiftRequestWithDraw() {
      await Handler_BackButtonPress();
      showSuccess('Je overnameverzoek is ingetrokken');
    }

    const detail = () => (
      <WB_ShiftRequestDetail
        ShiftRequestId={ShiftRequestId}
        Refresh={Refresh.value}
        Event_ShiftRequestStatus={Handler_ShiftRequestStatus}
        Event_NumberAvailable={Handler_NumberAvailable}
        Event_SeeAllUserAnswers={toAnswers}
        Event_NotSupported={Handler_NotSupported}
      />
    );
    const footer = () => {
      if (!reported.value) return;
      const { ShiftRequestStatusId, isMyShiftRequest, StartDateTime } = reported.value;
      return isMyShiftRequest ? (
        <WB_ShitRequestWithDrawSendToManager
          ShiftRequestId={ShiftRequestId}
          ShiftRequestStatusId={ShiftRequestStatusId}
          HasUsers={HasUsersAvailable.value}
          Event_SentToManager={Handler_SentToManager}
          Event_ShiftRequestWithDraw={Handler_ShiftRequestWithDraw}
          Event_Refused={readAgain}
        />
      ) : (
        <WB_ShiftTakeOverRequest_Availability
          ShiftRequestId={ShiftRequestId}
          ShiftRequestStartDateTime={StartDateTime}
          Refresh={Refresh.value}
          Answered={readAgain}
        />
      );
    };
    return () => (
      <PlanningScreen title="Overnameverzoek" Back={Handler_BackButtonPress}>
        {{ default: detail, footer }}
      </PlanningScreen>
    );
  },
});
