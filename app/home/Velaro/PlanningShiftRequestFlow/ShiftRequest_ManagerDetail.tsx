import { defineComponent, ref } from 'vue';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import {
  type Selection,
  WB_ShiftRequestDetailManager,
} from '#app/planning/Planning_MCW/takeOver/manager/WB_ShiftRequestDetailManager';
import { WB_ShiftRequestDetailManagerBottom } from '#app/planning/Planning_MCW/takeOver/manager/WB_ShiftRequestDetailManagerBottom';
import { integer, longInteger, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { showSuccess } from '#app/platform/screens/messages';
import { Async_PlanningUpdateBadgeByModuleTypeId } from '../background/push';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { returnTo } from '../PlanningFlow/ways';
import { variables } from '../variables';
import { useRequestScreen } from './useRequestScreen';
import { toAnswers } from './ways';

export const ShiftRequest_ManagerDetail = defineComponent({
  name: 'ShiftRequest_ManagerDetail',
  props: inputs({ ShiftRequestId: longInteger, ScreenViewTypeId: integer, PreviousPageURL: text }),
  setup(props) {
    const { ShiftRequestId, ScreenViewTypeId } = props;
    const { Refresh, readAgain } = useRequestScreen();
    const selection = ref<Selection>();
    function Handler_SelectionChanged(...changed: Selection) {
      selection.value = changed;
    }
    const Handler_BackButton = () =>
      returnTo(props.PreviousPageURL, '/Velaro/ShiftRequest_ManagerToHandle', { ScreenViewTypeId });
    async function Handler_Decided(Message: string) {
      await Handler_BackButton();
      showSuccess(Message);
    }

    const detail = () => (
      <WB_ShiftRequestDetailManager
        ShiftRequestId={ShiftRequestId}
        StoreId={variables.SelectedStoreID}
        Refresh={Refresh.value}
        SelectionChanged={Handler_SelectionChanged}
        SeeAllUserAnswer={toAnswers}
        ShiftRequestRead={() =>
          Async_PlanningUpdateBadgeByModuleTypeId(ModuleType.shiftRequest, ShiftRequestId)
        }
      />
    );
    const footer = () => {
      if (!selection.value) return;
      const [IsApproveButtonEnabled, UserId, ShiftRequestStatusId, , IsUserUnderAge] = selection.value;
      const request = {
        ShiftRequestId,
        ShiftRequestStatusId,
        IsApproveButtonEnabled,
        UserId,
        IsUserUnderAge,
      };
      return (
        <WB_ShiftRequestDetailManagerBottom {...request} Decided={Handler_Decided} Refused={readAgain} />
      );
    };
    return () => (
      <PlanningScreen title="Overname beoordelen" Back={Handler_BackButton}>
        {{ default: detail, footer }}
      </PlanningScreen>
    );
  },
});
