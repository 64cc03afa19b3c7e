/*
 * Draws one unsent file from its local content: a picture or a video as itself, anything else as a
 * card with its name and size. The kind is decided by the MIME type alone.
 */
import { defineComponent, type PropType } from 'vue';
import { useContentAddress } from '#app/look/contentAddress';
import type { FileStructureRec } from '../records';
import { DocumentFace } from '../viewers/DocumentFace';
import { isPicture, isVideo } from './checks';

/** A file that has not been sent yet, from the phone itself. */
export const AttachmentPreview = defineComponent({
  name: 'AttachmentPreview',
  props: { file: { type: Object as PropType<FileStructureRec>, required: true } },
  setup(props) {
    // Passed as a function so that the address follows when the host hands over another `file`.
    const address = useContentAddress(() => props.file.FileContent);
    return () => {
      // Read inside the render function, since destructuring in `setup` would freeze the first
      // file.
      const { FileName, MimeType, FileContent } = props.file;
      if (isPicture(MimeType)) return <img src={address.value} alt={FileName} draggable={false} />;
      // biome-ignore lint/a11y/useMediaCaption: the user's own recording has none
      if (isVideo(MimeType)) return <video src={address.value} aria-label="Video" controls playsinline />;
      return (
        <div class="chat-document-card">
          <DocumentFace FileName={FileName} Size={FileContent.size} />
        </div>
      );
    };
  },
});
