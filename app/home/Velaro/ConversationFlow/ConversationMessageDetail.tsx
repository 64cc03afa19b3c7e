/*
 * Shows one message of the current user with its recipients beneath it. The message is looked up
 * by GUID; its sender decides whether the screen stays or gives way to the conversation list, and
 * its conversation yields the store id for the layout. Notifications and finished syncs raise one
 * counter, which is passed to the recipients block. Both ways back lead to the message's
 * conversation.
 */
import { defineComponent, ref } from 'vue';
import { GetLocalConversationById } from '#app/chat/Chatting_MCS/queries';
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { WB_ConversationMessageDetail_Block } from '#app/chat/Chatting_MCW/messageInfo/WB_ConversationMessageDetail_Block';
import { WB_ConversationMessageDetailUsers } from '#app/chat/Chatting_MCW/messageInfo/WB_ConversationMessageDetailUsers';
import { useMessage } from '#app/chat/Chatting_MCW/viewers/shownFile';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { Message_v2 } from '#app/libraries/DOvuri_Pat/Message_v2';
import { currentUserId, integer, text } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { Transition } from '#app/platform/screens/navigation';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { toConversation, toConversationList } from './ways';

/** Who has read one of the user's own messages; it follows while they do. */
export const ConversationMessageDetail = defineComponent({
  name: 'ConversationMessageDetail',
  props: inputs({ ConversationTypeId: integer, ConversationMessageGUID: text }),
  setup(props) {
    const { own } = useBlock(props);
    const Refresh = ref(0);
    const StoreId = ref(0);
    const GetMessage = useMessage(
      () => own.ConversationMessageGUID,
      async (): Promise<unknown> => {
        // This sends the user away from someone else's message, while the same test in content()
        // keeps that message from being drawn in the meantime.
        if (!isOwn()) return toConversationList();
        // The store id stays 0 when the phone has no row for the conversation.
        StoreId.value = (await GetLocalConversationById(GetMessage.data.ConversationId))?.StoreId ?? 0;
      },
    );
    // The callback above uses this constant before its declaration, so that callback must not run
    // until setup has passed this line.
    const isOwn = (): boolean => GetMessage.data.CreatedBy === currentUserId();

    // It does not look at what the news is about: any notification or completed sync changes the
    // number.
    function Handler_News() {
      Refresh.value += 1;
    }
    const Handler_BackButton = () => toConversation(GetMessage.data.ConversationId, Transition.slideFromTop);

    const header = () => (
      <HeaderFullLayout>
        {{
          headerLeft: () => (
            <MenuIcon IsSymbolACross BackButtonHasDifferentBehavior BackButton={Handler_BackButton} />
          ),
          title: () => 'Berichtinfo',
        }}
      </HeaderFullLayout>
    );
    function content() {
      if (!isOwn()) return null;
      const { Message, FileName, CreatedOn } = GetMessage.data;
      const isPair = own.ConversationTypeId === ConversationType.oneOnOne;
      // Both blocks take the same two inputs, so the choice of component is the only difference
      // between a pair and other conversation types.
      const Recipients = isPair ? WB_ConversationMessageDetailUsers : WB_ConversationMessageDetail_Block;
      return [
        <Message_v2 IsOwnMessage HasDayInTime CreatedOn={CreatedOn}>
          {{ content: () => Message || FileName }}
        </Message_v2>,
        <Recipients ConversationMessageGUID={own.ConversationMessageGUID} Refresh={Refresh.value} />,
      ];
    }
    return () => (
      <Layout
        StoreId={StoreId.value}
        FirebaseNewNotification={Handler_News}
        OnSyncComplete={Handler_News}
        BackButtonPressed={Handler_BackButton}
      >
        {{ header, content }}
      </Layout>
    );
  },
});
