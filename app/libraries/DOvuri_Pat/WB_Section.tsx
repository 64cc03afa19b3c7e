/*
 * Wraps a title and content from the host in a section. Without `HasTitle` the heading stays in
 * the markup with the class `hidden`; the top margin is there unless `HasMarginTop` is turned off.
 */
import { defineComponent } from 'vue';
import { boolean, startingAt } from '#app/platform';
import { inputs, places } from '#app/platform/blocks/blocks';

export const WB_Section = defineComponent({
  name: 'WB_Section',
  props: inputs({ HasTitle: boolean, HasMarginTop: startingAt(boolean, true) }),
  slots: places<'title' | 'content'>(),
  setup:
    (props, { slots }) =>
    () => (
      <section class={['section', !props.HasMarginTop && 'margin-top0']}>
        <h2 class={['section-title', !props.HasTitle && 'hidden']}>{slots.title?.()}</h2>
        <div class="section-content">{slots.content?.()}</div>
      </section>
    ),
});
