import { computed, defineComponent, ref, toRef } from 'vue';
import { genericTextFor } from '#app/libraries/DOvuri_Lib/settings';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { ChosenFileRec } from '#app/libraries/DOvuri_Pat/records';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { WB_Modal_Layout } from '#app/libraries/DOvuri_Pat/WB_Modal_Layout';
import { WB_ResizeTextArea } from '#app/libraries/DOvuri_Pat/WB_ResizeTextArea';
import { Button } from '#app/look/Button';
import { boolean, fileContent, list, longInteger, text, UserException } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { Icon } from '#app/platform/blocks/Icon';
import { cropImage } from '#app/platform/phone/cropImage';
import { areFilesAvailable, holdFile } from '#app/platform/phone/files';
import { isOnline } from '#app/platform/phone/network';
import { isTransferAvailable } from '#app/platform/phone/transfer';
import { closeMessage, showError } from '#app/platform/screens/messages';
import { LocalConversationDraftMessageLocalConversationRecord } from '../records';
import { AttachmentPreview } from './AttachmentPreview';
import './attachments.css';
import { isPicture, refusalOf } from './checks';
import { conversationWithDraft, loadFiles } from './loading';
import { PictureStrip } from './PictureStrip';
import { choosePictures } from './picking';
import { type Attachment, sendAttachments } from './sending';
import { swipeEvents } from './swipe';

/** Shows the picked files before they go: a caption for each, cropping, leaving one out, sending. */
export const WB_UploadBackgroundStep2_WithMessage = defineComponent({
  name: 'WB_UploadBackgroundStep2_WithMessage',
  props: {
    ...inputs({
      LocalConversationId: longInteger,
      IsFirstMessage: boolean,
      DesktopApplicationId: text,
      /** Several pictures; without them the one file that the other inputs tell of. */
      FilesStructure: list(ChosenFileRec),
      FileName: text,
      MimeType: text,
      FileURI: text,
      FileContent: fileContent,
      HasValidationSizeFailed: boolean,
      HasValidationMimeTypeFailed: boolean,
    }),
    MessageSent: event(),
    /** Messages may have come of a sending that failed halfway, or that went on after the step was closed. */
    SendFinished: event(),
    CancelEvent: event(),
  },
  setup(props) {
    const { own, raise, alive } = useBlock(props, { OnInitialize: Screen_OnInitialize, OnParametersChanged });
    const FileStructureList = ref<Attachment[]>([]);
    const ListImagePosition = ref(0);
    const shown = computed<Attachment | undefined>(() => FileStructureList.value[ListImagePosition.value]);
    /** Why there is nothing to send. */
    const refusal = ref('');
    const IsSubmitting = ref(false);
    const IsCropReady = ref(true);
    const GetLocalConversationById = useSource(
      LocalConversationDraftMessageLocalConversationRecord(),
      () => conversationWithDraft(own.LocalConversationId),
      { onDemand: true },
    );

    async function Screen_OnInitialize() {
      if (!areFilesAvailable()) showError('File Plugin niet beschikbaar');
      else if (!isTransferAvailable()) showError('File Transfer Plugin niet beschikbaar');
      await GetLocalConversationById.refresh();
      refusal.value = await refusalOf(own.MimeType, own);
      if (refusal.value) return;
      const one = { Uri: own.FileURI, Name: own.FileName, MimeType: own.MimeType, content: own.FileContent };
      await add(own.FilesStructure.length ? own.FilesStructure : [one]);
      if (shown.value)
        shown.value.Message = GetLocalConversationById.data.LocalConversationDraftMessage.Message;
    }
    async function OnParametersChanged() {
      if (own.LocalConversationId !== GetLocalConversationById.data.LocalConversation.Id)
        await GetLocalConversationById.refresh();
    }
    async function add(picked: Parameters<typeof loadFiles>[0]) {
      const { files, flaws } = await loadFiles(picked);
      if (files.length) ListImagePosition.value = FileStructureList.value.length;
      FileStructureList.value.push(...files);
      if (!shown.value) refusal.value = flaws;
      else if (flaws) showError(flaws);
    }
    const OnClick_AddPictures = async () => add(await choosePictures(FileStructureList.value.length));

    function show(position: number) {
      ListImagePosition.value = Math.max(0, Math.min(position, FileStructureList.value.length - 1));
    }
    const swiping = swipeEvents((step) => show(ListImagePosition.value + step));
    async function RemoveMultiFile() {
      FileStructureList.value.splice(ListImagePosition.value, 1);
      show(ListImagePosition.value - 1);
      if (FileStructureList.value.length === 0) await Cancel();
    }
    const Cancel = () => raise(props.CancelEvent);
    async function CropOnClick(file: Attachment) {
      IsCropReady.value = false;
      const { code, message, value: cropped } = await cropImage(file.FileContent);
      IsCropReady.value = true;
      if (!cropped) return code === 'cancelled' || showError(message);
      file.CropImageURIToSend = holdFile(cropped, file.FileName).uri;
      file.FileContent = cropped;
      file.MimeType = cropped.type;
    }
    async function OnClick_SendMessage() {
      if (IsSubmitting.value) return;
      IsSubmitting.value = true;
      closeMessage();
      try {
        await sendAttachments(FileStructureList.value, { ...own });
      } catch (error) {
        const isTold = error instanceof UserException;
        showError(isTold ? error.message : await genericTextFor('OnClick_SendMessage', error));
        return props.SendFinished?.();
      } finally {
        IsSubmitting.value = false;
      }
      await (alive() ? props.MessageSent : props.SendFinished)?.();
    }

    const isLocked = (file: Attachment) => IsSubmitting.value || file.IsSent;
    const tool = (label: string, icon: string, disabled: boolean | undefined, onClick: () => unknown) => (
      <button type="button" class="header-button" aria-label={label} disabled={disabled} onClick={onClick}>
        <Icon name={icon} />
      </button>
    );
    const tools = (file: Attachment) => [
      isPicture(file.MimeType) && tool('Bijsnijden', 'crop', isLocked(file), () => CropOnClick(file)),
      tool('Weghalen', 'delete_outline', IsSubmitting.value, RemoveMultiFile),
    ];
    const refused = () => (
      <div class="empty" role="alert">
        <Icon name="error_outline" size={40} />
        <h2>Dit kun je niet versturen</h2>
        <p class="wrap-text">{refusal.value}</p>
        <Button kind="secondary" onClick={Cancel}>
          {() => 'Kies een ander bestand'}
        </Button>
      </div>
    );
    const content = () => (
      <div id="SwipeContainer" class="chat-file-view attachment-preview" {...swiping}>
        {shown.value && <AttachmentPreview file={shown.value} />}
        {!shown.value && (refusal.value ? refused() : <WB_Loading_DualRIng />)}
        {!IsCropReady.value && <div class="veil list-updating" />}
      </div>
    );
    const writing = (file: Attachment) => (
      <div class="composer">
        {isPicture(file.MimeType) && (
          <PictureStrip
            files={FileStructureList.value}
            position={ListImagePosition.value}
            disabled={IsSubmitting.value}
            Show={show}
            Add={OnClick_AddPictures}
          />
        )}
        <div class="composer-line">
          <textarea
            id="TextArea_Message"
            class="composer-text"
            aria-label="Onderschrift"
            placeholder="Typ een onderschrift"
            readonly={isLocked(file)}
            {...bound(toRef(file, 'Message'))}
          />
          <WB_ResizeTextArea TextAreaId="TextArea_Message" />
          <button
            type="button"
            class="icon-button composer-send"
            aria-label="Versturen"
            disabled={!isOnline() || IsSubmitting.value}
            onClick={OnClick_SendMessage}
          >
            {IsSubmitting.value ? <WB_Loading_DualRIng class="ring-small" /> : <Icon name="send" size={20} />}
          </button>
        </div>
      </div>
    );
    return () => (
      <WB_Modal_Layout class="attachment-step">
        {{
          left: () => <MenuIcon IsSymbolACross BackButtonHasDifferentBehavior BackButton={Cancel} />,
          title: () => <div class="trunc-text">{GetLocalConversationById.data.LocalConversation.Name}</div>,
          right: () => shown.value && tools(shown.value),
          content,
          bottom: () => shown.value && writing(shown.value),
        }}
      </WB_Modal_Layout>
    );
  },
});
