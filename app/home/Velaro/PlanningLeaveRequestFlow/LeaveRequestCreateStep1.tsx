import { defineComponent } from 'vue';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import { SourceView } from '#app/look/SourceView';
import type { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { Wrapper_LeaveRequestCreateOrUpdate_Minimum } from '#app/planning/Planning_MCS/requestActions';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import { GetLeaveDraftById } from '#app/planning/Planning_MCW/leave/serverActions';
import { WB_LeaveRequestCreate_v2 } from '#app/planning/Planning_MCW/leave/WB_LeaveRequestCreate_v2';
import { longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { keepInAddress, navigateTo, Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { variables } from '../variables';
import { LeaveRequestCreateOrUpdateException } from './exceptions';

const Handler_Cancel = () => toOverview(Transition.slideFromTop);

export const LeaveRequestCreateStep1 = defineComponent({
  name: 'LeaveRequestCreateStep1',
  props: inputs({ LeaveRequestId: longInteger }),
  setup(props) {
    const { own, alive } = useBlock(props);
    const GetLeaveRequestById = useSource(GetLeaveDraftById.outputs(), () => GetLeaveDraftById(own), {
      after: OnAfterFetch_GetLeaveRequestById,
    });
    function OnAfterFetch_GetLeaveRequestById() {
      GetLeaveRequestById.data.RequestDateSelectionRec.RequestTypeId ||= RequestType.partOfDay;
    }
    function Handler_LeaveRequestChange(RequestDateSelection_Changed: RequestDateSelectionRec) {
      GetLeaveRequestById.data.RequestDateSelectionRec = RequestDateSelection_Changed;
    }
    async function OnClick_Check() {
      const saved = await Wrapper_LeaveRequestCreateOrUpdate_Minimum({
        LeaveRequestId_Input: own.LeaveRequestId,
        StoreId: variables.SelectedStoreID,
        ...GetLeaveRequestById.data,
      });
      const { LeaveRequestId } = mustBeAccepted(saved, LeaveRequestCreateOrUpdateException);
      if (!alive()) return;
      keepInAddress({ LeaveRequestId });
      await navigateTo('/Velaro/LeaveRequestCheck', { LeaveRequestId });
    }

    const form = () => (
      <WB_LeaveRequestCreate_v2
        RequestDateSelection={GetLeaveRequestById.data.RequestDateSelectionRec}
        RequestDateSelectionChange={Handler_LeaveRequestChange}
      />
    );
    return () => (
      <PlanningScreen title="Verlof aanvragen" step="Stap 1 van 2" closes Back={Handler_Cancel}>
        {{
          default: () => <SourceView source={GetLeaveRequestById}>{form}</SourceView>,
          footer: () => (
            <Button disabled={!isOnline() || !GetLeaveRequestById.isFetched} onClick={OnClick_Check}>
              {() => 'Controleren'}
            </Button>
          ),
        }}
      </PlanningScreen>
    );
  },
});
