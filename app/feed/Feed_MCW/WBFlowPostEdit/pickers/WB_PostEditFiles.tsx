/*
 * Lists the documents of a post and lets the user add, open and remove them. A chosen file goes
 * through the shared handOver, which checks it and raises FileSelected; the row appears once the
 * parent passes a FileList that holds it. Opening a document reports its start and end through
 * ToggleLoading.
 */
import { defineComponent } from 'vue';
import { PostEditAttachmentRec } from '#app/feed/Feed_MCS/records';
import { showGenericError } from '#app/libraries/DOvuri_Lib/failures';
import { list } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { chooseFile } from '#app/platform/phone/fileChooser';
import { WB_DocumentShow } from '../../post/WB_DocumentShow';
import { filePickerProps, keyOf, useFilePicker } from './filePicker';
import { addTile, Picker } from './Picker';

export const WB_PostEditFiles = defineComponent({
  name: 'WB_PostEditFiles',
  props: { ...filePickerProps, ...inputs({ FileList: list(PostEditAttachmentRec) }) },
  setup(props) {
    const { raise, limits, handOver, remove } = useFilePicker(props, {
      types: 'KOVADOCMIMEWHITELIST',
      size: 'KOVAFILEMAXSIZE',
      extensions: 'KOVADOCEXTWHITELIST',
    });

    async function OnClick_Add() {
      await handOver(await chooseFile({ accept: limits.value.types }));
    }
    // Ends the loading that FileLoading announced, after the error has been shown.
    async function Handler_FileErrorOpening() {
      await showGenericError();
      await raise(props.ToggleLoading, false);
    }

    const add = () => addTile('attach_file', 'Document toevoegen', props.IsOnline, OnClick_Add);
    function row(file: PostEditAttachmentRec) {
      // The list may hold a row that only marks the place of the add tile, so this is tested
      // before the row is read as a document.
      if (file.IsAddAttachment) return add();
      const { URL, FileName, MimeType, Size } = file.FileImageStr;
      return (
        <WB_DocumentShow
          key={keyOf(file)}
          {...{ URL, FileName, MimeType, Size }}
          HasRemoveOption
          IsOnline={props.IsOnline}
          ExtendedClass="post-edit-file"
          FileRemove={() => remove(file)}
          FileLoading={() => raise(props.ToggleLoading, true)}
          FileLoadFinished={() => raise(props.ToggleLoading, false)}
          FileErrorOpening={Handler_FileErrorOpening}
        />
      );
    }
    // An empty list has no such row, so the tile is then drawn directly.
    return () => (
      <Picker isFilled={props.FileList.length > 0}>
        {() => (props.FileList.length ? props.FileList.map(row) : add())}
      </Picker>
    );
  },
});
