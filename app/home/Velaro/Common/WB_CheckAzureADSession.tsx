/*
 * Places one of two session checks on the screen, chosen by UseMSAL, and handles their common
 * outcome. After a success it registers for push messages again and runs the server's checks;
 * after a failure it logs the user out. It shows nothing itself and drops the check as soon as a
 * logout is counted.
 */
import { defineComponent } from 'vue';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { log } from '#app/platform';
import { useBlock } from '#app/platform/blocks/blocks';
import { showError } from '#app/platform/screens/messages';
import { Transition } from '#app/platform/screens/navigation';
import { WB_CheckAzureADMSALSession } from '#app/users/MSAL_Login_Lib/WB_CheckAzureADMSALSession';
import { CloudMessaging_InitializeAgain } from '../background/push';
import { Logout_Run } from '../entry/logout';
import { Client_UseMSAL_Init } from '../entry/signIn';
import { PerformAfterLoginChecks_SessionCheck } from '../serverActions';
import { logouts } from '../signedIn';
import { variables } from '../variables';
import { WB_CheckADAL } from './WB_CheckADAL';

export function ShowErrorMessage(context: string, message: string): void {
  log(context, 'shown to the user');
  if (message) showError(message);
}

/** Renews an expired sign-in, or ends it. */
export const WB_CheckAzureADSession = defineComponent({
  name: 'WB_CheckAzureADSession',
  setup(props) {
    useBlock(props, { OnInitialize: Client_UseMSAL_Init });
    // The count at setup, kept as a plain number; the render function compares it with the live
    // one, so one logout is enough to take the check away.
    const before = logouts.value;
    async function WB_CheckSessionLoginSucces() {
      void CloudMessaging_InitializeAgain({ mustRegister: true }); // first: the next call may get lost
      await PerformAfterLoginChecks_SessionCheck({}).catch(unlessUnreachable); // the screen lacks nothing
    }
    function WB_CheckSessionLoginFailed(ErrorMessage: string, ShowErrorToUser: boolean) {
      log('LOGIN', ErrorMessage);
      const tell = () => ShowErrorMessage('WB_CheckSessionLoginFailed', ErrorMessage);
      // The message is handed to the logout instead of being shown here, and only if the check
      // asks for it. The log receives it either way.
      return Logout_Run(Transition.slideFromBottom, ShowErrorToUser ? tell : undefined);
    }
    return () => {
      // a logout takes the account, which must not look like a sign-in that has expired
      if (logouts.value !== before) return null;
      // Both checks raise the same two events with the same arguments, so the handlers need not
      // know which one runs.
      const Check = variables.UseMSAL ? WB_CheckAzureADMSALSession : WB_CheckADAL;
      return <Check LoginSucces={WB_CheckSessionLoginSucces} LoginFailed={WB_CheckSessionLoginFailed} />;
    };
  },
});
