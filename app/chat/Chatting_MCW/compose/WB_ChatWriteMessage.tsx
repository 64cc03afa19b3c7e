/*
 * Binds the text field to the draft of one conversation, shows the quoted message above it and
 * sends both. The text, and the texts that came back after a failed sending, live in the shared
 * `writing` object; the quote is chosen by ReplyLocalMessageConversationId and its content loaded
 * into ReplyMsg. Sending takes the quote along, clears it at once and then waits for the answer.
 * After that the parent is told, and the returned texts that turn out to have arrived are taken
 * out.
 */
import { defineComponent, useId, watch } from 'vue';
import { JS_SetFocus } from '#app/libraries/DOvuri_Lib/pageElements';
import { boolean, longInteger, startingAt, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { Icon } from '#app/platform/blocks/Icon';
import { showAccessoryBar } from '#app/platform/phone/keyboard';
import { closeMessage, closeOldMessage, showError } from '#app/platform/screens/messages';
import { LocalConversationDraft_CreateOrUpdate, notSent, writingIn } from '../../Chatting_MCS/drafts';
import { arrivedAmong, GetLocalConversationMessageById } from '../../Chatting_MCS/queries';
import { ApplicationId } from '../application';
import { type Picked, WB_UploadBackgroundStep1_New } from '../attachments/WB_UploadBackgroundStep1_New';
import { Quoted } from '../messages/Quoted';
import { ReplyToMessageStrRec, type VideoFileStructRec } from '../records';
import { MessageField } from './MessageField';

/**
 * The arguments of VideoSelected in order; Handler_VideoSelected has to pass them in the same
 * order.
 */
export type PickedVideo = [
  FileName: string,
  MimeType: string,
  FileURI: string,
  FileSize: number,
  FileContent: Blob,
];

/**
 * No id, or a message that is not found, gives an empty record, and then no quote is shown. For a
 * file the LQFileURL goes before the full one.
 */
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
      /** False while the attachment step has the draft. */
      RefreshMsg: startingAt(boolean, true),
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
    const { own, raise, alive } = useBlock(props, {
      OnInitialize: (): unknown => lookForCutOff(),
      OnReady() {
        void showAccessoryBar(false);
        if (own.IsFirstMessage) Screen_SetFocusToInputField();
      },
    });
    const TextArea_Message = useId();
    // Looked up once, at setup, so the block has to be made anew for another conversation.
    const writing = writingIn(own.LocalConversationId);
    const { Message } = writing;
    // While the attachment step has the draft the field looks empty and the send button is
    // disabled, but Message itself keeps its text.
    const shown = () => (own.RefreshMsg ? Message.value : '');
    const ReplyMsg = useSource(ReplyToMessageStrRec(), () => quoteOf(own.ReplyLocalMessageConversationId));
    const Screen_SetFocusToInputField = () => JS_SetFocus(TextArea_Message);
    const OnChange_Message = (words: string) =>
      LocalConversationDraft_CreateOrUpdate({ Id: own.LocalConversationId, Message: words });

    // Watches the prop and not `own`: a reply that the user picks moves the focus to the field,
    // while a quote that merely comes back with a text does not.
    watch(
      () => props.ReplyLocalMessageConversationId,
      (id) => id && Screen_SetFocusToInputField(),
    );
    watch(() => own.ReplyLocalMessageConversationId, ReplyMsg.refresh);
    watch(
      writing.lastQuoted,
      (id) => {
        // Fills an empty place only, so a returned text does not push aside the reply that is
        // being written. Running at once also covers a text that came back before this block was
        // opened.
        own.ReplyLocalMessageConversationId ||= id;
      },
      { immediate: true },
    );
    // a text that came back had brought its quote along; what the user has chosen stays
    watch(writing.timesTakenOut, () => {
      own.ReplyLocalMessageConversationId = props.ReplyLocalMessageConversationId;
    });

    function clearQuote() {
      own.ReplyLocalMessageConversationId = '';
      // Emptied here as well, so the quote disappears right away and does not wait for the refresh
      // that the new id sets off.
      ReplyMsg.data = ReplyToMessageStrRec();
      return raise(props.EventRemoveReply, '');
    }
    async function RemoveReply_OnClick() {
      // The order matters: the GUID is read for dropQuote before clearQuote empties the record
      // that holds it.
      await Promise.all([writing.dropQuote(ReplyMsg.data.ReplyMsgGUID), clearQuote()]);
    }
    function Handler_VideoSelected({
      FileName,
      MimeType,
      LocalFileURI,
      Size,
      FileContent,
    }: VideoFileStructRec) {
      return raise(props.VideoSelected, FileName, MimeType, LocalFileURI, Math.trunc(Size), FileContent);
    }

    async function OnClick_Send() {
      closeOldMessage(writing.returned.value.length > 0);
      const { IsFirstMessage, DesktopApplicationId } = own;
      const { ReplyMsgGUID, ...quote } = ReplyMsg.data;
      // Started without waiting, and with the quote already copied, so that clearing it below does
      // not take it out of the message.
      const sent = writing.send(
        {
          ReplyMsgGUID,
          ReplyMsgDescription: quote.Message,
          ReplyMsgFileURL: quote.FileUrl,
          ReplyMsgUser: quote.User,
          ReplyMsgMessageType: quote.MessageTypeId ? String(quote.MessageTypeId) : '',
          ReplyMsgFilename: quote.Filename,
        },
        { IsFirstMessage, ApplicationId, DesktopApplicationId },
      );
      await clearQuote();
      const ErrorMessage = await sent;
      // Three outcomes: undefined needs nothing further, an empty text means success, and another
      // text is the reason of a failure.
      if (ErrorMessage === undefined) return;
      // When the user has left the conversation the general notSent takes the place of the precise
      // reason.
      if (ErrorMessage) showError(alive() ? ErrorMessage : notSent, !alive());
      else own.IsFirstMessage = false;
      // Runs after a success too, because the parent has to be told then as well. The message is
      // closed only if there was an error and no returned text is left.
      if ((await haveArrived()) && ErrorMessage) closeMessage(); // only the answer got lost
    }
    async function lookForCutOff() {
      // The flag is read after the draft has been opened, and reset before the next wait, so that
      // one cut-off sending is reported once.
      await writing.opened;
      if (!writing.wasCutOff) return;
      writing.wasCutOff = false;
      if (!(await haveArrived()) && alive()) showError(notSent);
    }
    /** Whether the texts that came back have arrived all the same only the server knows. */
    async function haveArrived(): Promise<boolean> {
      // The parent goes first and is waited for; then the returned texts are looked up by GUID.
      // With A and B returned and only A arrived, A is taken out, B stays and the result is false.
      // With nothing returned it is true, so a caller has to know by itself whether something
      // failed.
      await props.SendFinished?.();
      const arrived = await arrivedAmong(writing.returned.value.map(({ GUID }) => GUID));
      await writing.takeOut((GUID) => arrived.has(GUID));
      return writing.returned.value.length === 0;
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
    // In the field `value` stands after the spread of `bound`, so that shown() wins over the bound
    // text while the attachment step has the draft.
    return () => (
      <div class="composer chat-composer">
        {ReplyMsg.data.ReplyMsgGUID && quote()}
        <div class="composer-line">
          <WB_UploadBackgroundStep1_New
            IsOnline={own.IsOnline}
            IsVideoSharingEnabled={own.IsVideoSharingEnabled}
            FileSelected={props.FileSelected}
            VideoSelected={Handler_VideoSelected}
            FileSelectorClosed={props.FileSelectorClosed}
          />
          <MessageField id={TextArea_Message} {...bound(Message, OnChange_Message)} value={shown()} />
          <button
            type="button"
            class="icon-button composer-send"
            aria-label="Versturen"
            disabled={!own.IsOnline || !shown().trim()}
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
