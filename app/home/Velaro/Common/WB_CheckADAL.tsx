import { defineComponent } from 'vue';
import { caught, type DateTime, logError, now, UserException } from '#app/platform';
import { event, useBlock, useSource } from '#app/platform/blocks';
import { isOnline } from '#app/platform/phone/network';
import { renewSignIn } from '../signIn';
import { LocalUserInfo } from '../tables';

const pause = 500;

/** An expiry at this very moment has not passed yet. */
export const Session_CheckIsExpired_ADAL = (ExpirationDateTime: DateTime): boolean =>
  now() > ExpirationDateTime;

/** The session check of the older sign-in library: by the expiry that is stored with the sign-in. */
export const WB_CheckADAL = defineComponent({
  name: 'WB_CheckADAL',
  props: { LoginSucces: event(), LoginFailed: event<[ErrorMessage: string, ShowErrorToUser: boolean]>() },
  setup(props) {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const { alive, raise } = useBlock(props, { OnDestroy: () => clearTimeout(timer) });
    const GetLocalUserInfo = useSource(
      { rows: [] as Awaited<ReturnType<typeof LocalUserInfo.rows>> },
      async () => ({ rows: await LocalUserInfo.rows((q) => q.limit(1)) }),
      { after: OnAfterFetch_GetLocalUserInfo },
    );

    function OnAfterFetch_GetLocalUserInfo() {
      timer = setTimeout(CheckLoginExpired, pause);
    }
    function CheckLoginExpired() {
      const [stored] = GetLocalUserInfo.data.rows;
      if (!stored || !isOnline() || !Session_CheckIsExpired_ADAL(stored.PasswordExpiringDateTime)) return;
      timer = setTimeout(DoLogin, pause);
    }
    async function DoLogin() {
      try {
        await renewSignIn();
        await raise(props.LoginSucces);
      } catch (error) {
        const failure = caught(error);
        // without a connection nobody has refused anything
        if (!(failure instanceof UserException)) return logError('WB_CheckADAL', failure);
        if (alive()) await raise(props.LoginFailed, failure.message, failure.message !== '');
      }
    }
    return () => null;
  },
});
