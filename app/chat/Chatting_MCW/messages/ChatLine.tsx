/*
 * Draws one row of the message list: an automatic notice, or a bubble with an optional quote,
 * attachment, words and a sign beside it. The row decides nothing about marks or options; these
 * come in as props, and taps go back through the callbacks of the list. A deleted message loses
 * its quote and file and shows a fixed text. A row for a group of pictures is known by a collage
 * that is not empty, and then draws the collage and caption instead of the message's own file and
 * words.
 */
import { defineComponent, type PropType } from 'vue';
import { Format_MessageDate } from '#app/libraries/DOvuri_Pat/dates';
import { Message_Options } from '#app/libraries/DOvuri_Pat/Message_Options';
import { Message_v2 } from '#app/libraries/DOvuri_Pat/Message_v2';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { UploadedVideo } from '#app/media/AzureMediaServices_IS/UploadedVideo';
import { Icon } from '#app/platform/blocks/Icon';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { CONST_GetRemoveMesage } from '../../Chatting_MCS/texts';
import type { ChatRec } from '../records';
import { WB_ShowAttachmentFromURL } from '../viewers/WB_ShowAttachmentFromURL';
import { attachmentOf } from './attachment';
import { isOwn } from './chatList';
import { isDeleted } from './lines';
import { WB_ChatAutomaticMessage } from './WB_ChatAutomaticMessage';
import { WB_GroupMultiImage } from './WB_GroupMultiImage';
import { WB_ReplyMsg } from './WB_ReplyMsg';

/**
 * What a row needs from its list. The one object is passed to all rows, so a row hands over its
 * message or group with the call.
 */
export interface LineTaps {
  /** The way to the message's options, if it has any, or a ring while it is being deleted. */
  beside(message: ChatRec, IsGroupImage: boolean): 'options' | 'busy' | undefined;
  options(message: ChatRec, IsGroupImage: boolean): unknown;
  file(message: ChatRec): unknown;
  collage(GroupImageGuid: string): unknown;
}

/** The id of a message's row in the page. */
export const elementIdOf = (message: ChatRec): string => `message-${message.ConversationMessageId}`;

/** One row of the message list. Hundreds stand there, so it keeps no copies and is drawn only when an input changes. */
export const ChatLine = defineComponent({
  name: 'ChatLine',
  props: {
    message: { type: Object as PropType<ChatRec>, required: true },
    isDrawn: Boolean,
    ShowDay: Boolean,
    showsSender: Boolean,
    /** The mark below it; 0 for none. */
    MessageStatusId: { type: Number, required: true },
    beside: { type: String as PropType<'options' | 'busy' | 'warning'>, default: undefined },
    /** For a row that stands for a group of pictures: their version, and their words. */
    collage: { type: String, default: '' },
    caption: { type: String, default: '' },
    taps: { type: Object as PropType<LineTaps>, required: true },
  },
  // Props are read inside the functions and not taken apart here, because a value taken out during
  // setup would no longer follow its input.
  setup(props) {
    const hasFile = () =>
      props.message.ConversationMessageTypeId !== MessageType.text && !isDeleted(props.message);
    // Renames the reply fields of the message to the shape WB_ReplyMsg takes. Without a
    // ReplyMsgGuid, or once the message itself is deleted, there is no quote.
    function quote() {
      const { ReplyMsgGuid, ReplyMsgDescription, ReplyMsgFileURL, ReplyMsgUser, ...message } = props.message;
      if (!ReplyMsgGuid || isDeleted(props.message)) return null;
      const ReplyMsg = {
        ReplyMsgGUID: ReplyMsgGuid,
        Message: ReplyMsgDescription,
        FileUrl: ReplyMsgFileURL,
        User: ReplyMsgUser,
        MessageTypeId: message.ReplyMsgMessageTypeId,
        Filename: message.ReplyMsgFilename,
      };
      return <WB_ReplyMsg ReplyMsg={ReplyMsg} />;
    }
    // The collage goes first: its message is itself one of the pictures and would otherwise be
    // drawn alone. A video has its own player, and what remains goes to the general viewer.
    function attachment() {
      const { message, collage, taps } = props;
      if (collage)
        return (
          <WB_GroupMultiImage
            GroupImageGuid={message.GroupImageGUID}
            Version={collage}
            Event_OpenCollage={taps.collage}
          />
        );
      if (message.ConversationMessageTypeId === MessageType.video)
        return <UploadedVideo AssetName={message.FileURL} />;
      // The key is the file's address, so a changed address gives a fresh viewer and not the old
      // one with its state.
      return (
        <WB_ShowAttachmentFromURL
          key={message.FileURL}
          {...attachmentOf(message)}
          Click={() => taps.file(message)}
        />
      );
    }
    // The words are set as text, so markup that someone types is shown literally, and dir="auto"
    // lets the browser choose the writing direction from the words. Empty words give no paragraph,
    // as with a photo without a caption.
    function content() {
      if (isDeleted(props.message)) return CONST_GetRemoveMesage();
      const words = props.collage ? props.caption : props.message.Message;
      return (
        <>
          {hasFile() && <div class="chat-attachment">{attachment()}</div>}
          {words && <p dir="auto">{words}</p>}
        </>
      );
    }
    // A warning or a ring takes the place of the options button, so nothing can be pressed there
    // in those states. Without a value for beside the spot stays empty.
    function options() {
      const { message, beside, collage, taps } = props;
      if (beside === 'warning')
        return (
          <span class="icon-button warning" role="img" aria-label="Niet verstuurd">
            <Icon name="warning" size={20} />
          </span>
        );
      if (beside === 'busy')
        return (
          <span class="icon-button">
            <WB_Loading_DualRIng class="ring-small" />
          </span>
        );
      // The second argument tells the list whether the whole group is meant or this one message.
      const clicked = () => taps.options(message, collage !== '');
      return (
        beside && (
          <Message_Options MessageIdentifier={message.ConversationMessageId} OptionClicked={clicked} />
        )
      );
    }
    // There is no Message_v2 around a notice, so the day label that a bubble gets through ShowDay
    // is drawn here.
    const automatic = () => (
      <>
        {props.ShowDay && (
          <div class="day-label">{Format_MessageDate(props.message.ConversationMessageCreatedOnDate)}</div>
        )}
        <WB_ChatAutomaticMessage Message={props.message.Message} />
      </>
    );
    // An empty UserName is passed where the list doesn't want the sender shown.
    const bubble = () => (
      <Message_v2
        UserName={props.showsSender ? props.message.CreatedByUserDisplayName : ''}
        CreatedOn={props.message.ConversationMessageCreatedOn}
        IsOwnMessage={isOwn(props.message)}
        ShowDay={props.ShowDay}
        MessageStatusId={props.MessageStatusId}
      >
        {{ quote, content, options }}
      </Message_v2>
    );
    // A row that is not drawn keeps its element with id and name but has no content. It can still
    // be found and scrolled to, while the costly part is left out.
    return () => {
      const { message, isDrawn } = props;
      const isAutomatic = message.ConversationMessageTypeId === MessageType.automatic;
      // a quote finds its message by this name
      const named = { id: elementIdOf(message), name: message.ConversationMessageId };
      return (
        <div class={['chat-line', hasFile() && 'with-file']} {...named}>
          {isDrawn && (isAutomatic ? automatic() : bubble())}
        </div>
      );
    };
  },
});
