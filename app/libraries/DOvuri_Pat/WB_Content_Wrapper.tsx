/*
 * Lays out one slot in a band, with a bottom line unless the host turns it off. `MinHeight` goes
 * to the stylesheet unchanged as `--custom-height`, so it needs its unit, as in "56px".
 */
import { defineComponent } from 'vue';
import { boolean, startingAt, text } from '#app/platform';
import { inputs, places } from '#app/platform/blocks/blocks';

/** A band of the full width with its content halfway its height. */
export const WB_Content_Wrapper = defineComponent({
  name: 'WB_Content_Wrapper',
  props: inputs({ UseBottomLine: startingAt(boolean, true), MinHeight: startingAt(text, '56px') }),
  slots: places<'content'>(),
  setup:
    (props, { slots }) =>
    () => (
      <div
        class={['content-wrapper', props.UseBottomLine && 'content-wrapper--bottomline']}
        style={{ '--custom-height': props.MinHeight }}
      >
        {slots.content?.()}
      </div>
    ),
});
