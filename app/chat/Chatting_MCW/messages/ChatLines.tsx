/*
 * Turns the state of the message list into pages of rows and works out what each row shows around
 * its message. On each drawing the messages become lines, the lines are divided over pages, and
 * each line is handed to ChatLine with its mark, sign and caption. A line may stand for several
 * pictures; a single message is then treated as a group of one.
 */
import { defineComponent, onBeforeUnmount, type PropType, ref } from 'vue';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { MessageStatusId_Display } from '../messageOptions';
import type { ChatRec } from '../records';
import { ChatLine, type LineTaps } from './ChatLine';
import { type ChatListState, isOwn } from './chatList';
import { isDeleted, isStuck, type Line, linesOf, pagesOf } from './lines';

/** The rows of the message list, newest first, each with its marks. */
export const ChatLines = defineComponent({
  name: 'ChatLines',
  props: {
    list: { type: Object as PropType<ChatListState>, required: true },
    showsSenders: Boolean,
    ShowMessageStatus: Boolean,
    IsUserPartOfConversation: Boolean,
    taps: { type: Object as PropType<LineTaps>, required: true },
  },
  setup(props) {
    // an upload gets its warning by the passing of time alone
    const now = ref(Date.now());
    // Reading now in the render ties the rows to this clock, so a stuck upload is noticed within
    // 30 seconds even if no data changes. The interval must be cleared with the block, or it would
    // run on.
    const clock = setInterval(() => {
      now.value = Date.now();
    }, 30_000);
    onBeforeUnmount(() => clearInterval(clock));
    // Only a message with status sent is raised to read through readByAll; other statuses pass as
    // they are.
    const statusOf = ({ ConversationMessageId, LocalConversationMessageMessageStatusId: status }: ChatRec) =>
      status === MessageStatus.sent && props.list.readByAll.has(ConversationMessageId)
        ? MessageStatus.read
        : status;

    /** A group has come as far as its slowest picture. */
    function markOf({ message, pictures = [message] }: Line): number {
      // Deletion is tested first and so overrules any progress. Math.min relies on the status ids
      // rising with progress: one picture that lags behind holds back the mark of the group.
      // Messages of others get 0, no mark.
      if (isDeleted(message)) return MessageStatus.delete;
      return isOwn(message)
        ? MessageStatusId_Display(Math.min(...pictures.map(statusOf)), props.ShowMessageStatus)
        : 0;
    }
    function besideOf({ message, pictures = [message] }: Line) {
      // One stuck picture is enough to put the warning on the whole group.
      if (pictures.some((picture) => isStuck(picture, now.value))) return 'warning';
      if (!isDeleted(message) && (isOwn(message) || props.IsUserPartOfConversation)) return 'options';
    }
    // The collage string joins id and address of each picture, so it changes when a picture is
    // added or gets another address, and the row is drawn again. The caption is that of the last
    // picture that has one.
    const row = (line: Line) => (
      <ChatLine
        key={line.message.ConversationMessageId}
        message={line.message}
        isDrawn={line.isDrawn}
        ShowDay={line.ShowDay}
        showsSender={props.showsSenders && !isOwn(line.message)}
        MessageStatusId={markOf(line)}
        beside={besideOf(line)}
        collage={line.pictures?.map((picture) => picture.ConversationMessageId + picture.FileURL).join()}
        caption={line.pictures?.findLast((picture) => picture.Message)?.Message}
        taps={props.taps}
      />
    );
    return () => {
      const { ChatList, ShowLoadMore, pageStarts } = props.list;
      return pagesOf(linesOf(ChatList.value, ShowLoadMore.value), pageStarts).map(({ key, lines }) => (
        <div key={key} class="chat-page">
          {lines.map(row)}
        </div>
      ));
    };
  },
});
