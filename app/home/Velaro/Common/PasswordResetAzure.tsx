/*
 * Sends the user to the website where a new password is chosen and then puts the login screen back
 * in place. The press on the button starts the address request and the browser together, and the
 * return waits for the address only. The illustration doubles as a hidden switch for a certificate
 * check, with a counter that lives as long as the screen.
 */
import { defineComponent, ref } from 'vue';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { Button } from '#app/look/Button';
import { useBlock, useSource } from '#app/platform/blocks/blocks';
import { openBrowser } from '#app/platform/phone/browser';
import { checkCertificate, isPinningAvailable } from '#app/platform/phone/certificatePinning';
import { isOnline } from '#app/platform/phone/network';
import { MessageKind, showError, showMessage, showSuccess } from '#app/platform/screens/messages';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { firstOnboardingStep, welcomeStep } from '../../Velaro_Onboarding_MCW/steps';
import { WB_OnboardingStep } from '../../Velaro_Onboarding_MCW/WB_OnboardingStep';
import { Login_GetPasswordResetURL } from '../serverActions';
import { HeaderFullLayout } from './headers';
import { Layout } from './Layout';

const offline =
  'Je lijkt offline te zijn, waardoor we je niet kunnen doorsturen naar de wachtwoord herstel functie';

/** Leads to the company's own page for a new password. */
export const PasswordResetAzure = defineComponent({
  name: 'PasswordResetAzure',
  setup(props) {
    useBlock(props);
    const IsNetworkOnline = ref(isOnline());
    // Not a ref, since no render reads it.
    let SecretPressCounter = 0;
    const GetOnboardingStep = useSource(welcomeStep(), firstOnboardingStep);

    const Handler_NetworkStatusChanged = (IsOnline: boolean) => {
      IsNetworkOnline.value = IsOnline;
    };
    // Going back is a new navigation that replaces this page, so the history does not keep it. The
    // slide reverses the one with which LoginAzure came here.
    const Handler_GoBack = () =>
      navigateTo('/Velaro/LoginAzure', {}, { transition: Transition.slideFromTop, replace: true });
    async function Handler_ForgotPassword() {
      // Offline the handler stops with a warning before anything is requested or opened, and the
      // user stays here.
      if (!IsNetworkOnline.value) return showMessage(offline, MessageKind.warning);
      // Deliberately not awaited yet: openBrowser receives the promise and is called while the tap
      // is still being handled. Browsers may block a window that is opened only after a wait.
      const address = Login_GetPasswordResetURL({}).then(({ URL }) => URL);
      const opening = openBrowser(address, 'system');
      // If the address cannot be fetched, the handler fails here and the screen stays, so the user
      // can try again.
      await address;
      // Not waited for, so a slow browser does not hold up the return. A problem with opening can
      // therefore be reported when the login screen already shows.
      void opening.then(({ message }) => message && showError(message));
      await Handler_GoBack();
    }
    /** For support: the sixth press tests the certificate pinning. */
    async function Handler_SecretPressed() {
      // Presses one to five raise the counter from 0 to 5; the sixth finds 5 and passes. There is
      // no time limit between presses.
      if (SecretPressCounter < 5) {
        SecretPressCounter += 1;
        return;
      }
      // Reset before the check, so that the next test takes six presses again, whatever the
      // outcome of this one.
      SecretPressCounter = 0;
      if (!isPinningAvailable()) return showError('SSL pinning not available!');
      const { code, message } = await checkCertificate();
      // The code is a string, and '0' alone means success; any other is shown along with its
      // message.
      if (code === '0') return showSuccess('SSL pinning check certificate succes!');
      showError(`SSL pinning check certificate failed!ErrorCode=${code}; ErrorMessage=${message}`);
    }

    return () => (
      <Layout NetworkStatusChanged={Handler_NetworkStatusChanged} BackButtonPressed={Handler_GoBack}>
        {{
          content: () => (
            <div class="entry">
              <HeaderFullLayout>
                {{
                  headerLeft: () => <MenuIcon BackButtonHasDifferentBehavior BackButton={Handler_GoBack} />,
                  title: () => 'Wachtwoord vergeten',
                }}
              </HeaderFullLayout>
              {/* biome-ignore lint/a11y: hidden, for those who know of it */}
              <div class="entry-step" onClick={Handler_SecretPressed}>
                <WB_OnboardingStep OnboardingStep={GetOnboardingStep.data} />
              </div>
              <div class="entry-sheet">
                <p>Je kiest een nieuw wachtwoord op de website van VORA. Daarna log je hier weer in.</p>
                <Button onClick={Handler_ForgotPassword}>{() => 'Nieuw wachtwoord kiezen'}</Button>
              </div>
            </div>
          ),
        }}
      </Layout>
    );
  },
});
