/*
 * Draws a message from its inputs and three slots, without state or events of its own. The status
 * id steers two things: the sign in the foot, through `statusMarks`, and the look of a deleted
 * text. The day comes from `CreatedOn` and can stand above the bubble, before the time, or in
 * neither place, as two separate flags tell.
 */
import { defineComponent } from 'vue';
import { boolean, dateOf, dateTime, formatDateTime, integer, text } from '#app/platform';
import { inputs, places } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { Format_MessageDate } from './dates';
import { MessageStatus } from './staticLists';

/** How far a message has come, as a sign and in words. */
export const statusMarks: Record<number, { icon: string; label: string }> = {
  [MessageStatus.processing]: { icon: 'access_time', label: 'Wordt verstuurd' },
  [MessageStatus.sent]: { icon: 'done', label: 'Verstuurd' },
  [MessageStatus.read]: { icon: 'done_all', label: 'Gelezen' },
};

/** One message or comment as a bubble, the user's own at the right. `HasDayInTime` writes "Vandaag 08:31" below. */
export const Message_v2 = defineComponent({
  name: 'Message_v2',
  props: inputs({
    UserName: text,
    CreatedOn: dateTime,
    IsOwnMessage: boolean,
    ShowDay: boolean,
    HasDayInTime: boolean,
    MessageStatusId: integer,
  }),
  slots: places<'quote' | 'content' | 'options'>(),
  // The inputs are read inside the inner function, which runs at each render; reading them in the
  // outer one would freeze the bubble at its first values, for instance at "Wordt verstuurd" after
  // the message is sent.
  setup:
    (props, { slots }) =>
    () => {
      // A function, so that the day is worked out only where a flag asks for it.
      const day = () => Format_MessageDate(dateOf(props.CreatedOn));
      // Undefined for a status that has no entry in the table; the foot then shows the time alone.
      const mark = statusMarks[props.MessageStatusId];
      return (
        <div>
          {props.ShowDay && <div class="day-label">{day()}</div>}
          <div class={['bubble-line', props.IsOwnMessage && 'mine']}>
            <div class="bubble">
              {props.UserName && <div class="bubble-sender">{props.UserName}</div>}
              {slots.quote?.()}
              <div
                class={['bubble-text', props.MessageStatusId === MessageStatus.delete && 'bubble-deleted']}
              >
                {slots.content?.()}
              </div>
              <div class="bubble-foot">
                <time datetime={props.CreatedOn}>
                  {props.HasDayInTime && `${day()} `}
                  {formatDateTime(props.CreatedOn, 'HH:mm')}
                </time>
                {mark && (
                  <span
                    class={props.MessageStatusId === MessageStatus.read && 'read'}
                    role="img"
                    aria-label={mark.label}
                  >
                    <Icon name={mark.icon} size={16} />
                  </span>
                )}
              </div>
            </div>
            {slots.options?.()}
          </div>
        </div>
      );
    },
});
