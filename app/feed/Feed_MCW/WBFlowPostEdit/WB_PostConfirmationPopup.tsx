/*
 * Asks in a sheet at the bottom whether the audience of the post is right. It does not open or
 * close itself: `IsOpen` comes from the host, and the sheet only raises `ConfirmClick` or
 * `CancelClick`, after which the host has to lower `IsOpen`.
 */
import Popup from 'vant/es/popup';
import 'vant/es/popup/style';
import { defineComponent, useId } from 'vue';
import { Button } from '#app/look/Button';
import { boolean, text } from '#app/platform';
import { backClosesSheet } from '#app/platform/blocks/backClosesSheet';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { sheetVeil } from '#app/platform/blocks/sheetVeil';

/** Somebody who works in several stores sees once more whom the post goes to. */
export const WB_PostConfirmationPopup = defineComponent({
  name: 'WB_PostConfirmationPopup',
  props: { ...inputs({ IsOpen: boolean, Audience: text }), ConfirmClick: event(), CancelClick: event() },
  setup(props) {
    const { raise } = useBlock(props);
    // A generated id keeps the link between the dialog and its heading unique on the page.
    const title = useId();
    // The veil, the way back and the second button all end here, so the host has one event to
    // handle for every refusal.
    const cancel = () => raise(props.CancelClick);
    // `IsOpen` is passed as a function, so that its value at that moment counts and not the one
    // from setup.
    backClosesSheet(() => props.IsOpen, cancel);
    const dialog = { 'aria-modal': true, 'aria-labelledby': title };
    return () => (
      <Popup
        show={props.IsOpen}
        position="bottom"
        round
        overlayProps={sheetVeil}
        onClickOverlay={cancel}
        {...dialog}
      >
        {() => (
          <div class="post-edit-confirmation">
            <span class="icon-circle">
              <Icon name="storefront" />
            </span>
            <h2 id={title}>Gaat dit naar de juiste collega's?</h2>
            <p class="text2">Zichtbaar voor: {props.Audience}</p>
            <Button onClick={() => raise(props.ConfirmClick)}>{() => 'Bevestigen'}</Button>
            <Button kind="secondary" onClick={cancel}>
              {() => 'Annuleren'}
            </Button>
          </div>
        )}
      </Popup>
    );
  },
});
