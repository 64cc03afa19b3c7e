/*
 * A passing screen between a notification and its conversation. It starts a sync, looks for the
 * conversation on the phone, waits for the sync only if the row is missing, and then moves on.
 * Going back leads to the conversation list instead.
 */
import { defineComponent } from 'vue';
import { GetLocalConversationById } from '#app/chat/Chatting_MCS/queries';
import { longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { LayoutBlank } from '../Common/LayoutBlank';
import { Opening } from '../Common/Opening';
import { Screen_SyncConversationMessages } from './messageSync';

/** Opens the conversation of a tapped notification, once it is on the phone. */
export const ConversationPushEntry = defineComponent({
  name: 'ConversationPushEntry',
  props: inputs({ LocalConversationId: longInteger }),
  setup(props) {
    const { own, later, alive } = useBlock(props, { OnReady: (): unknown => later(OpenConversation) });
    // With replace, neither way out leaves this passing screen in the history.
    const instead = { transition: Transition.fade, replace: true };
    async function OpenConversation() {
      const { LocalConversationId } = own;
      // The sync starts before the lookup, so it also runs for a conversation that is already
      // here.
      const synced = Screen_SyncConversationMessages(LocalConversationId);
      // one that is here opens at once, and shows what comes
      if (!(await GetLocalConversationById(LocalConversationId))) await synced;
      // The user may have gone back during the waiting; without this test the conversation would
      // still open over the list.
      if (alive()) await navigateTo('/Velaro/ConversationDetail', { LocalConversationId }, instead);
    }
    const Handler_BackButton = () => navigateTo('/Velaro/ConversationList', {}, instead);
    const content = () => <Opening what="Gesprek" />;
    return () => <LayoutBlank BackButtonPressed={Handler_BackButton}>{{ content }}</LayoutBlank>;
  },
});
