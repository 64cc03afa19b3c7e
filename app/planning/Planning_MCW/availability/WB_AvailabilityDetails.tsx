/*
 * Shows one availability: its kind as the title, its time span and description through the shared
 * section, and a row with the moment it was submitted.
 */
import { defineComponent } from 'vue';
import { inputs } from '#app/platform/blocks/blocks';
import { WB_FormaRequestDateTimeRequested } from '../dates/WB_FormaRequestDateTimeRequested';
import { AvailabilityStrRec } from '../records';
import { DetailRow } from '../shared/DetailRow';
import { SpanSection } from '../shared/SpanSection';

export const WB_AvailabilityDetails = defineComponent({
  name: 'WB_AvailabilityDetails',
  props: inputs({ Availability: AvailabilityStrRec }),
  // The props are read inside the render function, so a new `Availability` is drawn again;
  // unpacked in `setup`, the values would stay the first ones.
  setup: (props) => () => {
    const {
      RequestType_Id: RequestTypeId,
      StartDateTime,
      EndDateTime,
      Description,
      ...about
    } = props.Availability;
    return (
      <SpanSection
        title={about.RequestType_Label}
        span={{ RequestTypeId, StartDateTime, EndDateTime, Description }}
      >
        {() => (
          <DetailRow label="Doorgegeven op">
            {() => <WB_FormaRequestDateTimeRequested DateTime={about.CreatedOn} />}
          </DetailRow>
        )}
      </SpanSection>
    );
  },
});
