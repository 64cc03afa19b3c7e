/*
 * Draws one conversation as a single button with its picture, name, last message, moment and
 * unread count. It keeps no state: what is shown follows from the `conversation` record, and a
 * press hands the record's id to `Click`. `lastMessage` decides from the status, type and sender
 * of the newest message what stands before its text.
 */
import { defineComponent, type PropType } from 'vue';
import { statusMarks } from '#app/libraries/DOvuri_Pat/Message_v2';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { Badge } from '#app/look/Badge';
import { event } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import type { LocalConversationRec } from '../../Chatting_MCS/records';
import { ConversationType, MessageType } from '../../Chatting_MCS/staticLists';
import { ConversationAvatar } from './ConversationAvatar';
import { Format_ConversationDateTime } from './dates';

/**
 * A type that is not listed gives undefined, and then no icon is drawn.
 */
const attachmentIcons: Record<number, string | undefined> = {
  [MessageType.image]: 'photo_camera',
  [MessageType.document]: 'description',
  [MessageType.video]: 'videocam',
};

/** How far the user's own message has come, or who wrote it in a group; then what was said. */
function lastMessage(row: LocalConversationRec) {
  // This goes before the type is looked at, so a deleted picture shows neither its icon nor a mark
  // or name.
  if (row.MessageStatusId === MessageStatus.delete) return <i>{row.LastMessage}</i>;
  if (row.MessageTypeId === MessageType.automatic) return row.LastMessage;
  // False for somebody else's message and undefined for a status without a mark; both draw
  // nothing.
  const mark = row.IsLastMessageSentByMe && statusMarks[row.MessageStatusId];
  // Excludes a mark, as that needs an own message. A sender called 'First Last' becomes 'First: ',
  // and an empty `LastMessage` leaves the name out.
  const isNamed = !row.IsLastMessageSentByMe && row.ConversationTypeId === ConversationType.group;
  const icon = attachmentIcons[row.MessageTypeId];
  return (
    <>
      {mark && (
        <span class={row.MessageStatusId === MessageStatus.read && 'read'} role="img" aria-label={mark.label}>
          <Icon name={mark.icon} />
        </span>
      )}
      {isNamed && row.LastMessage && `${row.LastMessageUserDisplayName.split(' ')[0]}: `}
      {icon && <Icon name={icon} />}
      {row.LastMessage}
    </>
  );
}

/** One conversation of the list: its newest message, when that came, and how many are unread. */
export const ConversationRow = defineComponent({
  name: 'ConversationRow',
  props: {
    conversation: { type: Object as PropType<LocalConversationRec>, required: true },
    Click: event<[LocalConversationId: number]>(),
  },
  setup: (props) => () => {
    // Above zero, `unread` also adds a word meant for screen readers, since the bare number does
    // not say what it counts.
    const { Id, Name, LastMessageDateTime, NumberOfUnreadMessages: unread } = props.conversation;
    return (
      <button
        type="button"
        class={['row row-button conversation-row', unread > 0 && 'unread']}
        onClick={() => props.Click?.(Id)}
      >
        <span class="row-left">
          <ConversationAvatar conversation={props.conversation} size={48} />
        </span>
        <span class="row-main">
          <span class="row-text">
            <span class="row-title trunc-text">{Name}</span>
            <span class="row-content trunc-text">{lastMessage(props.conversation)}</span>
          </span>
          <span class="conversation-row-end">
            <time>{Format_ConversationDateTime(LastMessageDateTime)}</time>
            <Badge count={unread} />
            {unread > 0 && <span class="only-heard">ongelezen</span>}
          </span>
        </span>
      </button>
    );
  },
});
