import { defineComponent } from 'vue';
import { list } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { UserSelectStrRec } from '../../records';
import { PersonRow } from './PersonRow';

/** People to choose from; its host decides who is chosen. */
export const WB_UserSelect = defineComponent({
  name: 'WB_UserSelect',
  props: {
    ...inputs({ UserSelectStrList: list(UserSelectStrRec) }),
    UserSelected: event<[IsSelected: boolean, UserId: number]>(),
  },
  setup(props) {
    const { raise } = useBlock(props);
    const Handler_CheckboxChanged = (IsSelected: boolean, UserId: number) =>
      raise(props.UserSelected, IsSelected, UserId);
    return () =>
      props.UserSelectStrList.map((person) => (
        <PersonRow key={person.UserId} person={person} Ticked={Handler_CheckboxChanged} />
      ));
  },
});

/** The list with a tick for this one person, and for nobody else. */
export const withOnly = (UserId: number, people: UserSelectStrRec[]): UserSelectStrRec[] =>
  people.map((person) => ({ ...person, IsSelected: person.UserId === UserId }));
