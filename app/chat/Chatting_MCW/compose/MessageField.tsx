import { defineComponent, onMounted, ref, watch } from 'vue';
import { event } from '#app/platform/blocks/blocks';
import { whenTurned } from '#app/platform/blocks/turned';
import { longestMessage } from '../../Chatting_MCS/texts';
import './compose.css';

/** The text field of the compose bar, which grows to the height of an unseen copy of its text. */
export const MessageField = defineComponent({
  name: 'MessageField',
  props: { id: String, value: { type: String, default: '' }, onInput: event<[Event]>() },
  setup(props) {
    const field = ref<HTMLElement>();
    const copy = ref<HTMLElement>();
    const input = ref<HTMLTextAreaElement>();
    // set by hand, so that a key that adds no line leaves the layout of the messages alone
    function grow() {
      if (field.value && copy.value) field.value.style.height = `${copy.value.offsetHeight}px`;
    }
    /** Changes only what differs, so that somebody who is typing keeps their place. */
    function write(value: string) {
      const area = input.value;
      if (!area || area.value === value) return;
      const before = area.value;
      const most = Math.min(before.length, value.length);
      let [same, sameAtEnd] = [0, 0];
      while (sameAtEnd < most && before.at(-1 - sameAtEnd) === value.at(-1 - sameAtEnd)) sameAtEnd++;
      while (same < most - sameAtEnd && before[same] === value[same]) same++;
      area.setRangeText(
        value.slice(same, value.length - sameAtEnd),
        same,
        before.length - sameAtEnd,
        before ? 'preserve' : 'end',
      );
    }
    whenTurned(grow);
    onMounted(() => props.value && grow());
    watch(() => props.value, write);
    watch(() => props.value, grow, { flush: 'post' });
    return () => (
      <div ref={field} class="composer-field">
        <div>
          <div ref={copy} class="composer-copy" data-text={props.value} />
          <textarea
            ref={input}
            class="composer-text"
            aria-label="Bericht"
            placeholder="Typ een bericht"
            dir="auto"
            maxlength={longestMessage}
            {...props}
          />
        </div>
      </div>
    );
  },
});
