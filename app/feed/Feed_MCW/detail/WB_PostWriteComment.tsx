import { defineComponent, nextTick, ref, toRef, watch } from 'vue';
import { isAccepted, tellFailure } from '#app/libraries/DOvuri_Lib/failures';
import { WB_ResizeTextArea } from '#app/libraries/DOvuri_Pat/WB_ResizeTextArea';
import { boolean, longInteger, startingAt, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { Icon } from '#app/platform/blocks/Icon';
import { closeMessage, closeOldMessage } from '#app/platform/screens/messages';
import { holdWork } from '#app/platform/screens/navigation';
import { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { commentOn } from '../list/memory';
import { WB_Wrapper_CreatePostComment } from './serverActions';

const fieldId = 'Input_Message';

/**
 * The bar in which a comment is written. What stands in it waits there when its writer looks elsewhere, and one that
 * the server does not take comes back into it.
 */
export const WB_PostWriteComment = defineComponent({
  name: 'WB_PostWriteComment',
  props: {
    ...inputs({ PostId: longInteger, DesktopApplicationId: text, IsOnline: startingAt(boolean, true) }),
    MessageSent: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const field = ref<HTMLTextAreaElement>();
    const writing = commentOn(own.PostId);
    const Message = toRef(writing, 'Comment');
    const isSending = ref(false);
    const GetLocalUserStore = useSource(LocalUserStoreRec(), () =>
      LocalUserStore.firstOrEmpty((q) => q.where('IsInSession', '=', true)),
    );

    // only a logout and the app's end lose it
    holdWork({ isUnsaved: () => Message.value.trim() !== '', mayLeave: async () => true });

    /** The field grows with a `keyup` and gets its first height again with a `change`. */
    async function resize() {
      await nextTick();
      field.value?.dispatchEvent(new Event(Message.value ? 'keyup' : 'change'));
    }
    watch(Message, resize, { immediate: true });

    /** Only the answer got lost: what the list shows leaves the field, unless its writer has changed it. */
    function takeOut() {
      const { returned, arrived, Comment } = writing;
      if (!returned || !arrived.includes(returned.GUID)) return;
      if (!`${Comment}\n`.startsWith(`${returned.Comment}\n`)) return;
      Message.value = Comment.slice(returned.Comment.length + 1);
      writing.returned = undefined;
      closeMessage(); // it said that this one had failed
    }
    watch(() => [writing.returned, writing.arrived], takeOut, { immediate: true });

    async function OnClick_Send() {
      closeOldMessage();
      const Comment = Message.value.trim();
      // with the very same words it keeps its GUID, and is taken once
      const { returned } = writing;
      const GUID = returned?.Comment === Comment ? returned.GUID : crypto.randomUUID();
      Object.assign(writing, { Comment: '', returned: undefined });
      isSending.value = true;
      let isTaken = false;
      try {
        isTaken = isAccepted(
          await WB_Wrapper_CreatePostComment({
            Comment,
            GUID,
            StoreId: GetLocalUserStore.data.StoreId,
            PostId: own.PostId,
            DesktopApplicationId: own.DesktopApplicationId,
          }),
        );
      } catch (error) {
        await tellFailure('WB_PostWriteComment.OnClick_Send', error);
      } finally {
        isSending.value = false;
      }
      if (isTaken) await raise(props.MessageSent);
      else {
        // before what was typed meanwhile
        writing.returned = { GUID, Comment };
        Message.value = [Comment, Message.value].filter(Boolean).join('\n');
      }
    }
    const keepKeyboard = (press: Event) => press.preventDefault();

    return () => (
      <div class="composer">
        <div class="composer-line">
          <textarea
            ref={field}
            id={fieldId}
            data-id={fieldId}
            class="composer-text"
            rows={1}
            aria-label="Schrijf een reactie"
            placeholder="Schrijf een reactie"
            {...bound(Message)}
          />
          <button
            type="button"
            class="icon-button composer-send"
            aria-label="Verstuur je reactie"
            disabled={!Message.value.trim() || !own.IsOnline || isSending.value}
            onMousedown={keepKeyboard}
            onClick={OnClick_Send}
          >
            {isSending.value ? <span class="ring ring-small" /> : <Icon name="send" size={22} />}
          </button>
        </div>
        <WB_ResizeTextArea TextAreaId={fieldId} maxRowToGrow={5} />
      </div>
    );
  },
});
