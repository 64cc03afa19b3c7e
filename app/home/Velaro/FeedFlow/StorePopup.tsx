/*
 * Holds SelectStoreBlock in a sheet at the bottom of the screen and passes its two events on to
 * the host. The overlay, the Escape key, the back button and the block's own Cancel all raise the
 * same event, and none of them closes the sheet by itself. Closing destroys the content, so each
 * opening starts with a new block.
 */
import Popup from 'vant/es/popup';
import 'vant/es/popup/style';
import { defineComponent } from 'vue';
import { boolean } from '#app/platform';
import { backClosesSheet } from '#app/platform/blocks/backClosesSheet';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { sheetVeil } from '#app/platform/blocks/sheetVeil';
import { SelectStoreBlock } from './SelectStoreBlock';

/** The choice of the store, as a sheet over a screen. Its host lowers `IsOpen` on both events. */
export const StorePopup = defineComponent({
  name: 'StorePopup',
  props: { ...inputs({ IsOpen: boolean }), StoreChange: event(), Cancel: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const Cancel = () => raise(props.Cancel);
    // IsOpen goes in as a function, so that its current value can be read later instead of the one
    // at setup.
    backClosesSheet(() => props.IsOpen, Cancel);
    return () => (
      <Popup
        class="store-popup"
        aria-label="Kies je winkel"
        position="bottom"
        round
        destroyOnClose
        transitionAppear
        show={props.IsOpen}
        overlayProps={sheetVeil}
        onClickOverlay={Cancel}
        onKeydown={({ key }: KeyboardEvent) => key === 'Escape' && Cancel()}
      >
        {() => <SelectStoreBlock StoreChange={() => raise(props.StoreChange)} Cancel={Cancel} />}
      </Popup>
    );
  },
});
