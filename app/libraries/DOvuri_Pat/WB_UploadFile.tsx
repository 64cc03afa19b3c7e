/*
 * Opens the file chooser on a tap and hands the picked file to the host through `FileSelected`.
 * The handler runs inside `whileLoading`, whose state disables the tile and reaches the host as
 * `ToggleLoading`.
 */
import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { chooseFile } from '#app/platform/phone/fileChooser';
import { showError } from '#app/platform/screens/messages';
import { useFileLoading } from './fileLoading';
import type { FileStructRec } from './records';

/** A tile that lets the user pick a file for the host. */
export const WB_UploadFile = defineComponent({
  name: 'WB_UploadFile',
  props: {
    ...inputs({ AcceptedMimes: text }),
    FileSelected: event<[FileStructRec]>(),
    ToggleLoading: event<[boolean]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const { IsFileLoading, whileLoading } = useFileLoading((isLoading) =>
      raise(props.ToggleLoading, isLoading),
    );

    async function OnClick_Upload() {
      const { code, message, value } = await chooseFile({ accept: own.AcceptedMimes });
      // Cancelling is the user's own choice and ends silently. It has to be tested before the
      // missing value, or it would be shown as an error.
      if (code === 'cancelled') return;
      if (!value) return showError(message);
      // Renames the chooser's fields to those of `FileStructRec`, the shape the host's handler
      // receives.
      const { content: FileContent, name: FileName, type: MimeType } = value;
      await whileLoading(() => raise(props.FileSelected, { FileContent, FileName, MimeType }));
    }
    return () => (
      <button type="button" class="add-tile" disabled={IsFileLoading.value} onClick={OnClick_Upload}>
        <Icon name="attach_file" />
        Bestand kiezen
      </button>
    );
  },
});
