/*
 * Lists the rosters of the selected store and opens the one that is tapped. The list hands over
 * the identifier and title, which travel in the address to the week's screen.
 */
import { defineComponent } from 'vue';
import { WB_OnlineOfline } from '#app/libraries/DOvuri_Pat/WB_OnlineOfline';
import { WB_ScheduleList } from '#app/planning/Planning_MCW/rosters/WB_ScheduleList';
import { isOnline } from '#app/platform/phone/network';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { toOverview } from '../PlanningFlow/ways';
import { variables } from '../variables';

/**
 * PreviousPageURL brings Back on the week's screen to this list. A title that does not fit the
 * pattern there is replaced by a plain one.
 */
const Handler_GoToRooster = (WeeklyTimeTableId: number, RoosterTitle: string) =>
  navigateTo(
    '/Velaro/RoosterWeek',
    { WeeklyTimeTableId, RoosterTitle, PreviousPageURL: '/Velaro/Roosters' },
    { transition: Transition.default },
  );

export const Roosters = defineComponent({
  name: 'Roosters',
  setup: () => () => (
    <PlanningScreen title="Roosters" hasBar Back={toOverview}>
      {{
        // Called while rendering, so the header and the list each take their value at that moment:
        // here the connection, below the selected store.
        headerRight: () => <WB_OnlineOfline class="header-text" IsOnline={isOnline()} />,
        default: () => (
          <WB_ScheduleList StoreId={variables.SelectedStoreID} GoToRooster={Handler_GoToRooster} />
        ),
      }}
    </PlanningScreen>
  ),
});
