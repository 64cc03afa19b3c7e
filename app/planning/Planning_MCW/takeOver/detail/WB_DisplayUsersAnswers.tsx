/*
 * Groups the colleagues of a request by the answer they gave. The fetch here brings only the
 * groups, each with its text and count; the block inside each section then fetches the people for
 * that one answer. Count and names thus come from separate reads.
 */
import { defineComponent } from 'vue';
import { WB_ListItem_EmptyList } from '#app/libraries/DOvuri_Pat/WB_ListItem_EmptyList';
import { SourceView } from '#app/look/SourceView';
import { longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { DetailSection } from '../../shared/DetailSection';
import { Answers_GetRows } from '../serverActions';
import { WB_DisplayUsersAnswersByShiftRequestUserStatusId } from './WB_DisplayUsersAnswersByShiftRequestUserStatusId';

/** Everybody who was asked, by their answer. */
export const WB_DisplayUsersAnswers = defineComponent({
  name: 'WB_DisplayUsersAnswers',
  props: inputs({ ShiftRequestId: longInteger }),
  setup(props) {
    const { own } = useBlock(props);
    const GetRows = useSource(Answers_GetRows.outputs(), () => Answers_GetRows(own), { live: true });
    const nobody = () => (
      <WB_ListItem_EmptyList Text="Er is nog niemand gevraagd" MaterialIconNameId="person" />
    );
    // Without any group there is one untitled section that says nobody was asked. Sections are
    // keyed by the answer and not by their title, so a changed count leaves the block inside in
    // place.
    const groups = () =>
      GetRows.data.Rows.length === 0 ? (
        <DetailSection>{nobody}</DetailSection>
      ) : (
        GetRows.data.Rows.map(({ DisplayText, Count, ShiftRequestUserStatusId: answer }) => (
          <DetailSection key={answer} title={`${DisplayText} (${Count})`}>
            {() => (
              <WB_DisplayUsersAnswersByShiftRequestUserStatusId
                ShiftRequestId={own.ShiftRequestId}
                ShiftRequestUserStatusId={answer}
              />
            )}
          </DetailSection>
        ))
      );
    return () => <SourceView source={GetRows}>{groups}</SourceView>;
  },
});
