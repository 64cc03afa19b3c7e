/*
 * Draws the attachment button and leads a tap through an action sheet to the camera, the photo
 * picker, the document picker or a second sheet for video. What was picked goes to the host by
 * event: `FileSelected` for photos and documents, `VideoSelected` for videos. `FileSelectorClosed`
 * comes before either of them. Nothing is sent or stored here, and a shared loading state covers
 * the screen while a file is handled.
 */
import { defineComponent, ref } from 'vue';
import { useFileLoading } from '#app/libraries/DOvuri_Pat/fileLoading';
import type { ChosenFileRec } from '#app/libraries/DOvuri_Pat/records';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { WB_UploadVideo } from '#app/libraries/DOvuri_Pat/WB_UploadVideo';
import { boolean, logError, startingAt } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import type { Answer } from '#app/platform/phone/answer';
import { takePicture } from '#app/platform/phone/camera';
import type { PhoneFile } from '#app/platform/phone/files';
import { resetStatusBar } from '#app/platform/phone/statusBar';
import { showError } from '#app/platform/screens/messages';
import type { VideoFileStructRec } from '../records';
import './attachments.css';
import { videoFileName } from '#app/libraries/DOvuri_Lib/video';
import { notSupported, tooLarge, validate, videoLimits } from './checks';
import { chooseDocument, choosePictures, fileIn } from './picking';

/** Of several pictures the first is named, and `FilesStructure` holds them all. */
export type Picked = [
  FileName: string,
  MimeType: string,
  FileURI: string,
  FileSize: number,
  FilesStructure: ChosenFileRec[],
  HasValidationSizeFailed: boolean,
  HasValidationMimeTypeFailed: boolean,
];

/** The paper clip of the compose bar: lets the user pick photos, a document or a video for its host. */
export const WB_UploadBackgroundStep1_New = defineComponent({
  name: 'WB_UploadBackgroundStep1_New',
  props: {
    ...inputs({ IsOnline: startingAt(boolean, true), IsVideoSharingEnabled: boolean }),
    FileSelected: event<Picked>(),
    VideoSelected: event<[VideoFile: VideoFileStructRec]>(),
    ToggleLoading: event<[IsLoading: boolean]>(),
    FileSelectorClosed: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const ShowActionSheet = ref(false);
    const ShowVideoActionSheet = ref(false);
    /** Chosen as the sheet opens: a switch that comes later would open it again. */
    const ActionSheetCallerId = ref(0);
    // Until the limits have come there are no accepted types and the maximum is 0 megabytes.
    const GetLocalGeneralSetting = useSource({ types: '', megabytes: 0 }, videoLimits);
    // Whole megabytes: 25.9 becomes 25. The picker's limit and the error text both use this, so
    // they name the same number.
    const MaxVideoFileSize = () => Math.trunc(GetLocalGeneralSetting.data.megabytes);
    // The host hears of loading through `ToggleLoading`, whether it was started here or by the
    // video block.
    const { IsFileLoading, Toggle_IsFileLoading, whileLoading, sinceChosen } = useFileLoading((isLoading) =>
      raise(props.ToggleLoading, isLoading),
    );

    function Handler_OnClickButton() {
      const { chatAttachment, chatAttachmentNoVideo } = ActionSheetCaller;
      ActionSheetCallerId.value = own.IsVideoSharingEnabled ? chatAttachment : chatAttachmentNoVideo;
      ShowActionSheet.value = true;
    }
    function Handler_OnActionSheetCancel() {
      ShowActionSheet.value = false;
    }
    /** In the order of the sheet's buttons. */
    const sources = [
      () => sinceChosen((chosen) => pickOne(() => takePicture({ chosen }))),
      () => sinceChosen(pickPictures),
      () => pickOne(chooseDocument),
      Handler_ToggledActionSheet,
    ];
    // `ButtonIndex` counts from 1: button 2 runs `sources[1]`, the photo picker. A button added to
    // the sheet needs a source at the same place, or the call fails on undefined. The sheet is
    // closed first, and the status bar is not waited for, so a failure there is logged without
    // stopping the pick.
    async function Handler_OnActionSheetResponse(ButtonIndex: number) {
      ShowActionSheet.value = false;
      resetStatusBar().catch((error) => logError('resetStatusBar', error));
      await sources[ButtonIndex - 1]();
    }
    // Serves the camera and the document picker. `FileSelectorClosed` is raised before the check
    // for a file, so the host also hears it when nothing was picked. A file that fails validation
    // is still handed over, with its flags set: refusing it is up to the host. The list of files
    // stays empty, as there is just one.
    async function pickOne(pick: () => Promise<Answer<PhoneFile>>) {
      const file = fileIn(await pick());
      await raise(props.FileSelectorClosed);
      if (!file) return;
      await whileLoading(async () => {
        const { HasValidationSizeFailed: bySize, HasValidationMimeTypeFailed: byType } = await validate(file);
        await raise(props.FileSelected, file.name, file.type, file.uri, file.size, [], bySize, byType);
      });
    }
    // Three pictures arrive as the name, type and address of the first, with all three in the
    // list. The size is passed as 0 and both flags as false, because no validation is done here; a
    // host that needs sizes has to look at the list.
    async function pickPictures(chosen: () => unknown) {
      const pictures = await choosePictures(0, chosen);
      await raise(props.FileSelectorClosed);
      if (pictures.length === 0) return;
      const { Name, MimeType, Uri } = pictures[0];
      await whileLoading(() => raise(props.FileSelected, Name, MimeType, Uri, 0, pictures, false, false));
    }
    // Flips instead of setting: the main sheet's last source uses it to open the video sheet, and
    // `WB_UploadVideo` calls it too. An extra call would undo the one before.
    function Handler_ToggledActionSheet() {
      ShowVideoActionSheet.value = !ShowVideoActionSheet.value;
    }
    // A video carries its content along and has no validation flags; refusals for size or format
    // come through the two handlers below.
    async function Handler_VideoSelected(
      name: string,
      LocalFileURI: string,
      Size: number,
      FileContent: Blob,
      MimeType: string,
    ) {
      await raise(props.FileSelectorClosed);
      await raise(props.VideoSelected, {
        FileName: videoFileName(name),
        LocalFileURI,
        Size,
        FileContent,
        MimeType,
      });
    }
    // Reads the limit when the refusal happens, so the text follows a setting that came in later.
    const Handler_InvalidVideoSize = () => showError(tooLarge(MaxVideoFileSize()));
    const Handler_InvalidVideoFormat = () => showError(notSupported);

    // Being offline disables the button, but doesn't close a sheet that is already open.
    return () => (
      <div class="attachment-pick">
        <button
          type="button"
          class="icon-button"
          aria-label="Bijlage toevoegen"
          disabled={!own.IsOnline}
          onClick={Handler_OnClickButton}
        >
          <Icon name="attach_file" />
        </button>
        <WB_ActionSheet
          ActionSheetCallerId={ActionSheetCallerId.value}
          IsOpen={ShowActionSheet.value}
          Action={Handler_OnActionSheetResponse}
          Cancel={Handler_OnActionSheetCancel}
        />
        <WB_UploadVideo
          ShowActionSheet={ShowVideoActionSheet.value}
          MaxVideoFileSize={MaxVideoFileSize()}
          AcceptedVideoMIMETypes={GetLocalGeneralSetting.data.types}
          ToggledActionSheet={Handler_ToggledActionSheet}
          ToggleLoading={Toggle_IsFileLoading}
          FileSelected={Handler_VideoSelected}
          InvalidVideoSize={Handler_InvalidVideoSize}
          InvalidVideoFormat={Handler_InvalidVideoFormat}
        />
        {IsFileLoading.value && <WB_LoaderPageOverlay />}
      </div>
    );
  },
});
