import { defineComponent } from 'vue';
import { EmptyState } from '#app/look/SourceView';
import { WB_AvailabilityDetails } from '#app/planning/Planning_MCW/availability/WB_AvailabilityDetails';
import { WB_WithDrawExtraAvailability } from '#app/planning/Planning_MCW/availability/WB_WithDrawExtraAvailability';
import { AvailabilityStrRec } from '#app/planning/Planning_MCW/records';
import { ScreenViewType } from '#app/planning/Planning_MCW/staticLists';
import { integer, isNullDateTime } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { showSuccess } from '#app/platform/screens/messages';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';

/** Shows the list's row as its address carries it, and asks the server nothing. */
export const AvailabilityDetail = defineComponent({
  name: 'AvailabilityDetail',
  props: inputs({ ...AvailabilityStrRec.fields, ScreenViewTypeId_Previous: integer }),
  setup(props) {
    const Handler_BackButtonPress = () =>
      navigateTo(
        '/Velaro/AvailabilityList',
        { ScreenViewTypeId: props.ScreenViewTypeId_Previous },
        { transition: Transition.slideFromLeft },
      );
    async function Handler_Withdrawn() {
      await Handler_BackButtonPress();
      showSuccess('Je extra beschikbaarheid is ingetrokken');
    }
    const isGiven = () => props.AvailabilityId > 0 && !isNullDateTime(props.StartDateTime);
    return () => (
      <PlanningScreen title="Extra beschikbaarheid" Back={Handler_BackButtonPress}>
        {{
          default: () =>
            isGiven() ? (
              <WB_AvailabilityDetails Availability={AvailabilityStrRec.copy(props)} />
            ) : (
              <EmptyState
                title="Dit kun je niet bekijken"
                text="Kies een beschikbaarheid uit je eigen lijst."
              />
            ),
          footer: () =>
            isGiven() &&
            props.ScreenViewTypeId_Previous !== ScreenViewType.archive && (
              <WB_WithDrawExtraAvailability
                AvailabilityId={props.AvailabilityId}
                Withdrawn={Handler_Withdrawn}
              />
            ),
        }}
      </PlanningScreen>
    );
  },
});
