import { defineComponent } from 'vue';
import { MenuIcon_Create } from '#app/libraries/DOvuri_Pat/MenuIcon_Create';
import { WB_AvailabilityList } from '#app/planning/Planning_MCW/availability/WB_AvailabilityList';
import type { AvailabilityStrRec } from '#app/planning/Planning_MCW/records';
import { integer } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { navigateTo } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { variables } from '../variables';

const Handler_CreateNew = () =>
  navigateTo('/Velaro/AvailabilityCreate', { StoreId: variables.SelectedStoreID });
const Handler_AvailabilitySelect = (row: AvailabilityStrRec, ScreenViewTypeId_Previous: number) =>
  navigateTo('/Velaro/AvailabilityDetail', { ...row, ScreenViewTypeId_Previous });

export const AvailabilityList = defineComponent({
  name: 'AvailabilityList',
  props: inputs({ ScreenViewTypeId: integer }),
  setup: (props) => () => (
    <PlanningScreen title="Extra beschikbaarheid" hasBar Back={toOverview}>
      {{
        headerRight: () => <MenuIcon_Create Create={Handler_CreateNew} />,
        default: () => (
          <WB_AvailabilityList
            StoreId={variables.SelectedStoreID}
            ScreenViewTypeId={props.ScreenViewTypeId}
            Select={Handler_AvailabilitySelect}
          />
        ),
      }}
    </PlanningScreen>
  ),
});
