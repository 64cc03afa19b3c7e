/*
 * Shows the latest message of a conversation inside a Message_v2 frame, with its file above the
 * text. The source asks the phone's tables for one row, turns it into a ChatRec and is refreshed
 * when the parameters change.
 */
import { defineComponent } from 'vue';
import { Message_v2 } from '#app/libraries/DOvuri_Pat/Message_v2';
import { longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { MessageType } from '../../Chatting_MCS/staticLists';
import type { ChatRec } from '../records';
import { WB_ShowAttachmentFromURL } from '../viewers/WB_ShowAttachmentFromURL';
import { attachmentOf } from './attachment';
import { isOwn } from './chatList';
import { isDeleted } from './lines';
import './messages.css';
import { chatRecOf, GetLocalConversationMessagesByConversationId } from './queries';

/**
 * Messages of other types, such as a video, show only their text here.
 */
const withFile = [MessageType.image, MessageType.document];

/** The newest message of a conversation by itself; nothing when there is none. */
export const WB_ChatMessagePreview = defineComponent({
  name: 'WB_ChatMessagePreview',
  props: inputs({ LocalConversationId: longInteger }),
  setup(props) {
    // The arrow puts off the use of GetNewest, which is declared only after this call.
    const { own } = useBlock(props, { OnParametersChanged: (): unknown => GetNewest.refresh() });
    const GetNewest = useSource<ChatRec[]>([], async () =>
      (await GetLocalConversationMessagesByConversationId(own.LocalConversationId, 1)).map(chatRecOf),
    );
    // A deleted message keeps its text line but loses its file.
    const content = (message: ChatRec) => (
      <>
        {withFile.includes(message.ConversationMessageTypeId) && !isDeleted(message) && (
          <div class="chat-attachment">
            <WB_ShowAttachmentFromURL {...attachmentOf(message)} />
          </div>
        )}
        <p dir="auto">{message.Message}</p>
      </>
    );
    // The source holds at most one message, so mapping over it draws either one frame or nothing,
    // without a separate check for an empty conversation.
    return () =>
      GetNewest.data.map((message) => (
        <Message_v2
          key={message.ConversationMessageId}
          UserName={message.CreatedByUserDisplayName}
          CreatedOn={message.ConversationMessageCreatedOn}
          IsOwnMessage={isOwn(message)}
          HasDayInTime
        >
          {{ content: () => content(message) }}
        </Message_v2>
      ));
  },
});
