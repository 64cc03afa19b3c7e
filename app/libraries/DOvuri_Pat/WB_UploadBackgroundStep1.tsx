// A file control of the page itself, which a host can empty with `JS_ClearInput` and this block's `UploadId`.
import { defineComponent, useId } from 'vue';
import { text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { areFilesAvailable } from '#app/platform/phone/files';
import { isTransferAvailable } from '#app/platform/phone/transfer';
import { showError } from '#app/platform/screens/messages';
import { setFilesVar } from './fileInputs';
import { useFileLoading } from './fileLoading';
import { FileStructRec } from './records';

/**
 * The label is the visible tile, and a tap on it opens the file input inside. A chosen file goes
 * to the host through `FileSelected`, while `ToggleLoading` reports the loading state.
 */
export const WB_UploadBackgroundStep1 = defineComponent({
  name: 'WB_UploadBackgroundStep1',
  props: {
    ...inputs({ UploadId: text }),
    FileSelected: event<[FileStructRec]>(),
    ToggleLoading: event<[boolean]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, {
      OnInitialize() {
        // The second check runs only if the first passes, so one error is shown at most.
        if (!areFilesAvailable()) showError('File PLugin Not Available');
        else if (!isTransferAvailable()) showError('File Transfer PLugin Not Available');
      },
      OnReady: () => setFilesVar(widgetId()),
    });
    const { IsFileLoading, whileLoading } = useFileLoading((isLoading) =>
      raise(props.ToggleLoading, isLoading),
    );
    const ownId = useId();
    // The host's `UploadId` wins over the generated id. It is a function because `own.UploadId`
    // can change, and the label and `setFilesVar` must use the same rule.
    const widgetId = (): string => own.UploadId || ownId;

    async function OnChange_UploadInput(change: Event) {
      const file = (change.target as HTMLInputElement).files?.[0];
      // A change can leave the input without a file, for instance when it is emptied; the host
      // then hears nothing. Of several files only the first would count.
      if (!file) return;
      const picked = FileStructRec({ FileContent: file, FileName: file.name, MimeType: file.type });
      await whileLoading(() => raise(props.FileSelected, picked));
    }
    return () => (
      <label id={widgetId()} class="add-tile" aria-busy={IsFileLoading.value}>
        <input type="file" class="only-heard" onChange={OnChange_UploadInput} />
        <Icon name="attach_file" />
        Bestand kiezen
      </label>
    );
  },
});
