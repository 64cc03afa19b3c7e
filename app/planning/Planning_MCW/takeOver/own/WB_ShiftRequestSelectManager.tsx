/*
 * Lets the applicant search the managers read for a store and a request, and pick one. The keyword
 * is local state and filters rows that are already here, so typing asks nothing of the server. The
 * choice itself belongs to the host: a tick is raised as an event, and comes back as
 * UserId_Manager.
 */
import { defineComponent, ref } from 'vue';
import { WB_ListItem_EmptyList } from '#app/libraries/DOvuri_Pat/WB_ListItem_EmptyList';
import { SourceView } from '#app/look/SourceView';
import { integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { DetailSection } from '../../shared/DetailSection';
import { SelectManager_GetRows } from '../serverActions';
import { keywordField, matches, personSearch } from '../shared/search';
import { WB_UserSelect, withOnly } from '../shared/WB_UserSelect';

/** The store's managers, of whom the applicant picks one; the host says which. */
export const WB_ShiftRequestSelectManager = defineComponent({
  name: 'WB_ShiftRequestSelectManager',
  props: {
    ...inputs({ ShiftRequestId: longInteger, StoreId: longInteger, UserId_Manager: integer }),
    Event_ManagerSelected: event<[Event_ManagerUserId: number, Event_IsSelected: boolean]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const SearchKeyword = ref('');
    const GetRows = useSource(SelectManager_GetRows.outputs(), () => SelectManager_GetRows(own), {
      live: true,
    });
    // The list reports the flag first and the id second, while the host's event wants the id
    // first, so the two are swapped here.
    const selected = (IsSelected: boolean, UserId: number) =>
      raise(props.Event_ManagerSelected, UserId, IsSelected);

    const managers = () => {
      const found = GetRows.data.Rows.filter((person) => matches(person, SearchKeyword.value));
      if (found.length === 0)
        return <WB_ListItem_EmptyList Text="Geen leidinggevende gevonden" MaterialIconNameId="person" />;
      return (
        <WB_UserSelect UserSelectStrList={withOnly(own.UserId_Manager, found)} UserSelected={selected} />
      );
    };
    // The search field stands outside the list, so it stays on screen when nothing matches and the
    // keyword can still be changed.
    const choice = () => (
      <>
        {keywordField(personSearch, SearchKeyword)}
        <DetailSection title="Wie beslist over je verzoek?">{managers}</DetailSection>
      </>
    );
    return () => <SourceView source={GetRows}>{choice}</SourceView>;
  },
});
