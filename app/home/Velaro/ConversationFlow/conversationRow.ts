import { onBeforeUnmount, ref } from 'vue';
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { useConversationRow } from '#app/chat/Chatting_MCW/conversationRow';
import { askAgain } from '#app/libraries/DOvuri_Lib/failures';
import type { useBlock } from '#app/platform/blocks/blocks';
import { onVisible } from '#app/platform/phone/visibility';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { usePresence } from './presence';
import { GetIsVideoSharingEnabled } from './serverActions';

/** So long the messages have the phone to themselves. */
const slidingIn = 250;

/** The conversation of the screen, and what the server tells about it. One that is not on the phone leads to the list. */
export function useConversation(LocalConversationId: number, later: ReturnType<typeof useBlock>['later']) {
  const row = useConversationRow(() => LocalConversationId, OnAfterFetch_GetLocalConversationById);
  const isOneOnOne = () => row.data.ConversationTypeId === ConversationType.oneOnOne;
  const { presence, Screen_UserStatusPolling_Init } = usePresence({ LocalConversationId, isOneOnOne, later });
  const IsVideoSharingEnabled = ref(false);
  let hasAsked = false;
  // behind another app nobody was asked for
  onBeforeUnmount(onVisible(() => later(Screen_UserStatusPolling_Init)));

  async function OnAfterFetch_GetLocalConversationById() {
    if (!row.data.Id)
      await navigateTo('/Velaro/ConversationList', {}, { transition: Transition.fade, replace: true });
    else if (!hasAsked) later(askServer, slidingIn);
    hasAsked = true;
  }
  async function askVideoSwitch(): Promise<void> {
    const answer = await GetIsVideoSharingEnabled({ LocalConversationId }).catch(
      askAgain(later, askVideoSwitch),
    );
    if (answer) IsVideoSharingEnabled.value = answer.IsVideoSharingEnabled;
  }
  const askServer = () => row.data.Id && Promise.all([Screen_UserStatusPolling_Init(), askVideoSwitch()]);

  return { row, presence, IsVideoSharingEnabled, askServer };
}
