// What the compose bar has picked, on its way to the attachment step.
import { computed, shallowRef } from 'vue';
import type { Batch } from '#app/chat/Chatting_MCW/attachments/batches';
import type { Picked } from '#app/chat/Chatting_MCW/attachments/WB_UploadBackgroundStep1_New';
import type { PickedVideo } from '#app/chat/Chatting_MCW/compose/WB_ChatWriteMessage';
import type { ChosenFileRec } from '#app/libraries/DOvuri_Pat/records';
import { FileUploadDataStrRec } from '../records';

export function usePickedFiles(LocalConversationId: number) {
  /** The attachment step is open while there is something. */
  const picked = shallowRef<{
    file: FileUploadDataStrRec;
    FilesStructure: ChosenFileRec[];
    Unsent?: Batch;
  }>();
  /** The step has the draft: the compose bar shows it only while that is closed. */
  const RefreshMsg = computed(() => !picked.value);

  function open(file: Partial<FileUploadDataStrRec>, FilesStructure: ChosenFileRec[] = [], Unsent?: Batch) {
    picked.value = { file: FileUploadDataStrRec({ LocalConversationId, ...file }), FilesStructure, Unsent };
  }
  return {
    picked,
    RefreshMsg,
    Handler_FileSelected(...[FileName, MimeType, FileURI, FileSize, FilesStructure, ...failed]: Picked) {
      const [HasValidationSizeFailed, HasValidationMimeTypeFailed] = failed;
      open(
        { FileName, MimeType, FileURI, FileSize, HasValidationSizeFailed, HasValidationMimeTypeFailed },
        FilesStructure,
      );
    },
    Handler_VideoSelected: (...[FileName, MimeType, FileURI, FileSize, FileContent]: PickedVideo) =>
      open({ FileName, MimeType, FileURI, FileSize, FileContent }),
    Handler_UnsentFilesOpened: (Unsent: Batch) => open({}, [], Unsent),
    Handler_SelectAnotherFile() {
      picked.value = undefined;
    },
  };
}
