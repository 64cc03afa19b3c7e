/*
 * Shows the messages of one picture group in a modal, read from the phone's own storage. A change
 * of parameters reads the group again through the source, and title and content both draw from
 * that one result. Opening a picture and closing the modal are only reported: the screen around it
 * decides what happens.
 */
import { defineComponent } from 'vue';
import { attachmentOf } from '#app/chat/Chatting_MCW/messages/attachment';
import {
  chatRecOf,
  GetLocalConversationMessagesByGroupImageGUID,
} from '#app/chat/Chatting_MCW/messages/queries';
import type { ChatRec } from '#app/chat/Chatting_MCW/records';
import { WB_ShowAttachmentFromURL } from '#app/chat/Chatting_MCW/viewers/WB_ShowAttachmentFromURL';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { Format_MessageDateTime } from '#app/libraries/DOvuri_Pat/dates';
import { GetMaxImages } from '#app/libraries/DOvuri_Pat/images';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { WB_Modal_Layout } from '#app/libraries/DOvuri_Pat/WB_Modal_Layout';
import { SourceView } from '#app/look/SourceView';
import { integer, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';

/** The pictures that were sent together, one below the other. */
export const CollageView = defineComponent({
  name: 'CollageView',
  props: {
    ...inputs({ GroupImageGuidCollage: text, Refresh: integer }),
    FileOpen: event<[LocalConversationMessageId: string]>(),
    Close: event(),
  },
  setup(props) {
    // GetPictures is declared further down, which works because this callback only runs after that
    // line.
    const { own, raise } = useBlock(props, { OnParametersChanged: (): unknown => GetPictures.refresh() });
    // Kept between reads: once GetMaxImages has given a number, a refresh does not ask again.
    // While there is none, each read tries once more.
    let limit: number | undefined;
    const GetPictures = useSource<ChatRec[]>([], async () => {
      limit ??= await GetMaxImages().catch(unlessUnreachable);
      return (await GetLocalConversationMessagesByGroupImageGUID(own.GroupImageGuidCollage, limit)).map(
        chatRecOf,
      );
    });
    // The first message stands for the whole group with its sender and time. Until there is one, a
    // plain word fills the title.
    function title() {
      const [first] = GetPictures.data;
      if (!first) return "Foto's";
      return (
        <span class="conversation-names">
          <span class="trunc-text">{first.CreatedByUserDisplayName}</span>
          <small>{Format_MessageDateTime(first.ConversationMessageCreatedOn)}</small>
        </span>
      );
    }
    // The caption takes its direction from its own text, and a message without text gets none.
    const picture = (message: ChatRec) => (
      <figure key={message.ConversationMessageId} class="collage-picture">
        <WB_ShowAttachmentFromURL
          {...attachmentOf(message)}
          Click={() => raise(props.FileOpen, message.ConversationMessageId)}
        />
        {message.Message && <figcaption dir="auto">{message.Message}</figcaption>}
      </figure>
    );
    const content = () => (
      <SourceView
        source={GetPictures}
        isEmpty={GetPictures.data.length === 0}
        emptyTitle="Deze foto's zijn verwijderd"
      >
        {() => GetPictures.data.map(picture)}
      </SourceView>
    );
    const left = () => <MenuIcon IsSymbolACross BackButtonHasDifferentBehavior BackButton={props.Close} />;
    return () => <WB_Modal_Layout>{{ left, title, content }}</WB_Modal_Layout>;
  },
});
