/*
 * Shows one onboarding step: its icon in a circle, a title in two parts and a description, all
 * taken from the record that the parent passes in.
 */
import { defineComponent } from 'vue';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import './onboarding.css';
import { OnboardingStepRec } from './records';

export const WB_OnboardingStep = defineComponent({
  name: 'WB_OnboardingStep',
  props: inputs({ OnboardingStep: OnboardingStepRec }),
  setup: (props) => () => {
    // Read inside the render function, so that another step in the prop is drawn again. Taken
    // apart in `setup`, the values would stay those of the first step.
    const { MaterialIcon_IconNameId, TitleFirst, TitleSecond, Description } = props.OnboardingStep;
    return (
      <div class="onboarding-step">
        <WB_IconCircle>{{ icon: () => <Icon name={MaterialIcon_IconNameId} /> }}</WB_IconCircle>
        <h2>
          <span>{TitleFirst}</span>
          <strong>{TitleSecond}</strong>
        </h2>
        <p>{Description}</p>
      </div>
    );
  },
});
