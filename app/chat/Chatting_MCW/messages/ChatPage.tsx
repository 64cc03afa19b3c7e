/*
 * Draws each line of one page as a ChatLine, working out which status mark it carries and what
 * stands beside it. The mark comes from the state of the message, the readByAll set and, for a
 * group, the status of each picture. Drawing also reads a clock, so a line can turn into a stuck
 * one while its props stay the same.
 */
import { defineComponent, onBeforeUnmount, type PropType, ref } from 'vue';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { serverNow } from '#app/platform';
import { MessageStatusId_Display } from '../messageOptions';
import type { ChatRec } from '../records';
import { ChatLine, type LineTaps } from './ChatLine';
import { isOwn } from './chatList';
import { isDeleted, isOnItsWay, isProcessing, isStuck, type Line } from './lines';

/** The rows of one page of the message list, newest first, each with its marks. */
export const ChatPage = defineComponent({
  name: 'ChatPage',
  props: {
    lines: { type: Array as PropType<Line[]>, required: true },
    readByAll: { type: Object as PropType<ReadonlySet<string>>, required: true },
    showsSenders: Boolean,
    ShowMessageStatus: Boolean,
    taps: { type: Object as PropType<LineTaps>, required: true },
  },
  setup(props) {
    // an upload gets its warning by the passing of time alone
    const now = ref(Date.parse(serverNow()));
    const clock = setInterval(() => {
      now.value = Date.parse(serverNow());
    }, 30_000);
    onBeforeUnmount(() => clearInterval(clock));
    // readByAll can be ahead of the row, so a message that still says sent counts as read once the
    // set holds it. Other statuses pass unchanged.
    const statusOf = ({ ConversationMessageId, LocalConversationMessageMessageStatusId: status }: ChatRec) =>
      status === MessageStatus.sent && props.readByAll.has(ConversationMessageId)
        ? MessageStatus.read
        : status;

    /** A group has come as far as its slowest picture. */
    function markOf({ message, pictures = [message] }: Line): number {
      if (isDeleted(message)) return MessageStatus.delete;
      if (!isOwn(message)) return 0;
      if (isProcessing(message)) return MessageStatus.processing; // only who has read it may be hidden
      // The lowest status wins: with two pictures read and one only sent, the group shows the
      // lesser of the two numbers. A line without pictures is measured by its message alone.
      return MessageStatusId_Display(Math.min(...pictures.map(statusOf)), props.ShowMessageStatus);
    }
    function besideOf({ message, pictures }: Line) {
      // This goes first, so that a message on its way gets neither a warning nor the taps.
      if (isOnItsWay(message)) return;
      if (isStuck(message, now.value)) return 'warning';
      if (!isDeleted(message)) return props.taps.beside(message, pictures !== undefined);
    }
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
    return () => <div class="chat-page">{props.lines.map(row)}</div>;
  },
});
