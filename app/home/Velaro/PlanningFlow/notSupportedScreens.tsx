// Where the detail of a request goes on to when its store handles such requests in another app.
import { defineComponent } from 'vue';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { PlanningSetting } from '#app/planning/Planning_MCS/staticLists';
import { WB_FunctionNotSupported } from '#app/planning/Planning_MCW/overview/WB_FunctionNotSupported';
import { longInteger } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Transition } from '#app/platform/screens/navigation';
import { Async_PlanningUpdateBadgeByModuleTypeId } from '../background/push';
import { variables } from '../variables';
import { PlanningScreen } from './PlanningScreen';
import { overview, returnTo, toOverview } from './ways';

const WB_GoBackToPlanning = () => toOverview(Transition.default);

const notSupportedScreen = (name: string, PlanningSettingId: number, ModuleTypeId: number) =>
  defineComponent({
    name,
    props: inputs({ Id: longInteger }),
    setup: (props) => () => (
      <PlanningScreen Back={() => returnTo(overview)}>
        {() => (
          <WB_FunctionNotSupported
            PlanningSettingId={String(PlanningSettingId)}
            Id={props.Id}
            StoreId={variables.SelectedStoreID}
            NotificationRead={() => Async_PlanningUpdateBadgeByModuleTypeId(ModuleTypeId, props.Id)}
            GoBackToPlanning={WB_GoBackToPlanning}
          />
        )}
      </PlanningScreen>
    ),
  });

export const LeaveRequestsNotSupported = notSupportedScreen(
  'LeaveRequestsNotSupported',
  PlanningSetting.leaveRequest,
  ModuleType.leaveRequest,
);
export const ShiftRequestsNotSupported = notSupportedScreen(
  'ShiftRequestsNotSupported',
  PlanningSetting.shiftTakeOver,
  ModuleType.shiftRequest,
);
