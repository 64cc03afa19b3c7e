// How the other one of two can be reached, asked every half minute while the conversation is open.
import { reactive } from 'vue';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import type { useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { CheckAppInForeground } from '../constants';
import { GetUserStatus } from './serverActions';

const every = 30_000;

interface Screen {
  LocalConversationId: number;
  isOneOnOne(): boolean;
  /** The screen's own timer, which ends with it. */
  later: ReturnType<typeof useBlock>['later'];
}

export function usePresence({ LocalConversationId, isOneOnOne, later }: Screen) {
  const presence = reactive({ IsUserStatusOnline: false, OutOfOfficeText: '', PhoneNumber: '' });
  let timer: ReturnType<Screen['later']>;

  async function Handler_GetUserStatus() {
    if (!isOneOnOne()) return;
    const mayAsk = isOnline() && CheckAppInForeground();
    // Not being allowed to ask counts the same as an unreachable server: there is no status.
    const status = mayAsk ? await GetUserStatus({ LocalConversationId }).catch(unlessUnreachable) : undefined;
    presence.IsUserStatusOnline = status?.IsOnline ?? false;
    // Without a status only the online mark drops; the last known text and phone number stay.
    if (!status) return;
    presence.OutOfOfficeText = status.OutOfOffice_Text;
    presence.PhoneNumber = status.PhoneNumber;
  }
  // The next turn is set before the server is asked, so a slow or failing request does not stop
  // the polling. Clearing first keeps it to one timer.
  function wait() {
    clearTimeout(timer);
    timer = later(() => {
      wait();
      return Handler_GetUserStatus();
    }, every);
  }
  // Can be called again at any moment: it asks at once and counts the next half minute from the
  // answer.
  async function Screen_UserStatusPolling_Init() {
    clearTimeout(timer);
    await Handler_GetUserStatus();
    wait();
  }
  return { presence, Screen_UserStatusPolling_Init };
}
