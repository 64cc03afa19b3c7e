import { defineComponent, Transition } from 'vue';
import { WB_PopupSlideUp } from '#app/libraries/DOvuri_Pat/WB_PopupSlideUp';
import { places } from '#app/platform/blocks/blocks';

/** How long the popup takes to slide away. */
const duration = { enter: 0, leave: 300 };

/** Slides over the whole screen. Its content is made anew at every opening, and stays in sight while it slides away. */
export const Layer = defineComponent({
  name: 'Layer',
  props: { IsOpen: Boolean, isCovered: Boolean },
  slots: places<'default'>(),
  setup(props, { slots }) {
    const content = () => (
      <Transition duration={duration}>
        {() =>
          props.IsOpen && (
            <div class="overlay" inert={props.isCovered}>
              {slots.default?.()}
            </div>
          )
        }
      </Transition>
    );
    return () => (
      <WB_PopupSlideUp IsOpen={props.IsOpen} IsFullPage>
        {{ content }}
      </WB_PopupSlideUp>
    );
  },
});
