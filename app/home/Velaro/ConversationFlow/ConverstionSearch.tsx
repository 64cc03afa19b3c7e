/*
 * Hosts the message search of a single conversation, with the header arrow and the layout's back
 * event sharing one handler. That handler returns to the conversation and takes this screen's
 * place in the history.
 */
import { defineComponent } from 'vue';
import { WB_ConversationSearch } from '#app/chat/Chatting_MCW/search/WB_ConversationSearch';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { Transition } from '#app/platform/screens/navigation';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { toConversation, useOwnConversation } from './ways';

export const ConverstionSearch = defineComponent({
  name: 'ConverstionSearch',
  props: inputs({ LocalConversationId: longInteger }),
  setup(props) {
    const { own } = useBlock(props);
    // Called for its effect, not for the store getter it returns: a conversation that the phone
    // lacks leads to the list. The id is read once here, during setup.
    useOwnConversation(own.LocalConversationId);
    const Handler_BackButton = () => toConversation(own.LocalConversationId, Transition.slideFromLeft);
    const header = () => (
      <HeaderFullLayout>
        {{
          headerLeft: () => <MenuIcon BackButtonHasDifferentBehavior BackButton={Handler_BackButton} />,
          title: () => 'Zoeken in berichten',
        }}
      </HeaderFullLayout>
    );
    const content = () => <WB_ConversationSearch LocalConversationId={own.LocalConversationId} />;
    return () => <Layout BackButtonPressed={Handler_BackButton}>{{ header, content }}</Layout>;
  },
});
