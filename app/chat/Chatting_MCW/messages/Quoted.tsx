/*
 * Draws the short form of a quoted message: its writer, one line of text with an icon for the kind
 * of file, and a tile at the side for a picture or a document. The message type decides on icon
 * and tile, so a video has an icon but no tile.
 */
import type { FunctionalComponent } from 'vue';
import { Document_GetExtensionByFileName } from '#app/libraries/DOvuri_Lib/files';
import { Icon } from '#app/platform/blocks/Icon';
import { MessageType } from '../../Chatting_MCS/staticLists';
import type { ReplyToMessageStrRec } from '../records';
import { StoredPicture } from '../viewers/StoredPicture';
import './messages.css';

const icons: Record<number, string | undefined> = {
  [MessageType.image]: 'photo_camera',
  [MessageType.document]: 'insert_drive_file',
  [MessageType.video]: 'videocam',
};

/**
 * Text goes before type, so a picture with a caption shows the caption. Without text a document
 * gives its file name and other types their label; an unknown type leaves the line empty.
 */
function lineOf({ Message, MessageTypeId, Filename }: ReplyToMessageStrRec): string {
  if (Message) return Message;
  return MessageTypeId === MessageType.document ? Filename : (MessageType.row(MessageTypeId)?.Label ?? '');
}

/** What a `.quote` holds, in a bubble and above the compose bar: who wrote it, one line, and its picture or kind of file. */
export const Quoted: FunctionalComponent<{ quote: ReplyToMessageStrRec }> = ({ quote }) => {
  const { User, MessageTypeId, FileUrl, Filename } = quote;
  const icon = icons[MessageTypeId];
  return (
    <>
      <div>
        <div class="quote-name trunc-text">{User}</div>
        <div class="quote-line">
          {icon && <Icon name={icon} size={18} />}
          <span class="trunc-text" dir="auto">
            {lineOf(quote)}
          </span>
        </div>
      </div>
      {MessageTypeId === MessageType.image && (
        <span class="quote-file">
          <StoredPicture FileURL={FileUrl} />
        </span>
      )}
      {MessageTypeId === MessageType.document && (
        <span class="quote-file">
          <Icon name="insert_drive_file" size={20} />
          <b class="trunc-text">{Document_GetExtensionByFileName(Filename)}</b>
        </span>
      )}
    </>
  );
};
// Without this declaration Vue would hand a functional component all its attributes as props.
Quoted.props = ['quote'];
