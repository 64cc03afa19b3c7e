/*
 * Shows a phone number as a row in a section of its own, without any action on a tap.
 */
import { defineComponent } from 'vue';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

/** A colleague's phone number; nothing when it is hidden. */
export const WB_UserPhoneNumberShow = defineComponent({
  name: 'WB_UserPhoneNumberShow',
  props: inputs({ PhoneNumber: text }),
  // An empty number ends the && early, so the whole section is left out and no empty frame
  // remains.
  setup: (props) => () =>
    props.PhoneNumber && (
      <WB_Section>
        {{ content: () => <MenuRow icon="call" title={props.PhoneNumber} line="Telefoonnummer" /> }}
      </WB_Section>
    ),
});
