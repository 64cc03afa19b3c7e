// Stands in every screen's layout, unseen: looks once whether the sign-in has expired, and renews it.
import { defineComponent } from 'vue';
import { caught, logError } from '#app/platform';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { Login_Server_SessionCheck } from './serverActions';
import { MSAL_IsExpired, signIn } from './signIn';

const pause = 500;

export const WB_CheckAzureADMSALSession = defineComponent({
  name: 'WB_CheckAzureADMSALSession',
  props: { LoginSucces: event(), LoginFailed: event<[ErrorMessage: string, ShowErrorToUser: boolean]>() },
  setup(props) {
    const { later, raise } = useBlock(props, {
      OnReady() {
        later(CheckLoginExpired, pause);
      },
    });

    async function CheckLoginExpired() {
      if (!isOnline()) return;
      const { IsExpired } = await MSAL_IsExpired();
      if (IsExpired) later(DoLogin, pause);
    }

    async function DoLogin() {
      const outcome = await signIn(false, Login_Server_SessionCheck).catch((error) =>
        logError('WB_CheckAzureADMSALSession', caught(error)),
      );
      // without a connection nobody has refused anything: the next screen looks again
      if (!outcome || outcome.ErrorCode === 'NETWORK') return;
      if (outcome.Success) await raise(props.LoginSucces);
      else await raise(props.LoginFailed, outcome.ErrorMessage, !outcome.IsCancelled);
    }

    return () => null;
  },
});
