/*
 * Holds one batch of picked files from loading to sending and draws whichever file the current
 * position points at. On start it either takes over a batch that was sent off earlier or checks,
 * loads and captions newly picked files. A refusal text replaces the preview, the tools and the
 * send bar at once. Captions, crops, removals and sending all work on the same reactive batch, so
 * the progress that sending writes shows up here. The step ends through a watch on the files' sent
 * state or through cancelling, while a send that outlives it reports separately.
 */
import { computed, defineComponent, type PropType, ref, toRef, watch } from 'vue';
import { failureText } from '#app/libraries/DOvuri_Lib/failures';
import { useFileLoading } from '#app/libraries/DOvuri_Pat/fileLoading';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { ChosenFileRec } from '#app/libraries/DOvuri_Pat/records';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { WB_Modal_Layout } from '#app/libraries/DOvuri_Pat/WB_Modal_Layout';
import { WB_ResizeTextArea } from '#app/libraries/DOvuri_Pat/WB_ResizeTextArea';
import { Button } from '#app/look/Button';
import { boolean, fileContent, list, longInteger, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { Icon } from '#app/platform/blocks/Icon';
import { cropImage } from '#app/platform/phone/cropImage';
import { areFilesAvailable, holdFile } from '#app/platform/phone/files';
import { isOnline } from '#app/platform/phone/network';
import { isTransferAvailable } from '#app/platform/phone/transfer';
import { closeMessage, closeOldMessage, showError } from '#app/platform/screens/messages';
import { holdWork } from '#app/platform/screens/navigation';
import { writingIn } from '../../Chatting_MCS/drafts';
import { longestMessage } from '../../Chatting_MCS/texts';
import { useConversationRow } from '../conversationRow';
import { AttachmentPreview } from './AttachmentPreview';
import './attachments.css';
import { BatchProgress, stateOf } from './BatchProgress';
import {
  type Attachment,
  type Batch,
  forgetFile,
  isLost,
  lookForUnsent,
  lostBefore,
  newBatch,
} from './batches';
import { isPicture, isVideo, refusalOf } from './checks';
import { loadFiles } from './loading';
import { PictureStrip } from './PictureStrip';
import { choosePictures } from './picking';
import { sendBatch } from './sending';
import { swipeEvents } from './swipe';

/**
 * Shows the picked files before they go: a caption for each, cropping, leaving one out, sending. It stays until the
 * server has them all; the user may close it before.
 */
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
    /** Files that were sent off before, in the place of all these. */
    Unsent: Object as PropType<Batch>,
    MessageSent: event(),
    /** The sending has ended after the step was closed, or has failed: the server may have the files all the same. */
    SendFinished: event(),
    CancelEvent: event(),
  },
  setup(props) {
    const { own, raise, alive } = useBlock(props, { OnInitialize: Screen_OnInitialize, OnParametersChanged });
    // An earlier batch is used as it is, not copied, so removals and captions made here also
    // change what a retry sends. The choice is made once, at setup.
    const batch = props.Unsent ?? newBatch(own.LocalConversationId);
    // keepBatch gives each file its Id when sending starts, so a file without one exists in this
    // step alone. An empty list holds nothing up.
    const FileStructureList = batch.files;
    // once they were sent off they need no screen, also when they did not arrive
    holdWork({ isUnsaved: () => FileStructureList.some((file) => !file.Id) });
    const ListImagePosition = ref(0);
    /** Why there is nothing to send. */
    const refusal = ref('');
    // Undefined in three cases: something was refused, loading has not finished, or the list is
    // empty. The code below uses it as the test for having something to send.
    const shown = computed<Attachment | undefined>(() =>
      refusal.value ? undefined : FileStructureList[ListImagePosition.value],
    );
    const IsCropReady = ref(true);
    const GetLocalConversationById = useConversationRow(() => own.LocalConversationId);

    async function Screen_OnInitialize() {
      // These two only tell the user; loading goes on after either.
      if (!areFilesAvailable()) showError('File Plugin niet beschikbaar');
      else if (!isTransferAvailable()) showError('File Transfer Plugin niet beschikbaar');
      if (props.Unsent) {
        const [first] = FileStructureList;
        const name = isVideo(first.MimeType) ? 'je video' : `“${first.FileName}”`; // a video's is made up
        if (isLost(first))
          refusal.value = `Het versturen van ${name} is afgebroken. Kies het bestand opnieuw.`;
        // An earlier batch already has its content and captions, so the checks, the loading and
        // the draft below are for new picks only.
        return;
      }
      // The two validation flags arrive as inputs; only the text for them is made here, and a
      // refused type goes before a refused size.
      refusal.value = await refusalOf(own.MimeType, own);
      if (refusal.value) return;
      const one = { Uri: own.FileURI, Name: own.FileName, MimeType: own.MimeType, content: own.FileContent };
      await add(own.FilesStructure.length ? own.FilesStructure : [one]);
      const Draft = writingIn(own.LocalConversationId).typed();
      // With every file left out there is no caption to fill, and the typed text stays in the
      // compose bar.
      if (!shown.value) return;
      const lost = lostBefore(own.LocalConversationId, shown.value);
      // The Set keeps equal texts from doubling and the filter drops missing or empty ones: a lost
      // “A” with a draft “B” gives “A” and “B” on two lines, while “A” with “A” gives one “A”.
      const Message = [...new Set([lost?.files[0].Message, Draft])].filter(Boolean).join('\n');
      // Draft is kept beside Message because the user may still edit the caption: sending takes
      // exactly the Draft text out of the compose bar, whatever the caption has become.
      Object.assign(shown.value, { Message, Draft });
    }
    async function OnParametersChanged() {
      // Parameters can change without the conversation changing; the row is read again only for
      // another Id.
      if (own.LocalConversationId !== GetLocalConversationById.data.Id)
        await GetLocalConversationById.refresh();
    }
    async function add(picked: Parameters<typeof loadFiles>[0]) {
      const { files, flaws } = await loadFiles(picked);
      // Must come before the push: the old length is the index of the first new file. With 3 files
      // present the position becomes 3, the fourth. When nothing could be loaded the position
      // stays.
      if (files.length) ListImagePosition.value = FileStructureList.length;
      FileStructureList.push(...files);
      // Flaws take over the whole step only if no file is left to show; otherwise they are a
      // message beside the good files.
      if (!shown.value) refusal.value = flaws;
      else if (flaws) showError(flaws);
    }
    // what is sent meanwhile would go without them
    const { IsFileLoading: isAdding, sinceChosen } = useFileLoading();
    const OnClick_AddPictures = () =>
      sinceChosen(async (chosen) => add(await choosePictures(FileStructureList.length, chosen)));

    function show(position: number) {
      // Keeps the position inside the list: with 3 files, 5 becomes 2 and -1 becomes 0. For an
      // empty list the upper bound is -1, and the outer max still gives 0.
      ListImagePosition.value = Math.max(0, Math.min(position, FileStructureList.length - 1));
    }
    const swiping = swipeEvents((step) => show(ListImagePosition.value + step));
    async function RemoveMultiFile() {
      // The file leaves the list before forgetFile runs, which drops the batch once no unsent file
      // remains in it; an empty list counts as such. Id is undefined for a file that was never
      // sent off, and then matches no other file.
      const [{ Id }] = FileStructureList.splice(ListImagePosition.value, 1);
      // Steps back to the previous file; at position 0 it stays there, which is now the file that
      // came after the removed one.
      show(ListImagePosition.value - 1);
      await forgetFile(Id, batch);
      if (FileStructureList.length === 0) await Cancel();
    }
    const Cancel = () => raise(props.CancelEvent);
    /** What was written with a file that is lost waits in the compose bar for the next. */
    async function ChooseAnother() {
      const [lost] = FileStructureList;
      // A refused new pick never entered the list, so there is no caption to save.
      if (!lost) return Cancel();
      const writing = writingIn(own.LocalConversationId);
      await writing.opened;
      // Skipped when the compose bar already holds the same text, which would otherwise stand
      // there twice.
      if (writing.typed() !== lost.Message)
        await writing.change([writing.Message.value, lost.Message].filter(Boolean).join('\n'));
      // A lost file is restored into a batch of its own, so removing it empties the list and
      // thereby also cancels the step.
      await RemoveMultiFile();
    }
    async function CropOnClick(file: Attachment) {
      IsCropReady.value = false;
      // Until this answers, the crop tool is disabled and a veil lies over the preview.
      const { code, message, value: cropped } = await cropImage(file.FileContent);
      IsCropReady.value = true;
      // Giving up is no error and leaves the file as it was.
      if (!cropped) return code === 'cancelled' || showError(message);
      // The upload prefers this address over Uri, while the size and the small copy come from
      // FileContent; both must be replaced, or the server would get another picture than the one
      // announced.
      file.CropImageURIToSend = holdFile(cropped, file.FileName).uri;
      file.FileContent = cropped;
      file.MimeType = cropped.type;
      file.GUID = undefined; // the server may have the whole picture by that name
    }
    async function OnClick_SendMessage() {
      if (batch.isRunning) return;
      closeOldMessage(props.Unsent !== undefined);
      // A rejection becomes its text, so an empty string stands for success from here on.
      const failure = await sendBatch(batch, own).then(
        () => '',
        (error) => failureText('OnClick_SendMessage', error),
      );
      // A function, because the answer can change: lookForUnsent below may mark files as sent
      // after the failure.
      const haveArrived = () => batch.files.every((file) => file.IsSent);
      // without the step nothing tells what this is about; a sync may have brought what lost its answer
      if (failure && !haveArrived()) showError(alive() ? failure : `${stateOf(batch)}. ${failure}`, !alive());
      // The watch below has then raised MessageSent already. It stops when the step is unmounted,
      // so for a send that ends later isOver stays false and SendFinished is raised instead.
      if (isOver) return;
      await props.SendFinished?.();
      if (!failure) return;
      // Asks which of the kept files have arrived after all. If that covers the whole batch, the
      // failure shown above is no longer true and is taken away.
      await lookForUnsent(batch.ConversationId);
      if (haveArrived()) closeMessage(); // only the answer got lost
    }
    let isOver = false;
    // The length test matters because every is true for an empty list: removing the last file must
    // cancel, not count as sent. Removing the one unsent file among sent ones does end the step as
    // sent.
    watch(
      () => FileStructureList.length > 0 && FileStructureList.every((file) => file.IsSent),
      () => {
        isOver = true;
        return raise(props.MessageSent);
      },
    );

    // After a partial failure the sent files stay in the batch for the retry; their caption and
    // crop can no longer change.
    const isLocked = (file: Attachment) => batch.isRunning || file.IsSent;
    const tool = (label: string, icon: string, disabled: boolean | undefined, onClick: () => unknown) => (
      <button type="button" class="header-button" aria-label={label} disabled={disabled} onClick={onClick}>
        <Icon name={icon} />
      </button>
    );
    // Removing acts on the current position rather than on the file passed in; the two agree
    // because only the shown file gets tools.
    const tools = (file: Attachment) => [
      isPicture(file.MimeType) &&
        tool('Bijsnijden', 'crop', isLocked(file) || !IsCropReady.value, () => CropOnClick(file)),
      tool('Weghalen', 'delete_outline', batch.isRunning, RemoveMultiFile),
    ];
    const refused = () => (
      <div class="empty" role="alert">
        <Icon name="error_outline" size={40} />
        <h2>Dit kun je niet versturen</h2>
        <p class="wrap-text">{refusal.value}</p>
        <Button kind="secondary" onClick={ChooseAnother}>
          {() => 'Kies een ander bestand'}
        </Button>
      </div>
    );
    // Without a shown file and without a refusal the files are still loading, hence the ring.
    const content = () => (
      <div id="SwipeContainer" class="chat-file-view attachment-preview" {...swiping}>
        {shown.value && <AttachmentPreview file={shown.value} />}
        {!shown.value && (refusal.value ? refused() : <WB_Loading_DualRIng />)}
        {!IsCropReady.value && <div class="veil list-updating" />}
        {isAdding.value && <WB_LoaderPageOverlay />}
      </div>
    );
    // The text area is bound to the Message of the file passed in, so moving to another picture
    // swaps the caption and each file keeps its own.
    const writing = (file: Attachment) => (
      <div class="composer">
        <div role="status">
          <BatchProgress batch={batch} />
        </div>
        {isPicture(file.MimeType) && (
          <PictureStrip
            files={FileStructureList}
            position={ListImagePosition.value}
            disabled={batch.isRunning}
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
            maxlength={longestMessage}
            readonly={isLocked(file)}
            {...bound(toRef(file, 'Message'))}
          />
          <WB_ResizeTextArea TextAreaId="TextArea_Message" />
          <button
            type="button"
            class="icon-button composer-send"
            aria-label="Versturen"
            disabled={!isOnline() || batch.isRunning || isAdding.value}
            onClick={OnClick_SendMessage}
          >
            {batch.isRunning ? <WB_Loading_DualRIng class="ring-small" /> : <Icon name="send" size={20} />}
          </button>
        </div>
      </div>
    );
    return () => (
      <WB_Modal_Layout class="attachment-step">
        {{
          left: () => <MenuIcon IsSymbolACross BackButtonHasDifferentBehavior BackButton={Cancel} />,
          title: () => <div class="trunc-text">{GetLocalConversationById.data.Name}</div>,
          right: () => shown.value && tools(shown.value),
          content,
          // Gone together with the shown file, so a refused or still loading step offers no send
          // button.
          bottom: () => shown.value && writing(shown.value),
        }}
      </WB_Modal_Layout>
    );
  },
});
