import { computed, defineComponent, type PropType } from 'vue';
import { Avatar } from '#app/look/Avatar';
import { binary } from '#app/platform';
import { Icon } from '#app/platform/blocks/Icon';
import type { LocalConversationRec } from '../../Chatting_MCS/records';
import { ConversationType } from '../../Chatting_MCS/staticLists';

const withoutPicture: Record<number, { icon: string; tint?: string } | undefined> = {
  [ConversationType.group]: { icon: 'groups', tint: 'avatar-tertiary' },
  [ConversationType.channel]: { icon: 'campaign' },
};

/** The picture of a conversation; without one the colleague's initials, or the sign of a group or channel. */
export const ConversationAvatar = defineComponent({
  name: 'ConversationAvatar',
  props: {
    conversation: { type: Object as PropType<LocalConversationRec>, required: true },
    size: { type: Number as PropType<40 | 48 | 56 | 64>, default: 40 },
    IsOnline: Boolean,
  },
  setup(props) {
    // every read of the row brings the same picture anew, and loading it again would blink
    const picture = computed<Uint8Array>((former) =>
      former && binary.equal(former, props.conversation.Avatar) ? former : props.conversation.Avatar,
    );
    return () => {
      const { Name, ConversationTypeId } = props.conversation;
      const sign = picture.value.length ? undefined : withoutPicture[ConversationTypeId];
      if (!sign)
        return <Avatar Name={Name} Image={picture.value} size={props.size} IsOnline={props.IsOnline} />;
      return (
        <span class={['avatar', `avatar-${props.size}`, sign.tint]}>
          <Icon name={sign.icon} size={props.size / 2} />
        </span>
      );
    };
  },
});
