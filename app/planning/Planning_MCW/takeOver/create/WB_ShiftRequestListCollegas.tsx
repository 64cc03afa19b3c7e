/*
 * Fetches the colleagues of one request and lists them under a heading with their number. The rows
 * get no handler for ticks, so the choice is changed by going back, through the event that the
 * edit button raises.
 */
import { defineComponent } from 'vue';
import { SourceView } from '#app/look/SourceView';
import { longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { DetailSection } from '../../shared/DetailSection';
import { ListCollegas_GetShiftRequestCollegas } from '../serverActions';
import { PersonRow } from '../shared/PersonRow';

/** The colleagues whom a request will go to. */
export const WB_ShiftRequestListCollegas = defineComponent({
  name: 'WB_ShiftRequestListCollegas',
  props: {
    ...inputs({ ShiftRequestId: longInteger }),
    OnClick_EditBack: event<[ShiftRequestId: number, IsCollegaEdit: boolean]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const GetShiftRequestCollegas = useSource(ListCollegas_GetShiftRequestCollegas.outputs(), () =>
      ListCollegas_GetShiftRequestCollegas(own),
    );
    const section = () => {
      // Heading and rows come from the same list, so the number fits what is drawn; an empty list
      // gives a heading with 0 and no rows.
      const people = GetShiftRequestCollegas.data.UserDisplayStrList;
      return (
        <DetailSection
          title={`Collega’s (${people.length})`}
          Edit={() => raise(props.OnClick_EditBack, own.ShiftRequestId, true)}
        >
          {() => people.map((person) => <PersonRow key={person.UserId} person={person} />)}
        </DetailSection>
      );
    };
    return () => <SourceView source={GetShiftRequestCollegas}>{section}</SourceView>;
  },
});
