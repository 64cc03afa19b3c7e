import { defineComponent, ref } from 'vue';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import type { ShiftRequest_User_CreateRec } from '#app/planning/Planning_MCS/records';
import { Wrapper_ShiftRequestUserStep2 } from '#app/planning/Planning_MCS/requestActions';
import { ShiftRequestCreateOrUpdateException } from '#app/planning/Planning_MCW/takeOver/constants';
import { WB_ShiftRequestAddCollega } from '#app/planning/Planning_MCW/takeOver/create/WB_ShiftRequestAddCollega';
import { longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { variables } from '../variables';
import { toScreen } from './ways';

export const ShiftRequestCreateStep2 = defineComponent({
  name: 'ShiftRequestCreateStep2',
  props: inputs({ ShiftRequestId: longInteger }),
  setup(props) {
    const { alive } = useBlock(props);
    const request = { ShiftRequestId: props.ShiftRequestId, StoreId: variables.SelectedStoreID };
    let ShiftRequestUserLst: ShiftRequest_User_CreateRec[] = [];
    const HasUsersToTakeShift = ref(false);

    function Handler_CheckHasUsers(hasUsers: boolean) {
      HasUsersToTakeShift.value = hasUsers;
    }
    function Handler_ShiftRequestUserListUpdate(choice: ShiftRequest_User_CreateRec[], hasUsers: boolean) {
      ShiftRequestUserLst = choice;
      Handler_CheckHasUsers(hasUsers);
    }
    async function OnClick_Next() {
      const answer = await Wrapper_ShiftRequestUserStep2({
        ...request,
        ShiftRequestUserCreateList: ShiftRequestUserLst,
      });
      if (!alive()) return;
      mustBeAccepted(answer, ShiftRequestCreateOrUpdateException);
      await toScreen('ShiftRequestCreateStep3', props.ShiftRequestId);
    }
    const Handler_BackButtonPress = () =>
      toScreen('ShiftRequestCreateStep1', props.ShiftRequestId, Transition.slideFromLeft);

    return () => (
      <PlanningScreen title="Collega’s kiezen" step="Stap 2 van 3" Back={Handler_BackButtonPress}>
        {{
          default: () => (
            <WB_ShiftRequestAddCollega
              {...request}
              EventCheckHasUsers={Handler_CheckHasUsers}
              EventShiftRequestUserListUpdate={Handler_ShiftRequestUserListUpdate}
            />
          ),
          footer: () => (
            <Button disabled={!isOnline() || !HasUsersToTakeShift.value} onClick={OnClick_Next}>
              {() => 'Controleren'}
            </Button>
          ),
        }}
      </PlanningScreen>
    );
  },
});
