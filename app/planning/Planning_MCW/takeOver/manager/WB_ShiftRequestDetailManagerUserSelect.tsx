/*
 * Lets a manager choose one person from rows read from the server. The choice is kept here as an
 * id, where 0 means nobody, and each change goes to the host as one event with an enabled flag,
 * the id and an under-age flag. New rows can drop the person who was chosen, so the choice is
 * checked again after a read.
 */
import { defineComponent, ref } from 'vue';
import { WB_ListItem_EmptyList } from '#app/libraries/DOvuri_Pat/WB_ListItem_EmptyList';
import { SourceView } from '#app/look/SourceView';
import { integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { DetailSection } from '../../shared/DetailSection';
import { ManagerUserSelect_GetRows } from '../serverActions';
import { WB_UserSelect, withOnly } from '../shared/WB_UserSelect';

/** The available colleagues, of whom the manager picks one. Another `Refresh` reads them again. */
export const WB_ShiftRequestDetailManagerUserSelect = defineComponent({
  name: 'WB_ShiftRequestDetailManagerUserSelect',
  props: {
    ...inputs({ ShiftRequestId: longInteger, Refresh: integer }),
    SelectionChanged: event<[IsApproveButtonEnabled: boolean, UserId: number, IsUserUnderAge: boolean]>(),
  },
  setup(props) {
    // The arrow function looks up GetRows when it is called, which lets it name a constant
    // declared further down.
    const { own, raise } = useBlock(props, { OnParametersChanged: (): unknown => GetRows.refresh() });
    const chosenId = ref(0);
    const GetRows = useSource(ManagerUserSelect_GetRows.outputs(), () => ManagerUserSelect_GetRows(own), {
      after: keepChoice,
      live: true,
    });
    /** Until the one who was chosen is not available any more. */
    async function keepChoice() {
      const isThere = GetRows.data.Rows.some(({ UserId }) => UserId === chosenId.value);
      // With 7 chosen and a read that brings just 3 and 9, this raises (false, 0, false), so the
      // host no longer holds on to 7.
      if (chosenId.value && !isThere) await selected(false, chosenId.value);
    }
    function selected(IsSelected: boolean, UserId: number) {
      chosenId.value = IsSelected ? UserId : 0;
      // Searches with the id stored a line earlier, so the order matters. After a deselect that id
      // is 0, and without a matching row the under-age flag falls back to false.
      const chosen = GetRows.data.Rows.find((person) => person.UserId === chosenId.value);
      return raise(props.SelectionChanged, IsSelected, chosenId.value, chosen?.IsUnderAge ?? false);
    }
    const colleagues = () =>
      GetRows.data.Rows.length === 0 ? (
        <WB_ListItem_EmptyList Text="Er is niemand meer beschikbaar" MaterialIconNameId="person" />
      ) : (
        <WB_UserSelect
          UserSelectStrList={withOnly(chosenId.value, GetRows.data.Rows)}
          UserSelected={selected}
        />
      );
    return () => (
      <DetailSection title="Wie neemt de dienst over?">
        {() => (
          <SourceView source={GetRows} rows={1}>
            {colleagues}
          </SourceView>
        )}
      </DetailSection>
    );
  },
});
