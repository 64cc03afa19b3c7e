import { defineComponent, onMounted, ref, watch } from 'vue';
import { event } from '#app/platform/blocks/blocks';
import './compose.css';

/** The text field of the compose bar, which grows to the height of an unseen copy of its text. */
export const MessageField = defineComponent({
  name: 'MessageField',
  props: { id: String, value: { type: String, default: '' }, onInput: event<[Event]>() },
  setup(props) {
    const field = ref<HTMLElement>();
    const copy = ref<HTMLElement>();
    // set by hand, so that a key that adds no line leaves the layout of the messages alone
    function grow() {
      if (field.value && copy.value) field.value.style.height = `${copy.value.offsetHeight}px`;
    }
    onMounted(() => props.value && grow());
    watch(() => props.value, grow, { flush: 'post' });
    return () => (
      <div ref={field} class="composer-field">
        <div>
          <div ref={copy} class="composer-copy" data-text={props.value} />
          <textarea
            class="composer-text"
            aria-label="Bericht"
            placeholder="Typ een bericht"
            dir="auto"
            maxlength={10_000}
            {...props}
          />
        </div>
      </div>
    );
  },
});
