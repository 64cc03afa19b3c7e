/*
 * Shows a tile to add a video or, once there is one, a line with its size and a remove button.
 * What WB_UploadVideo delivers is packed into one record and raised to the parent, which must pass
 * it back as VideoFile before the line appears. Removing follows the same path: the local file
 * goes first, then the parent is told.
 */
import { defineComponent } from 'vue';
import { PostVideoAttachmentRec } from '#app/feed/Feed_MCS/records';
import { Format_FileSize } from '#app/libraries/DOvuri_Lib/files';
import { videoFileName } from '#app/libraries/DOvuri_Lib/video';
import { WB_UploadVideo } from '#app/libraries/DOvuri_Pat/WB_UploadVideo';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { deleteFile } from '#app/platform/phone/files';
import { showError } from '#app/platform/screens/messages';
import { tooLarge, useLimits } from './limits';
import { Picker, tileContent } from './Picker';

/** The one video of a post. It stays on the phone until the post is saved. */
export const WB_PostEditVideos = defineComponent({
  name: 'WB_PostEditVideos',
  props: {
    ...inputs({ VideoFile: PostVideoAttachmentRec }),
    VideoSelected: event<[PostVideoAttachmentRec]>(),
    VideoRemoved: event(),
  },
  setup(props) {
    const { raise } = useBlock(props);
    // Here each setting counts by itself: if only the size is missing, the types still hold and
    // the maximum is 0 megabytes.
    const limits = useLimits({ types: 'KOVAVIDMIMEWHITELIST', size: 'KOVAVIDEOMAXSIZE' });

    // The parameters follow the order in which WB_UploadVideo hands them over. Several are plain
    // strings, so the type check would not notice two of them swapped.
    function Handler_VideoSelected(
      name: string,
      LocalFileURI: string,
      Size: number,
      FileContent: Blob,
      MimeType: string,
    ) {
      const FileName = videoFileName(name);
      return raise(
        props.VideoSelected,
        PostVideoAttachmentRec({ FileName, LocalFileURI, Size, FileContent, MimeType }),
      );
    }
    // Without a local address there is nothing to delete and only the event is raised. If deleting
    // throws, the event is not raised and the video stays in the post.
    async function OnClick_RemoveLink() {
      // a picked file's address is only the app's hold on it: the user's own video stays
      if (props.VideoFile.LocalFileURI) await deleteFile(props.VideoFile.LocalFileURI);
      await raise(props.VideoRemoved);
    }

    const chosen = () => (
      <div class="post-document post-edit-file post-edit-video">
        <Icon name="videocam" />
        <span class="post-document-name">Video</span>
        <span class="post-document-size">{Format_FileSize(props.VideoFile.Size)}</span>
        <button type="button" class="icon-button" aria-label="Video verwijderen" onClick={OnClick_RemoveLink}>
          <Icon name="close" size={20} />
        </button>
      </div>
    );
    // The limits are read while drawing, so settings that arrive later still reach the upload
    // block.
    const add = () => (
      <WB_UploadVideo
        MaxVideoFileSize={limits.value.megabytes}
        AcceptedVideoMIMETypes={limits.value.types}
        FileSelected={Handler_VideoSelected}
        InvalidVideoSize={() => showError(tooLarge(limits.value))}
        InvalidVideoFormat={() => showError('Deze extensie wordt niet ondersteund')}
      >
        {() => tileContent('videocam', 'Video toevoegen')}
      </WB_UploadVideo>
    );
    return () => {
      // The file name alone decides: a record with an empty name counts as no video, whatever else
      // it holds.
      const isFilled = props.VideoFile.FileName !== '';
      return <Picker isFilled={isFilled}>{isFilled ? chosen : add}</Picker>;
    };
  },
});
