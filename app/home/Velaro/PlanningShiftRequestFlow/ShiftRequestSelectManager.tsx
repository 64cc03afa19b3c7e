import { defineComponent, ref } from 'vue';
import { Button } from '#app/look/Button';
import { WB_ShiftRequestSelectManager } from '#app/planning/Planning_MCW/takeOver/own/WB_ShiftRequestSelectManager';
import { integer, longInteger } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { variables } from '../variables';
import { toScreen } from './ways';

export const ShiftRequestSelectManager = defineComponent({
  name: 'ShiftRequestSelectManager',
  props: inputs({ ShiftRequestId: longInteger, UserId_Manager: integer }),
  setup(props) {
    const { ShiftRequestId } = props;
    const UserId_SelectedManager = ref(props.UserId_Manager);
    function Handler_ManagerSelected(UserId: number, IsSelected: boolean) {
      UserId_SelectedManager.value = IsSelected ? UserId : 0;
    }
    const OnClick_CreateOrUpdateShiftRequest = () =>
      toScreen('ShiftRequestSelectManagerLastCheck', ShiftRequestId, Transition.default, {
        UserId_Manager: UserId_SelectedManager.value,
      });
    const OnClick_Cancel = () => toScreen('ShiftRequestDetail', ShiftRequestId, Transition.slideFromLeft);

    return () => (
      <PlanningScreen title="Verzoek indienen" step="Stap 1 van 2" closes Back={OnClick_Cancel}>
        {{
          default: () => (
            <WB_ShiftRequestSelectManager
              ShiftRequestId={ShiftRequestId}
              StoreId={variables.SelectedStoreID}
              UserId_Manager={UserId_SelectedManager.value}
              Event_ManagerSelected={Handler_ManagerSelected}
            />
          ),
          footer: () => (
            <Button
              disabled={!isOnline() || !UserId_SelectedManager.value}
              onClick={OnClick_CreateOrUpdateShiftRequest}
            >
              {() => 'Controleren'}
            </Button>
          ),
        }}
      </PlanningScreen>
    );
  },
});
