import { defineComponent, reactive } from 'vue';
import { AvailabilityRec, type RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { AvailabilityStatus, RequestType } from '#app/planning/Planning_MCS/staticLists';
import { AvailabilitySubmit } from '#app/planning/Planning_MCW/availability/AvailabilitySubmit';
import { WB_AvailabilityCreate } from '#app/planning/Planning_MCW/availability/WB_AvailabilityCreate';
import { longInteger } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { showError, showSuccess } from '#app/platform/screens/messages';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';

const Handler_BackButtonPress = () =>
  navigateTo('/Velaro/AvailabilityList', {}, { transition: Transition.slideFromLeft });
const Handler_AvailabilitySaveError = (ErrorMessage: string) => showError(ErrorMessage);
function Handler_AvailabilitySaved() {
  showSuccess('Jouw extra beschikbaarheid is opgeslagen');
  return Handler_BackButtonPress();
}

export const AvailabilityCreate = defineComponent({
  name: 'AvailabilityCreate',
  props: inputs({ StoreId: longInteger }),
  setup(props) {
    const Availability = reactive(
      AvailabilityRec({
        StoreId: props.StoreId,
        RequestTypeId: RequestType.partOfDay,
        AvailabilityStatusId: AvailabilityStatus.submitted,
      }),
    );
    function Handler_AvailabilityChanged(RequestDateSelection: RequestDateSelectionRec) {
      Object.assign(Availability, RequestDateSelection);
    }
    return () => (
      <PlanningScreen title="Extra werken" Back={Handler_BackButtonPress}>
        {{
          default: () => (
            <WB_AvailabilityCreate
              RequestDateSelection={Availability}
              RequestDateSelectionChange={Handler_AvailabilityChanged}
            />
          ),
          footer: () => (
            <AvailabilitySubmit
              Availability={Availability}
              Saved={Handler_AvailabilitySaved}
              SaveError={Handler_AvailabilitySaveError}
            />
          ),
        }}
      </PlanningScreen>
    );
  },
});
