import { defineComponent, ref } from 'vue';
import { integer } from '#app/platform';
import { inputs, places, useBlock } from '#app/platform/blocks/blocks';

/** A box as wide as its container with a fixed shape; what it holds fills it. */
export const WB_AspectRatio = defineComponent({
  name: 'WB_AspectRatio',
  props: inputs({ Aspect1: integer, Aspect2: integer }),
  slots: places<'contentInAspectRatio'>(),
  setup(props, { slots }) {
    const { own } = useBlock(props, {
      OnInitialize: Screen_CalculateHeight,
      OnParametersChanged: Screen_CalculateHeight,
    });
    /** in percent of the width */
    const Height = ref(56.25);
    function Screen_CalculateHeight() {
      const { Aspect1, Aspect2 } = own;
      Height.value = Aspect1 === 0 || Aspect2 === 0 ? 100 : (Aspect2 / Aspect1) * 100;
    }
    return () => (
      <div class="aspect-ratio" style={{ paddingTop: `${Height.value}%` }}>
        <div class="aspect-ratio-content">{slots.contentInAspectRatio?.()}</div>
      </div>
    );
  },
});
