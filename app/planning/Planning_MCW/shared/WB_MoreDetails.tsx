/*
 * Hides extra content behind a button that switches between more and less, with text, icon and
 * `aria-expanded` all following one flag.
 */
import { defineComponent, ref } from 'vue';
import { places } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import './shared.css';

export const WB_MoreDetails = defineComponent({
  name: 'WB_MoreDetails',
  slots: places<'content'>(),
  setup(_, { slots }) {
    const IsOpen = ref(false);
    function OnClick_OpenOrClose() {
      IsOpen.value = !IsOpen.value;
    }
    // Closed content is not rendered at all, so anything typed or opened inside it is lost on
    // closing.
    return () => (
      <div class="more-details">
        <button
          type="button"
          class="more-details-text"
          aria-expanded={IsOpen.value}
          onClick={OnClick_OpenOrClose}
        >
          {IsOpen.value ? 'Minder details' : 'Meer details'}
          <Icon name={IsOpen.value ? 'expand_less' : 'expand_more'} />
        </button>
        {IsOpen.value && <div class="more-details-content">{slots.content?.()}</div>}
      </div>
    );
  },
});
