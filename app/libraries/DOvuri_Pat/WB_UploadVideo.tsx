// Records or chooses a video for the host. What the host puts into the block opens the choice.
import { defineComponent, useTemplateRef } from 'vue';
import { isOnWhiteList } from '#app/libraries/DOvuri_Lib/texts';
import { CaptureVideo } from '#app/media/TheRecorder_Lib/capture';
import { FileRec } from '#app/media/TheRecorder_Lib/records';
import { boolean, integer, text } from '#app/platform';
import { event, inputs, places, useBlock } from '#app/platform/blocks/blocks';
import type { Answer } from '#app/platform/phone/answer';
import { pickVideo } from '#app/platform/phone/camera';
import { areFilesAvailable, type PhoneFile, readFile } from '#app/platform/phone/files';
import { showError } from '#app/platform/screens/messages';
import { useFileLoading } from './fileLoading';
import { ActionSheetCaller } from './staticLists';
import { WB_ActionSheet } from './WB_ActionSheet';

/**
 * The action sheet offers two ways to a video, recording and picking, and both end in `handOver`.
 * That raises exactly one of `FileSelected`, `InvalidVideoSize` or `InvalidVideoFormat` for a
 * video it received.
 */
export const WB_UploadVideo = defineComponent({
  name: 'WB_UploadVideo',
  props: {
    ...inputs({
      ShowActionSheet: boolean,
      /** Megabytes */
      MaxVideoFileSize: integer,
      /** Separated by commas; "" accepts every video. */
      AcceptedVideoMIMETypes: text,
    }),
    FileSelected:
      event<[FileName: string, FileURI: string, FileSize: number, FileContent: Blob, MimeType: string]>(),
    ToggleLoading: event<[boolean]>(),
    ToggledActionSheet: event(),
    InvalidVideoSize: event(),
    InvalidVideoFormat: event(),
  },
  slots: places<'default'>(),
  setup(props, { slots }) {
    const { own, raise } = useBlock(props, {
      OnInitialize: () => areFilesAvailable() || showError('File Plugin Not Available'),
      // Puts `toggleActionSheet` on the block's outer element, so that code holding that element
      // can open the sheet without the tile. `MainDiv` is filled only after mounting, hence
      // `OnReady`.
      OnReady: () => Object.assign(MainDiv.value!.parentElement!, { toggleActionSheet: ToggleActionSheet }),
    });
    const { whileLoading } = useFileLoading((isLoading) => raise(props.ToggleLoading, isLoading));
    const MainDiv = useTemplateRef<HTMLElement>('MainDiv');

    // Opening and closing are the same step, used by the tile, by `Cancel` and before each choice.
    // The host is told that the sheet toggled, not which way.
    async function ToggleActionSheet() {
      own.ShowActionSheet = !own.ShowActionSheet;
      await raise(props.ToggledActionSheet);
    }
    // Closes the sheet before the recorder or picker opens. An index other than 1 or 2 only closes
    // it.
    async function Handler_ActionSheetAction(ButtonIndex: number) {
      await ToggleActionSheet();
      if (ButtonIndex === 1) await RecordVideo();
      if (ButtonIndex === 2) await SelectVideo();
    }
    async function RecordVideo() {
      const { Result, Files, ErrorCode } = await CaptureVideo({ Quality: 1, Limit: 1, Duration: 0 });
      // `Files` is JSON text holding a list. One recording is asked for, so its first entry is
      // read, and the result goes through the same checks as a picked video.
      if (Result) return handOver(await readFile(FileRec.read(JSON.parse(Files)[0]).localURL));
      // Leaving the recorder without a video is no failure and shows nothing.
      if (ErrorCode !== 'cancelled') showError('Video opnemen is niet gelukt.');
    }
    // An empty list of types is passed as `undefined`, so the picker gets no filter.
    const SelectVideo = async () => handOver(await pickVideo(own.AcceptedVideoMIMETypes || undefined));

    // Takes the answer of either way. A cancelled one is dropped first, because it may have no
    // video either and would otherwise show an error.
    async function handOver({ code, message, value: video }: Answer<PhoneFile>) {
      if (code === 'cancelled') return;
      if (!video) return showError(message);
      const { name, uri, size, content, type } = video;
      // The size is judged before the type, so a video that fails both raises only
      // `InvalidVideoSize`. A maximum of 5 allows 5 × 1024 × 1024 = 5242880 bytes; exactly that
      // many still pass.
      await whileLoading(() => {
        // both stand in the file's entry: a video that is refused is never read
        if (size > own.MaxVideoFileSize * 1024 * 1024) return raise(props.InvalidVideoSize);
        // The picker's filter does not cover recordings, so the type is checked here for both
        // ways. An empty list skips the check.
        if (own.AcceptedVideoMIMETypes && !isOnWhiteList(type, own.AcceptedVideoMIMETypes))
          return raise(props.InvalidVideoFormat);
        return raise(props.FileSelected, name, uri, size, content, type);
      });
    }
    return () => (
      <div>
        <div ref="MainDiv">
          {slots.default && (
            <button type="button" class="add-tile" onClick={ToggleActionSheet}>
              {slots.default()}
            </button>
          )}
          <WB_ActionSheet
            ActionSheetCallerId={ActionSheetCaller.videoOptions}
            IsOpen={own.ShowActionSheet}
            Action={Handler_ActionSheetAction}
            Cancel={ToggleActionSheet}
          />
        </div>
      </div>
    );
  },
});
