import { defineComponent } from 'vue';
import { decimal, integer, text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { DocumentFace } from './DocumentFace';
import { StoredPicture } from './StoredPicture';

/** The columns of a message that tell of its file. */
const fileColumns = {
  FileURL: text,
  LQFileURL: text,
  FileName: text,
  MimeType: text,
  Size: decimal,
  MessageTypeId: integer,
};

/** A block that shows a message's file as a button, with a class for a picture and one for a document. */
export const attachmentButton = (name: string, looks: { picture: string; document: string }) =>
  defineComponent({
    name,
    props: { ...inputs(fileColumns), Click: event() },
    setup: (props) => () => {
      const isPicture = props.MessageTypeId === MessageType.image;
      return (
        <button
          type="button"
          class={isPicture ? looks.picture : looks.document}
          aria-label={isPicture ? 'Foto openen' : undefined}
          onClick={() => props.Click?.()}
        >
          {isPicture ? (
            <StoredPicture FileURL={props.FileURL} LQFileURL={props.LQFileURL} />
          ) : (
            <DocumentFace FileName={props.FileName} Size={props.Size} />
          )}
        </button>
      );
    },
  });
