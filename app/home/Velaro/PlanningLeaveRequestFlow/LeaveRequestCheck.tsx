import { defineComponent, ref } from 'vue';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import { WrapperClient_UpdateMyLeaveRequest_New } from '#app/planning/Planning_MCS/requestActions';
import { LeaveRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { WB_LeaveRequestDetail } from '#app/planning/Planning_MCW/leave/WB_LeaveRequestDetail';
import { orLookAgain, showingRefusal } from '#app/planning/Planning_MCW/outcomes';
import { longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { showSuccess } from '#app/platform/screens/messages';
import { holdWork, navigateTo, Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { LeaveRequestCreateOrUpdateException } from './exceptions';

const OnClick_Cancel = () => toOverview(Transition.slideFromTop);

export const LeaveRequestCheck = defineComponent({
  name: 'LeaveRequestCheck',
  props: inputs({ LeaveRequestId: longInteger }),
  setup(props) {
    const { own, alive } = useBlock(props);
    /** Back leads here also when it has been sent. */
    const isSent = ref(false);
    holdWork({ isUnsaved: () => !isSent.value });
    function Handler_Status(LeaveRequestStatusId: number) {
      isSent.value = LeaveRequestStatusId !== LeaveRequestStatus.draft;
    }
    function Handler_BackButtonPress() {
      const transition = Transition.slideFromLeft;
      return isSent.value
        ? navigateTo('/Velaro/LeaveRequestList', {}, { transition })
        : navigateTo('/Velaro/LeaveRequestCreateStep1', own, { transition });
    }
    const OnClick_Save = () =>
      showingRefusal('LeaveRequestCheck.OnClick_Save', async () => {
        const answer = await orLookAgain(() => WrapperClient_UpdateMyLeaveRequest_New(own));
        mustBeAccepted(answer, LeaveRequestCreateOrUpdateException);
        showSuccess('Je verlofaanvraag is verzonden');
        if (alive()) await navigateTo('/Velaro/LeaveRequestList');
      });

    return () => (
      <PlanningScreen title="Klopt alles?" step="Stap 2 van 2" Back={Handler_BackButtonPress}>
        {{
          default: () => (
            <WB_LeaveRequestDetail
              LeaveRequestId={own.LeaveRequestId}
              Edit={isSent.value ? undefined : Handler_BackButtonPress}
              LeaveRequestStatus={Handler_Status}
            />
          ),
          footer: () =>
            !isSent.value && (
              <div class="buttons">
                <Button kind="secondary" onClick={OnClick_Cancel}>
                  {() => 'Annuleren'}
                </Button>
                <Button disabled={!isOnline()} onClick={OnClick_Save}>
                  {() => 'Versturen'}
                </Button>
              </div>
            ),
        }}
      </PlanningScreen>
    );
  },
});
