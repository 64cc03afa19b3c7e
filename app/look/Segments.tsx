/*
 * Draws one label with a hidden-by-nothing native radio button per option and marks the one whose
 * Id equals `chosen`. It keeps no choice of its own: a change calls `onChoose` with the Id, and
 * the host answers by passing a new `chosen`.
 */
import { defineComponent, type PropType, useId } from 'vue';
import { Badge } from './Badge';

/**
 * With a Count of 3 the label gets a badge, with 0 an empty span in its place, and without a Count
 * neither.
 */
interface Segment {
  Id: number;
  Label: string;
  /** What waits behind this choice. */
  Count?: number;
}

/** One choice out of two or three, all in sight. */
export const Segments = defineComponent({
  name: 'Segments',
  props: {
    options: { type: Array as PropType<Segment[]>, required: true },
    chosen: { type: Number, required: true },
    onChoose: Function as PropType<(id: number) => unknown>,
  },
  setup(props) {
    // Radios exclude each other by name, so two of these blocks on one screen need different
    // names.
    const group = useId();
    return () => (
      <div class="segments-place">
        <div class="segments" role="radiogroup">
          {props.options.map(({ Id, Label, Count }) => (
            <label class="segment" key={Id}>
              <input
                type="radio"
                name={group}
                checked={Id === props.chosen}
                onChange={() => props.onChoose?.(Id)}
              />
              <span>
                {Label}
                {Count !== undefined && (Count > 0 ? <Badge count={Count} /> : <span class="badge-room" />)}
              </span>
            </label>
          ))}
        </div>
      </div>
    );
  },
});
