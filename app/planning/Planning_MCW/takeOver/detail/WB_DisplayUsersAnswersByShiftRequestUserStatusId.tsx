/*
 * Fetches and lists the people who gave one particular answer to a request. The heading and the
 * count are left to the block around it, so with no people it draws no rows.
 */
import { defineComponent } from 'vue';
import { SourceView } from '#app/look/SourceView';
import { integer, longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { AnswersByStatus_GetRows } from '../serverActions';
import { WB_UserDisplayWithorWithOutEditSectionandTitle } from '../shared/WB_UserDisplayWithorWithOutEditSectionandTitle';

/** The colleagues who gave one answer. */
export const WB_DisplayUsersAnswersByShiftRequestUserStatusId = defineComponent({
  name: 'WB_DisplayUsersAnswersByShiftRequestUserStatusId',
  props: inputs({ ShiftRequestId: longInteger, ShiftRequestUserStatusId: integer }),
  setup(props) {
    const { own } = useBlock(props);
    // Both inputs go along as they are, so the request and the answer together decide which people
    // come back.
    const GetRows = useSource(AnswersByStatus_GetRows.outputs(), () => AnswersByStatus_GetRows(own), {
      live: true,
    });
    const people = () =>
      GetRows.data.Rows.map((person) => (
        <WB_UserDisplayWithorWithOutEditSectionandTitle key={person.UserId} UserDisplayStr={person} />
      ));
    return () => (
      <SourceView source={GetRows} rows={1}>
        {people}
      </SourceView>
    );
  },
});
