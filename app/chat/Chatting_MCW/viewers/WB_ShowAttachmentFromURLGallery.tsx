/*
 * Chooses the viewer for one file by the type of its message: a zoomable picture, or a card with a
 * button that opens the document. Only the card reports a failed opening, to which this block adds
 * the file's name; a picture shows its own failure in its place.
 */
import { defineComponent } from 'vue';
import { boolean, text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { FileShowStructRec } from '../records';
import { StoredPicture } from './StoredPicture';
import { WB_ShowFile } from './WB_ShowFile';

/** One file at full size. The class "self" leaves room under it for deleting. */
export const WB_ShowAttachmentFromURLGallery = defineComponent({
  name: 'WB_ShowAttachmentFromURLGallery',
  props: {
    ...inputs({ FileShowStruct: FileShowStructRec, ExtendedClass: text, IsOnline: boolean }),
    FileErrorOpening: event<[FileName: string]>(),
  },
  setup: (props) => () => {
    // The record says FileURLLQ and MIME where the viewers say LQFileURL and MimeType, so both are
    // passed on by hand below.
    const { FileURL, FileURLLQ, FileName, MIME, Size, ...message } = props.FileShowStruct;
    return (
      <div class={['chat-file-view', props.ExtendedClass]}>
        {message.ConversationMessageTypeId === MessageType.image ? (
          <StoredPicture FileURL={FileURL} LQFileURL={FileURLLQ} IsFullSize />
        ) : (
          <WB_ShowFile
            FileURL={FileURL}
            FileName={FileName}
            MimeType={MIME}
            Size={Size}
            IsOnline={props.IsOnline}
            ErrorOpening={() => props.FileErrorOpening?.(FileName)}
          />
        )}
      </div>
    );
  },
});
