/*
 * Draws the top of an open conversation from the row and presence it is given, and keeps no state
 * of its own. Name and info button both ask the parent to open the details, while Back is left
 * wholly to the parent. The test for a partner who is gone lives here as well, and
 * ConversationDetail uses it to decide whether the user may still write.
 */
import { defineComponent, type PropType } from 'vue';
import type { LocalConversationRec } from '#app/chat/Chatting_MCS/records';
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { ConversationAvatar } from '#app/chat/Chatting_MCW/list/ConversationAvatar';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { event } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { HeaderFullLayout } from '../Common/headers';

/** The two of a conversation no longer work in its store together. */
export const isPartnerGone = ({ ConversationTypeId, IsOtherUserActive }: LocalConversationRec): boolean =>
  ConversationTypeId === ConversationType.oneOnOne && !IsOtherUserActive;

/** With whom the user talks, and whether they are there. */
export const ConversationHeader = defineComponent({
  name: 'ConversationHeader',
  props: {
    conversation: { type: Object as PropType<LocalConversationRec>, required: true },
    IsUserStatusOnline: Boolean,
    OutOfOfficeText: { type: String, default: '' },
    IsSyncing: Boolean,
    BackButton: event(),
    OpenDetails: event(),
  },
  setup(props) {
    const OnClick_Details = () => props.OpenDetails?.();
    // Syncing goes before everything else. A talk between two shows only Online, and nothing when
    // the other is away. Other types show their size: 1 gives "1 deelnemer", while 0 or 4 gives
    // "deelnemers".
    function status() {
      const { ConversationTypeId, NumberParticipants: count } = props.conversation;
      if (props.IsSyncing) return 'Berichten ophalen…';
      if (ConversationTypeId === ConversationType.oneOnOne) return props.IsUserStatusOnline ? 'Online' : '';
      return `${count} ${count === 1 ? 'deelnemer' : 'deelnemers'}`;
    }
    // Nothing is drawn until the row has a positive Id, so no empty name can be pressed. The
    // avatar is hidden from screen readers, which leaves name and status as the button's label.
    const title = () =>
      props.conversation.Id > 0 && (
        <button type="button" class="conversation-title" onClick={OnClick_Details}>
          <span aria-hidden="true">
            <ConversationAvatar conversation={props.conversation} IsOnline={props.IsUserStatusOnline} />
          </span>
          <span class="conversation-names">
            <span class="trunc-text">{props.conversation.Name}</span>
            <small class="trunc-text">{status()}</small>
          </span>
        </button>
      );
    const headerLeft = () => <MenuIcon BackButtonHasDifferentBehavior BackButton={props.BackButton} />;
    const headerRight = () => (
      <button type="button" class="header-button" aria-label="Gespreksinfo" onClick={OnClick_Details}>
        <Icon name="info_outline" />
      </button>
    );
    // With an empty text the slot yields that empty string, so no message bar appears.
    const headerContent = () =>
      props.OutOfOfficeText && (
        <WB_IconMessage Message={props.OutOfOfficeText} MaterialIconNameId="event_busy" />
      );
    return () => <HeaderFullLayout>{{ headerLeft, title, headerRight, headerContent }}</HeaderFullLayout>;
  },
});
