/*
 * Leads a user through the onboarding slides and records at the end that they are done. Two
 * sources work together: one fills the place of the slides with a single step while the other
 * fetches the full list. Position follows the carousel through its change event, and the button's
 * text, its state and the Back key all depend on it. Finishing needs a connection, but turning the
 * slides does not once the list is there.
 */
import { Swipe, type SwipeInstance } from 'vant/es/swipe';
import 'vant/es/swipe/style';
import { SwipeItem } from 'vant/es/swipe-item';
import 'vant/es/swipe-item/style';
import { defineComponent, ref } from 'vue';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import { FailedRow } from '#app/look/SourceView';
import { useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { Wrapper_SetOnboardingDone } from '#app/users/Velaro_UserManagement_MCS/currentUser';
import type { OnboardingStepRec } from '../../Velaro_Onboarding_MCW/records';
import { firstOnboardingStep, welcomeStep } from '../../Velaro_Onboarding_MCW/steps';
import { WB_OnboardingStep } from '../../Velaro_Onboarding_MCW/WB_OnboardingStep';
import { Entry_Open } from '../entry/entry';
import { GetOnboardingSteps as fetchSteps } from '../serverActions';
import { Header_VSM } from './headers';
import { Layout } from './Layout';

/** Takes a new user through the steps, one slide each. */
export const OnboardingSteps = defineComponent({
  name: 'OnboardingSteps',
  setup(props) {
    useBlock(props);
    const Position = ref(0);
    const IsNetworkOnline = ref(isOnline());
    const carousel = ref<SwipeInstance>();
    /** Stands there until the server's steps come; usually it is the first of them. */
    const GetOnboardingStep = useSource(welcomeStep(), firstOnboardingStep);
    // The list wraps each step in a record of its own; only the inner OnboardingStep is kept, in
    // the order in which the server sent them.
    const GetOnboardingSteps = useSource<{ steps: OnboardingStepRec[] }>({ steps: [] }, async () => ({
      steps: (await fetchSteps({})).List.map(({ OnboardingStep }) => OnboardingStep),
    }));

    const Handler_OnCarouselItemChange = (Index: number) => {
      Position.value = Index;
    };
    // On the first slide the key does nothing, so the user cannot leave the onboarding with it.
    const Handler_BackButtonPressed = () => {
      if (Position.value !== 0) carousel.value?.prev();
    };
    function Handler_NetworkStatusChanged(IsOnline: boolean) {
      IsNetworkOnline.value = IsOnline;
      // Only a fetch that failed is repeated when the connection returns; steps that did arrive
      // are not loaded again.
      if (IsOnline && GetOnboardingSteps.error) return GetOnboardingSteps.refresh();
    }
    // An error counts only as long as no steps have come. It then replaces the waiting step with
    // the retry row and disables the button.
    const hasFailed = () => !GetOnboardingSteps.isFetched && !!GetOnboardingSteps.error;
    // With three steps, Position 1 gives 1 >= 2, so false, and Position 2 gives true. An empty
    // list gives 0 >= -1, also true, so a user without steps can finish at once. Before the fetch
    // it is false, whatever the position.
    const isLast = () =>
      GetOnboardingSteps.isFetched && Position.value >= GetOnboardingSteps.data.steps.length - 1;
    // The time of the last move by the button, in milliseconds. It is a plain variable because
    // nothing on screen depends on it.
    let movedAt = 0;
    async function Handler_Next() {
      // The 400 ms outlast the slide's own 300. The check stands before isLast, so a second tap
      // just after reaching the last slide does not finish the onboarding either.
      if (Date.now() - movedAt < 400) return; // a double tap would skip a step
      if (!isLast()) {
        movedAt = Date.now();
        return carousel.value?.next();
      }
      // Recording comes before Entry_Open: if the call fails, the user stays on the last slide and
      // can press again.
      mustBeAccepted(await Wrapper_SetOnboardingDone(), 'Velaro.OnboardingException');
      await Entry_Open();
    }

    return () => (
      <Layout
        BackButtonPressed={Handler_BackButtonPressed}
        NetworkStatusChanged={Handler_NetworkStatusChanged}
      >
        {{
          content: () => (
            <div class="entry">
              <Header_VSM />
              <div class="entry-step entry-slides">
                {!GetOnboardingSteps.isFetched &&
                  (hasFailed() ? (
                    <FailedRow retry={GetOnboardingSteps.refresh} error={GetOnboardingSteps.error} />
                  ) : (
                    <WB_OnboardingStep OnboardingStep={GetOnboardingStep.data} />
                  ))}
                {GetOnboardingSteps.isFetched && (
                  <Swipe ref={carousel} loop={false} duration={300} onChange={Handler_OnCarouselItemChange}>
                    {() =>
                      GetOnboardingSteps.data.steps.map((step, i) => (
                        <SwipeItem key={step.Id} aria-hidden={i !== Position.value}>
                          {() => <WB_OnboardingStep OnboardingStep={step} />}
                        </SwipeItem>
                      ))
                    }
                  </Swipe>
                )}
              </div>
              <div class="entry-sheet">
                <Button
                  busy={!GetOnboardingSteps.isFetched && !hasFailed()}
                  disabled={hasFailed() || (isLast() && !IsNetworkOnline.value)}
                  onClick={Handler_Next}
                >
                  {() => (isLast() ? 'Aan de slag' : 'Volgende')}
                </Button>
              </div>
            </div>
          ),
        }}
      </Layout>
    );
  },
});
