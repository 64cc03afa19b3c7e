/*
 * Draws the pickers from the lists in `attachments` and hands what the user picks or removes back
 * to its handlers, keeping no state itself. Pictures and files share one pair of handlers, told
 * apart by the attachment type passed first; video has a pair of its own.
 */
import type { FunctionalComponent } from 'vue';
import { PostAttachmentType } from '#app/feed/Feed_MCS/staticLists';
import type { Attachments } from './attachments';
import { WB_PostEditFiles } from './pickers/WB_PostEditFiles';
import { WB_PostEditImages } from './pickers/WB_PostEditImages';
import { WB_PostEditVideos } from './pickers/WB_PostEditVideos';

interface Props {
  attachments: Attachments;
  isReadOnly: boolean;
  IsOnline: boolean;
  IsVideoSharingEnabled: boolean;
  ToggleLoading: (IsLoading: boolean) => unknown;
}

const { image, file } = PostAttachmentType;

/** The three pickers on the editor's lists. */
export const AttachmentPickers: FunctionalComponent<Props> = (props) => {
  const { attachments, IsOnline, ToggleLoading } = props;
  // Read within the function, so each drawing takes the lists as they are at that moment.
  const { ImageList, FileList, Video } = attachments.GetAttachments.data;
  return (
    <div class={['post-edit-pickers', props.isReadOnly && 'read-only']}>
      <WB_PostEditImages
        {...{ ImageList, IsOnline, ToggleLoading }}
        FileSelected={(...picked) => attachments.Handler_FileSelected(image, ...picked)}
        FileRemove={(row) => attachments.Handler_FileRemove(image, row)}
      />
      <WB_PostEditFiles
        {...{ FileList, IsOnline, ToggleLoading }}
        FileSelected={(...picked) => attachments.Handler_FileSelected(file, ...picked)}
        FileRemove={(row) => attachments.Handler_FileRemove(file, row)}
      />
      {/* a video from before sharing was switched off can still be taken out */}
      {(props.IsVideoSharingEnabled || Video.FileName) && (
        <WB_PostEditVideos
          VideoFile={Video}
          VideoSelected={attachments.Handler_VideoSelected}
          VideoRemoved={attachments.Handler_VideoRemoved}
        />
      )}
    </div>
  );
};
// A new prop must be named here as well as in `Props`: Vue passes an undeclared one to the root
// `div` as an attribute, and it would be missing from `props`.
AttachmentPickers.props = ['attachments', 'isReadOnly', 'IsOnline', 'IsVideoSharingEnabled', 'ToggleLoading'];
