/*
 * Lets the user tick colleagues for a request, with the fetched list itself as the only state.
 * Ticks and search results are written onto its rows, and the chips, the list and the events to
 * the host are all derived from them. After a fetch and after each tick the host is told the whole
 * choice, so it needs to keep no changes of its own. A search hides rows but leaves ticks alone,
 * so a chosen colleague stays visible as a chip.
 */
import { defineComponent, ref } from 'vue';
import { WB_AvatarSelectedPeople_v2 } from '#app/libraries/DOvuri_Pat/WB_AvatarSelectedPeople_v2';
import { WB_ListItem_EmptyList } from '#app/libraries/DOvuri_Pat/WB_ListItem_EmptyList';
import { SourceView } from '#app/look/SourceView';
import type { ShiftRequest_User_CreateRec } from '#app/planning/Planning_MCS/records';
import { longInteger, refusalIn } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { holdWork } from '#app/platform/screens/navigation';
import type { CollegasDisplayStrRec } from '../../records';
import { DetailSection } from '../../shared/DetailSection';
import { AddCollega_GetCollegas } from '../serverActions';
import { PersonRow } from '../shared/PersonRow';
import { keywordField, matches, personSearch } from '../shared/search';

/** The colleagues who can be asked. Any other input fetches again, which forgets the ticks. */
export const WB_ShiftRequestAddCollega = defineComponent({
  name: 'WB_ShiftRequestAddCollega',
  props: {
    ...inputs({ ShiftRequestId: longInteger, StoreId: longInteger }),
    EventCheckHasUsers: event<[Event_HasUsersToTakeShift: boolean]>(),
    EventShiftRequestUserListUpdate:
      event<
        [Event_ShiftRequestUserList: ShiftRequest_User_CreateRec[], Event_HasUsersToTakeShift: boolean]
      >(),
  },
  setup(props) {
    // The arrow function puts off the use of GetCollegas, which is declared below; reading it
    // while useBlock runs would throw.
    const { own, raise } = useBlock(props, {
      OnParametersChanged: (): unknown => GetCollegas.refresh(),
    });
    const SearchKeyword = ref('');
    const GetCollegas = useSource(AddCollega_GetCollegas.outputs(), () => AddCollega_GetCollegas(own), {
      after: OnAfterFetch_GetUsers,
    });
    const colleagues = (): CollegasDisplayStrRec[] => GetCollegas.data.CollegasDisplayStrList;
    const chosen = () => colleagues().filter(({ IsSelected }) => IsSelected);
    // with the shift of the step before; a request that was sent is refused here
    holdWork({ isUnsaved: () => !refusalIn(GetCollegas.error) });

    // The second event waits until the host has dealt with the first.
    async function OnAfterFetch_GetUsers() {
      await raise(props.EventCheckHasUsers, chosen().length > 0);
      // the host saves the whole choice, also when the user goes on without changing it
      await tellChoice();
    }
    function tellChoice() {
      // Unticked and hidden colleagues go along too. With 7 ticked and 8 not, the host gets 7 with
      // true, 8 with false, and true for having somebody.
      const choice = colleagues().map(({ UserId, IsSelected }) => ({
        UserId,
        IsUserInShiftRequest: IsSelected,
      }));
      return raise(props.EventShiftRequestUserListUpdate, choice, chosen().length > 0);
    }
    // Both the checkbox of a row and the cross of a chip end up here, so the two cannot disagree.
    function Handler_CheckboxChanged(IsSelected: boolean, UserId: number) {
      for (const person of colleagues()) if (person.UserId === UserId) person.IsSelected = IsSelected;
      return tellChoice();
    }
    function Handler_OnSearchKeywordChange() {
      for (const person of colleagues()) person.Show = matches(person, SearchKeyword.value);
    }

    const chip = (person: CollegasDisplayStrRec) => (
      <WB_AvatarSelectedPeople_v2
        key={person.UserId}
        UserId={person.UserId}
        Name={person.UserName}
        Image={person.Avatar}
        UserRemove={(UserId) => Handler_CheckboxChanged(false, UserId)}
      />
    );
    const rows = () => {
      // Nobody to ask and nobody who matches the search lead to the same empty text.
      const shown = colleagues().filter(({ Show }) => Show);
      if (shown.length === 0)
        return <WB_ListItem_EmptyList Text="Geen collega gevonden" MaterialIconNameId="person" />;
      return shown.map((person) => (
        <PersonRow key={person.UserId} person={person} Ticked={Handler_CheckboxChanged} />
      ));
    };
    const choice = () => (
      <>
        {keywordField(personSearch, SearchKeyword, Handler_OnSearchKeywordChange)}
        <div class="chosen-colleagues">{chosen().length > 0 ? chosen().map(chip) : hint()}</div>
        <DetailSection>{rows}</DetailSection>
      </>
    );
    return () => <SourceView source={GetCollegas}>{choice}</SourceView>;
  },
});

const hint = () => (
  <p class="note">
    <Icon name="info_outline" size={20} />
    Kies wie je wilt vragen. Hoe meer collega’s, hoe groter de kans.
  </p>
);
