/*
 * Shows a document's name and size with a button that hands its address, name and type to
 * AzureBlobStorage_OpenFile. The button is off without a connection or an address.
 */
import { defineComponent } from 'vue';
import { AzureBlobStorage_OpenFile } from '#app/libraries/DOvuri_Lib/files';
import { Button } from '#app/look/Button';
import { boolean, integer, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { DocumentFace } from './DocumentFace';

/** A document that opens in the phone's viewer for its type. */
export const WB_ShowFile = defineComponent({
  name: 'WB_ShowFile',
  props: {
    ...inputs({ FileURL: text, FileName: text, MimeType: text, Size: integer, IsOnline: boolean }),
    ErrorOpening: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    async function OnClick_Open() {
      // Read at the moment of the tap, so the file opened is the one now shown.
      const { FileURL: URL, FileName, MimeType } = own;
      const { Result } = await AzureBlobStorage_OpenFile({ URL, FileName, MimeType });
      // An opening that ends without a Result is told to the parent; this block draws no message
      // itself.
      if (!Result) await raise(props.ErrorOpening);
    }
    return () => (
      <div class="chat-document-card chat-document-opener">
        <DocumentFace FileName={own.FileName} Size={own.Size} />
        <Button disabled={!own.IsOnline || !own.FileURL} onClick={OnClick_Open}>
          {() => 'Openen'}
        </Button>
      </div>
    );
  },
});
