/*
 * Draws the delete button of one opened file, and draws nothing unless two stored rows allow it:
 * the conversation must still count the user as taking part, and `mayDeleteNow` must accept the
 * message. A confirmed press goes through `deleteFile`, and the parent gets `FileDeleted` with the
 * message's id only when that answers true.
 */
import { defineComponent } from 'vue';
import { ConfirmButton } from '#app/libraries/DOvuri_Pat/ConfirmButton';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { longInteger, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { useConversationRow } from '../conversationRow';
import { mayDeleteNow, useMessage } from '../viewers/shownFile';
import { deleteFile } from './deleteFile';

/** Under an opened file of the user's own: deletes it for everybody, after asking. */
export const WB_DeleteFile = defineComponent({
  name: 'WB_DeleteFile',
  props: {
    ...inputs({
      LocalConversationMessageId: text,
      LocalConversationId: longInteger,
      DesktopApplicationId: text,
    }),
    FileDeleted: event<[LocalConversationMessageId: string]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, {
      // The arrow puts off the lookup of `GetLocalConversationMessageById` until a parameter
      // changes. Passing its `refresh` directly would read the const before the line that fills
      // it.
      OnParametersChanged: (): unknown => GetLocalConversationMessageById.refresh(),
    });
    const GetLocalConversationMessageById = useMessage(() => own.LocalConversationMessageId);
    const conversation = useConversationRow(() => own.LocalConversationId);
    async function confirmed() {
      if (await deleteFile(own)) await raise(props.FileDeleted, own.LocalConversationMessageId);
    }
    return () =>
      conversation.data.IsUserPartOfConversation &&
      mayDeleteNow(GetLocalConversationMessageById.data) && (
        <div class="footer">
          <ConfirmButton sheet={ActionSheetCaller.chatDeleteFile} kind="secondary" Confirmed={confirmed}>
            {() => 'Verwijderen'}
          </ConfirmButton>
        </div>
      );
  },
});
