/*
 * Lays one message's file over the conversation, with a closing cross, a short header, the file
 * itself and the block for deleting it. It reads the message from the phone by its id and turns it
 * into the record that the file viewer takes. It does not hide itself: closing, deleting and
 * failing to open are raised as events for the parent to act on.
 */
import { defineComponent } from 'vue';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { WB_Modal_Layout } from '#app/libraries/DOvuri_Pat/WB_Modal_Layout';
import { longInteger, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { WB_DeleteFile } from '../files/WB_DeleteFile';
import { fileShownBy, mayDeleteNow, useMessage, whenTakenBack } from './shownFile';
import { WB_ConversationMessageShortHeader } from './WB_ConversationMessageShortHeader';
import { WB_ShowAttachmentFromURLGallery } from './WB_ShowAttachmentFromURLGallery';

/** The file of one message over the whole conversation. */
export const WB_ShowAttachmentOnChat = defineComponent({
  name: 'WB_ShowAttachmentOnChat',
  props: {
    ...inputs({
      LocalConversationMessageId: text,
      DesktopApplicationId: text,
      LocalConversationId: longInteger,
    }),
    FileClose: event<[IsOpen: boolean]>(),
    FileDeleted: event<[LocalConversationMessageId: string]>(),
    FileErrorOpening: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, { OnParametersChanged: (): unknown => GetMessage.refresh() });
    const GetMessage = useMessage(() => own.LocalConversationMessageId);
    // Used by the cross and by whenTakenBack alike; `false` is the new value of IsOpen.
    const close = () => raise(props.FileClose, false);
    whenTakenBack(() => own.LocalConversationMessageId, close);

    const left = () => <MenuIcon IsSymbolACross BackButtonHasDifferentBehavior BackButton={close} />;
    const title = () => (
      <WB_ConversationMessageShortHeader LocalConversationMessageId={own.LocalConversationMessageId} />
    );
    // Waits for a stored message, since a record of defaults would choose a viewer by a type that
    // no message has given. The file's name that comes with an opening error is dropped here,
    // because this block's own event carries none.
    const content = () =>
      GetMessage.data.Id && (
        <WB_ShowAttachmentFromURLGallery
          FileShowStruct={fileShownBy(GetMessage.data)}
          ExtendedClass={mayDeleteNow(GetMessage.data) ? 'self' : ''}
          IsOnline={isOnline()}
          FileErrorOpening={() => raise(props.FileErrorOpening)}
        />
      );
    const bottom = () => <WB_DeleteFile {...own} FileDeleted={(id) => raise(props.FileDeleted, id)} />;
    return () => <WB_Modal_Layout>{{ left, title, content, bottom }}</WB_Modal_Layout>;
  },
});
