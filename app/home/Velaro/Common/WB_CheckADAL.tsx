import { defineComponent } from 'vue';
import { caught, type DateTime, logError, serverNow, UserException } from '#app/platform';
import { event, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { renewSignIn } from '../entry/signIn';
import type { LocalUserInfoRec } from '../records';
import { LocalUserInfo } from '../tables';

const pause = 500;

/** An expiry at this very moment has not passed yet. */
export const Session_CheckIsExpired_ADAL = (ExpirationDateTime: DateTime): boolean =>
  serverNow() > ExpirationDateTime;

/** The session check of the older sign-in library: by the expiry that is stored with the sign-in. */
export const WB_CheckADAL = defineComponent({
  name: 'WB_CheckADAL',
  props: { LoginSucces: event(), LoginFailed: event<[ErrorMessage: string, ShowErrorToUser: boolean]>() },
  setup(props) {
    const { raise, later } = useBlock(props);
    const GetLocalUserInfo = useSource<LocalUserInfoRec[]>([], () => LocalUserInfo.rows((q) => q.limit(1)), {
      after: OnAfterFetch_GetLocalUserInfo,
    });

    function OnAfterFetch_GetLocalUserInfo() {
      later(CheckLoginExpired, pause);
    }
    function CheckLoginExpired() {
      const [stored] = GetLocalUserInfo.data;
      if (stored && isOnline() && Session_CheckIsExpired_ADAL(stored.PasswordExpiringDateTime))
        later(DoLogin, pause);
    }
    async function DoLogin() {
      try {
        await renewSignIn();
        await raise(props.LoginSucces);
      } catch (error) {
        const failure = caught(error);
        // without a connection nobody has refused anything
        if (!(failure instanceof UserException)) return logError('WB_CheckADAL', failure);
        await raise(props.LoginFailed, failure.message, failure.message !== '');
      }
    }
    return () => null;
  },
});
