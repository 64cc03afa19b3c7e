/*
 * Lays out one request for the lists by filling the places of the general content row. The
 * caller's slots give title, content and status; this row adds the picture on the left, the mark
 * for news and a fallback on the right. The parts are functions that read the props as they draw,
 * so they follow changes.
 */
import { defineComponent } from 'vue';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { Avatar } from '#app/look/Avatar';
import { boolean, text } from '#app/platform';
import { event, inputs, places } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import './lists.css';

/** A request in a list: its icon or else its applicant, what it is about, and where it stands. */
export const RequestRow = defineComponent({
  name: 'RequestRow',
  props: {
    ...inputs({
      icon: text,
      iconClass: text,
      UserName: text,
      PhotoURL: text,
      HasUnreadNotifications: boolean,
    }),
    Click: event(),
  },
  slots: places<'title' | 'content' | 'status'>(),
  setup(props, { slots }) {
    // An icon wins over the avatar; an empty `icon` text leads to the applicant's picture.
    const left = () => (
      <span class={props.HasUnreadNotifications && 'notification-new'}>
        {props.icon ? (
          <WB_IconCircle ExtendedClass={props.iconClass}>
            {{ icon: () => <Icon name={props.icon} /> }}
          </WB_IconCircle>
        ) : (
          <Avatar Name={props.UserName} URL={props.PhotoURL} />
        )}
      </span>
    );
    const title = () => (
      <>
        {props.HasUnreadNotifications && <span class="request-unread" role="img" aria-label="Nieuw" />}
        {slots.title?.()}
      </>
    );
    // In Vue a given slot answers with an array even if it draws nothing, so the chevron appears
    // where no status slot was passed.
    const right = () => slots.status?.() ?? <Icon name="chevron_right" />;
    return () => (
      <WB_ListItemContentRow_v2 class="request-row" Click={props.Click}>
        {{ left, title, content: slots.content, right }}
      </WB_ListItemContentRow_v2>
    );
  },
});
