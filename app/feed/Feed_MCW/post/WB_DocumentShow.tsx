/*
 * Shows the icon, name and size of a file in a button that opens it, and a second button for
 * removal where the host allows one. Opening has a fixed order: the host hears `FileLoading`, the
 * file is opened, and the result decides which closing event follows. The block keeps no state of
 * its own, so any sign of progress is up to the host.
 */
import { defineComponent } from 'vue';
import { AzureBlobStorage_OpenFile, Format_FileSize } from '#app/libraries/DOvuri_Lib/files';
import { Format_DisplayLongName } from '#app/libraries/DOvuri_Lib/texts';
import { boolean, decimal, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { CONST_MaxCharFileName } from '../texts';
import './document.css';

/** A document of a post as one row. It opens while there is a network, once the server has it at an address. */
export const WB_DocumentShow = defineComponent({
  name: 'WB_DocumentShow',
  props: {
    ...inputs({
      URL: text,
      FileName: text,
      MimeType: text,
      Size: decimal,
      HasRemoveOption: boolean,
      IsOnline: boolean,
      ExtendedClass: text,
    }),
    FileRemove: event(),
    FileLoading: event(),
    FileLoadFinished: event(),
    /** Comes in place of `FileLoadFinished`. */
    FileErrorOpening: event<[FileName: string]>(),
  },
  setup(props) {
    const { raise } = useBlock(props);

    async function OnClick_Open() {
      // the host's veil must lift also when this row has gone by then
      const { URL, FileName, MimeType, FileLoadFinished, FileErrorOpening } = props;
      // Awaited, so the opening does not start before the host's handler has been dealt with.
      await raise(props.FileLoading);
      const { Result } = await AzureBlobStorage_OpenFile({ URL, FileName, MimeType });
      // Calls the handlers taken before the first await, not `raise`. A host that shows something
      // at `FileLoading` must listen to both events, since a failed opening does not raise
      // `FileLoadFinished`.
      await (Result ? FileLoadFinished?.() : FileErrorOpening?.(FileName));
    }

    // The PDF icon needs exactly `application/pdf`; another or an empty type gets the general file
    // icon.
    return () => (
      <div class={['post-document', props.ExtendedClass]}>
        <button
          type="button"
          class="post-document-open"
          disabled={!props.IsOnline || !props.URL}
          onClick={OnClick_Open}
        >
          <Icon name={props.MimeType === 'application/pdf' ? 'picture_as_pdf' : 'insert_drive_file'} />
          <span class="post-document-name">
            {Format_DisplayLongName({ Text: props.FileName, MaxChar: CONST_MaxCharFileName() })}
          </span>
          <span class="post-document-size">{Format_FileSize(props.Size)}</span>
        </button>
        {props.HasRemoveOption && (
          <button
            type="button"
            class="icon-button"
            aria-label={`Verwijder ${props.FileName}`}
            onClick={() => raise(props.FileRemove)}
          >
            <Icon name="close" size={20} />
          </button>
        )}
      </div>
    );
  },
});
