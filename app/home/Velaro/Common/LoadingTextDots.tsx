/*
 * Draws an inline row of dots as a status element with a Dutch label; the caller's classes join
 * its own and nothing is kept between renders.
 */
import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

/** Three dots that blink one after the other. */
export const LoadingTextDots = defineComponent({
  name: 'LoadingTextDots',
  props: inputs({ ExtendedClasses: text }),
  setup: (props) => () => (
    <span class={['loading-dots', props.ExtendedClasses]} role="status" aria-label="Laden">
      <span>.</span>
      <span>.</span>
      <span>.</span>
    </span>
  ),
});
