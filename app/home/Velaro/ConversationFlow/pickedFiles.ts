// What the compose bar has picked, on its way to the attachment step.
import { ref, shallowRef } from 'vue';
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
  /** Rises when the step closes: the compose bar then shows its draft again. */
  const RefreshMsg = ref(false);

  function open(file: Partial<FileUploadDataStrRec>, FilesStructure: ChosenFileRec[] = [], Unsent?: Batch) {
    picked.value = { file: FileUploadDataStrRec({ LocalConversationId, ...file }), FilesStructure, Unsent };
    RefreshMsg.value = false;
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
      RefreshMsg.value = true;
    },
  };
}
