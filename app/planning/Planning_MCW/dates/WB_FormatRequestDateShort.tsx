import { defineComponent } from 'vue';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import { dayBegunAt, Format_Date } from '../formats';
import { spanInputs } from './spanInputs';
import { WB_FormatDateWithTime } from './WB_FormatDateWithTime';

/** A request's span in the two lines of a list row. */
export const WB_FormatRequestDateShort = defineComponent({
  name: 'WB_FormatRequestDateShort',
  props: spanInputs,
  setup: (props) => () =>
    props.RequestTypeId === RequestType.day ? (
      <span class="moments moments-stacked">
        <span class="text-font--semi-bold">{Format_Date(dayBegunAt(props.StartDateTime))}</span>{' '}
        <span class="leave-request-hour">Hele dag</span>
      </span>
    ) : (
      <WB_FormatDateWithTime
        StartDateTime={props.StartDateTime}
        EndDateTime={props.EndDateTime}
        IsTimeOnNewLine
      />
    ),
});
