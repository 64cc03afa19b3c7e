/*
 * Shows the time and the explanation of a shift in one section, with room for extra rows from the
 * host.
 */
import { defineComponent } from 'vue';
import { dateTime, text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { CONST_NoDescription } from '../../constants';
import { DetailRow } from '../../shared/DetailRow';
import { DetailSection } from '../../shared/DetailSection';
import { whenRow } from './detailRows';

/** The shift of a request; it offers a change while the host listens. The host's own rows follow. */
export const WB_ShiftRequestDetailDate = defineComponent({
  name: 'WB_ShiftRequestDetailDate',
  props: {
    ...inputs({ StartDateTime: dateTime, EndDateTime: dateTime, Description: text }),
    OnClick_EditBack: event(),
  },
  // The edit event is passed on as it is, so it is undefined when no host listens. An empty
  // Description is replaced by the standard text, and the slot is optional.
  setup:
    (props, { slots }) =>
    () => (
      <DetailSection title="Dienst" Edit={props.OnClick_EditBack}>
        {() => (
          <>
            {whenRow(props)}
            <DetailRow label="Toelichting">{() => props.Description || CONST_NoDescription()}</DetailRow>
            {slots.default?.()}
          </>
        )}
      </DetailSection>
    ),
});
