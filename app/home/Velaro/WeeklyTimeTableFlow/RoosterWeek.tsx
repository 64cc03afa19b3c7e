/*
 * Shows the roster of one week, chosen by the identifier in the address, and has the planning
 * badge brought up to date when the block reports the roster's status. Back leads to the page
 * named in the address, with the list of rosters as the other choice.
 */
import { defineComponent } from 'vue';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { WB_ScheduleView } from '#app/planning/Planning_MCW/rosters/WB_ScheduleView';
import { longInteger, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Async_PlanningUpdateBadgeByModuleTypeId } from '../background/push';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { returnTo } from '../PlanningFlow/ways';

/**
 * Returns at once: the badge follows in a later task, and a failure there is logged and does not
 * reach the block.
 */
const Handler_ScheduleStatus = (week: number) =>
  Async_PlanningUpdateBadgeByModuleTypeId(ModuleType.schedule, week);

/** The address can come from outside: nobody else's words stand at the head of the screen. */
const titleIn = (asked: string) => (/^Rooster Week \d{1,2}$/.test(asked) ? asked : 'Rooster');

export const RoosterWeek = defineComponent({
  name: 'RoosterWeek',
  props: inputs({ WeeklyTimeTableId: longInteger, RoosterTitle: text, PreviousPageURL: text }),
  // The title passes through titleIn: "Rooster Week 7" is shown as it is, while "Rooster Week 123"
  // has a digit too many and becomes "Rooster".
  setup: (props) => () => (
    <PlanningScreen
      title={titleIn(props.RoosterTitle)}
      Back={() => returnTo(props.PreviousPageURL, '/Velaro/Roosters')}
    >
      {() => (
        <WB_ScheduleView
          WeeklyTimetableId={props.WeeklyTimeTableId}
          ScheduleStatus={() => Handler_ScheduleStatus(props.WeeklyTimeTableId)}
        />
      )}
    </PlanningScreen>
  ),
});
