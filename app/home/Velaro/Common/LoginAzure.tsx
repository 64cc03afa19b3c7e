/*
 * Shows the sign-in screen and takes the user from its button to whatever Entry_Open shows next.
 * Two flags drive the button: the network state, which Layout reports, disables it, and a sign-in
 * under way makes it busy. Apart from that, a background task started by OnReady repeats until the
 * session that was left behind has been ended.
 */
import { defineComponent, ref } from 'vue';
import { NativeActions_CloseApp } from '#app/libraries/DOvuri_Lib/platform';
import { Button } from '#app/look/Button';
import { useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { withSignInWindow } from '#app/platform/phone/signIn/window';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { firstOnboardingStep, welcomeStep } from '../../Velaro_Onboarding_MCW/steps';
import { WB_OnboardingStep } from '../../Velaro_Onboarding_MCW/WB_OnboardingStep';
import { askForStore, Entry_Open } from '../entry/entry';
import { endLeftSession } from '../entry/logout';
import { startForUser } from '../entry/ready';
import { signInHere } from '../entry/signIn';
import { isSignedIn } from '../signedIn';
import { Header_VSM } from './headers';
import { Layout } from './Layout';

export const LoginAzure = defineComponent({
  name: 'LoginAzure',
  setup(props) {
    const { later } = useBlock(props, { OnReady: () => void endFormerSession() });
    const IsNetworkOnline = ref(isOnline());
    const IsLoginButonEnabled = ref(true);
    const GetOnboardingStep = useSource(welcomeStep(), firstOnboardingStep);

    /** The phone may say that it is online while nothing gets through. */
    async function endFormerSession() {
      // A false answer plans the next try half a minute later, and that try can plan another; the
      // first true answer ends the chain.
      if (!(await endLeftSession())) later(endFormerSession, 30_000);
    }
    // It flips instead of setting, so calls must come in pairs: in Handler_Login the first turns
    // true into false and the one in finally turns it back into true.
    const ToggleLoginButton = () => {
      IsLoginButonEnabled.value = !IsLoginButonEnabled.value;
    };
    async function Handler_Login() {
      ToggleLoginButton();
      try {
        // The sign-in state is asked again at each press, so a retry after a failure further down
        // passes over signInHere and goes straight to the steps below.
        await withSignInWindow(async () => {
          // what follows the sign-in may have been broken off
          if (!(await isSignedIn())) await signInHere();
        });
        // Must be set before Entry_Open runs; SelectStore takes it back with false once the user
        // has settled on a store.
        askForStore(true);
        startForUser();
        await Entry_Open();
      } finally {
        // Runs after a failure too, or the button would stay busy and no second try would be
        // possible. The failure itself still goes on to the caller.
        ToggleLoginButton();
      }
    }
    const Handler_ForgotPassword = () =>
      navigateTo('/Velaro/PasswordResetAzure', {}, { transition: Transition.slideFromBottom });
    const Handler_NetworkStatusChanged = (online: boolean) => {
      IsNetworkOnline.value = online;
    };

    return () => (
      <Layout BackButtonPressed={NativeActions_CloseApp} NetworkStatusChanged={Handler_NetworkStatusChanged}>
        {{
          content: () => (
            <div class="entry">
              <Header_VSM />
              <div class="entry-step">
                <WB_OnboardingStep OnboardingStep={GetOnboardingStep.data} />
              </div>
              <div class="entry-sheet">
                <p>Gebruik het account waarmee je ook op de winkelcomputer inlogt.</p>
                <Button
                  disabled={!IsNetworkOnline.value}
                  busy={!IsLoginButonEnabled.value}
                  onClick={Handler_Login}
                >
                  {() => 'Inloggen'}
                </Button>
                <button type="button" class="entry-link" onClick={Handler_ForgotPassword}>
                  Wachtwoord vergeten?
                </button>
              </div>
            </div>
          ),
        }}
      </Layout>
    );
  },
});
