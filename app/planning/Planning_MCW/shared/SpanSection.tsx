/*
 * Turns the date selection of a request into two labelled rows, one for the dates and one for the
 * explanation, and places them in a section with the host's rows below. Title and edit listener
 * pass through unchanged.
 */
import { defineComponent } from 'vue';
import { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { event, inputs } from '#app/platform/blocks/blocks';
import { WB_FormatRequestDateComplete } from '../dates/WB_FormatRequestDateComplete';
import { Format_Description } from '../formats';
import { DetailRow } from './DetailRow';
import { DetailSection } from './DetailSection';

/** When and why of a leave request or an extra availability; the host's own rows follow. */
export const SpanSection = defineComponent({
  name: 'SpanSection',
  props: {
    ...inputs({ span: RequestDateSelectionRec }),
    title: { type: String, required: true },
    Edit: event(),
  },
  setup:
    (props, { slots }) =>
    () => {
      // `Description` is split off because the date block takes the rest as its props; a field
      // added to the record would go there too. Splitting inside the render function keeps it
      // following changes of `span`.
      const { Description, ...when } = props.span;
      return (
        <DetailSection title={props.title} Edit={props.Edit}>
          {() => (
            <>
              <DetailRow label="Wanneer">{() => <WB_FormatRequestDateComplete {...when} />}</DetailRow>
              <DetailRow label="Toelichting">{() => Format_Description(Description)}</DetailRow>
              {slots.default?.()}
            </>
          )}
        </DetailSection>
      );
    },
});
