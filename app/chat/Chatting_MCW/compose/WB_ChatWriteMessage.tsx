import { defineComponent, useId, watch } from 'vue';
import { JS_SetFocus } from '#app/libraries/DOvuri_Lib/pageElements';
import { boolean, longInteger, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { Icon } from '#app/platform/blocks/Icon';
import { showAccessoryBar } from '#app/platform/phone/keyboard';
import { showError } from '#app/platform/screens/messages';
import { GetLocalConversationMessageById } from '../../Chatting_MCS/queries';
import { LocalConversationMessageWrapper_SendText } from '../../Chatting_MCS/sending';
import { ApplicationId } from '../application';
import { type Picked, WB_UploadBackgroundStep1_New } from '../attachments/WB_UploadBackgroundStep1_New';
import { ScrollDown } from '../messages/pageHelpers';
import { Quoted } from '../messages/Quoted';
import { ReplyToMessageStrRec, type VideoFileStructRec } from '../records';
import { useSlowWork } from '../slow';
import { useDraft } from './draft';
import { MessageField } from './MessageField';

export type PickedVideo = [
  FileName: string,
  MimeType: string,
  FileURI: string,
  FileSize: number,
  FileContent: Blob,
];

async function quoteOf(id: string): Promise<ReplyToMessageStrRec> {
  const message = id ? await GetLocalConversationMessageById(id) : undefined;
  if (!message) return ReplyToMessageStrRec();
  return {
    ReplyMsgGUID: message.Id,
    Message: message.Message,
    FileUrl: message.LQFileURL || message.FileURL,
    User: message.CreatedByUserDisplayName,
    MessageTypeId: message.MessageTypeId,
    Filename: message.FileName,
  };
}

/** The bar in which the user writes, sees what the answer quotes, and picks a file. */
export const WB_ChatWriteMessage = defineComponent({
  name: 'WB_ChatWriteMessage',
  props: {
    ...inputs({
      IsOnline: boolean,
      LocalConversationId: longInteger,
      IsFirstMessage: boolean,
      DesktopApplicationId: text,
      RefreshMsg: boolean,
      ReplyLocalMessageConversationId: text,
      IsVideoSharingEnabled: boolean,
    }),
    FileSelected: event<Picked>(),
    VideoSelected: event<PickedVideo>(),
    FileSelectorClosed: event(),
    EventRemoveReply: event<[LocalMessageConversationId: string]>(),
    /** Also after a failure: the server may hold the message all the same. */
    SendFinished: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, {
      OnInitialize: (): unknown => showDraft(),
      OnReady() {
        void showAccessoryBar(false);
        if (own.IsFirstMessage) Screen_SetFocusToInputField();
      },
    });
    const TextArea_Message = useId();
    const { Message, OnChange_Message, showDraft, forget } = useDraft(own.LocalConversationId);
    const sending = useSlowWork();
    const ReplyMsg = useSource(ReplyToMessageStrRec(), () => quoteOf(own.ReplyLocalMessageConversationId));
    const Screen_SetFocusToInputField = () => JS_SetFocus(TextArea_Message);

    watch(
      () => own.RefreshMsg,
      (isClosed) => isClosed && showDraft(),
    );
    watch(
      () => own.ReplyLocalMessageConversationId,
      (id) => {
        if (id) Screen_SetFocusToInputField();
        return ReplyMsg.refresh();
      },
    );

    function RemoveReply_OnClick() {
      own.ReplyLocalMessageConversationId = '';
      ReplyMsg.data = ReplyToMessageStrRec();
      return raise(props.EventRemoveReply, '');
    }
    function Handler_FileSelected(...file: Picked) {
      Message.value = '';
      return raise(props.FileSelected, ...file);
    }
    function Handler_VideoSelected({
      FileName,
      MimeType,
      LocalFileURI,
      Size,
      FileContent,
    }: VideoFileStructRec) {
      Message.value = '';
      return raise(props.VideoSelected, FileName, MimeType, LocalFileURI, Math.trunc(Size), FileContent);
    }

    const send = (words: string, quote: ReplyToMessageStrRec) =>
      LocalConversationMessageWrapper_SendText({
        LocalConversationId: own.LocalConversationId,
        Message: words,
        IsFirstMessage: own.IsFirstMessage,
        ApplicationId,
        DesktopApplicationId: own.DesktopApplicationId,
        ReplyMsgGUID: quote.ReplyMsgGUID,
        ReplyMsgDescription: quote.Message,
        ReplyMsgFileURL: quote.FileUrl,
        ReplyMsgUser: quote.User,
        ReplyMsgMessageType: quote.MessageTypeId ? String(quote.MessageTypeId) : '',
        ReplyMsgFilename: quote.Filename,
        GroupImageGUID: '',
      });

    async function OnClick_Send() {
      if (sending.isRunning()) return;
      const [typed, quote] = [Message.value, ReplyMsg.data];
      const sent = sending.run(() => send(typed.trim(), quote));
      ScrollDown();
      const { Result, ErrorMessage } = await sent;
      if (!Result) showError(ErrorMessage);
      const isQuoteUsed =
        Result && quote.ReplyMsgGUID && quote.ReplyMsgGUID === own.ReplyLocalMessageConversationId;
      own.IsFirstMessage &&= !Result;
      await Promise.all([
        raise(props.SendFinished),
        Result && forget(typed),
        isQuoteUsed && RemoveReply_OnClick(),
      ]);
    }
    /** A tap beside the field leaves the keyboard open. */
    const keepFocus = (press: Event) => press.preventDefault();

    const quote = () => (
      <div class="quote">
        <Quoted quote={ReplyMsg.data} />
        <button
          type="button"
          class="icon-button"
          aria-label="Antwoord annuleren"
          onMousedown={keepFocus}
          onClick={RemoveReply_OnClick}
        >
          <Icon name="close" size={20} />
        </button>
      </div>
    );
    return () => (
      <div class="composer chat-composer">
        {ReplyMsg.data.ReplyMsgGUID && quote()}
        <div class="composer-line">
          <WB_UploadBackgroundStep1_New
            IsOnline={own.IsOnline}
            IsVideoSharingEnabled={own.IsVideoSharingEnabled}
            FileSelected={Handler_FileSelected}
            VideoSelected={Handler_VideoSelected}
            FileSelectorClosed={props.FileSelectorClosed}
          />
          <MessageField id={TextArea_Message} {...bound(Message, OnChange_Message)} />
          <button
            type="button"
            class="icon-button composer-send"
            aria-label="Versturen"
            aria-busy={sending.isSlow.value}
            disabled={!own.IsOnline || !Message.value.trim()}
            onMousedown={keepFocus}
            onClick={OnClick_Send}
          >
            <Icon name="send" size={20} />
          </button>
        </div>
      </div>
    );
  },
});
