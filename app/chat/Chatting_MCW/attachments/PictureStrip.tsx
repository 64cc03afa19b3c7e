/*
 * Draws a row of small pictures, each a button, with a last button for adding more. It keeps no
 * state: the host passes the files and the position, and hears of taps through `Show` and `Add`.
 */
import { defineComponent, type PropType } from 'vue';
import { event } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { AttachmentPreview } from './AttachmentPreview';
import type { Attachment } from './batches';

/** The pictures that go together, small and side by side, and the way to more of them. */
export const PictureStrip = defineComponent({
  name: 'PictureStrip',
  props: {
    files: { type: Array as PropType<Attachment[]>, required: true },
    position: { type: Number, required: true },
    disabled: Boolean,
    Show: event<[position: number]>(),
    Add: event(),
  },
  // Positions count from 0 and labels from 1: the third of five is labelled `Foto 3 van 5` and
  // raises `Show` with 2. `disabled` stops adding, not looking. `Uri` is the key, so it has to
  // differ between the files.
  setup: (props) => () => (
    <div class="picture-strip">
      {props.files.map((file, i) => (
        <button
          type="button"
          key={file.Uri}
          aria-label={`Foto ${i + 1} van ${props.files.length}${file.IsSent ? ', verstuurd' : ''}`}
          aria-pressed={i === props.position}
          onClick={() => props.Show?.(i)}
        >
          <AttachmentPreview file={file} />
          {file.IsSent && <Icon name="done" size={18} class="picture-sent" />}
        </button>
      ))}
      <button
        type="button"
        class="add-tile"
        aria-label="Foto's toevoegen"
        disabled={props.disabled}
        onClick={() => props.Add?.()}
      >
        <Icon name="add" />
      </button>
    </div>
  ),
});
