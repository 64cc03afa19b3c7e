/*
 * Draws one person as a list row that can be tickable or just for reading. Whether Ticked is given
 * decides this: with it both the row and its check box report a change, without it neither does.
 * The row holds no selection itself, so a tick shows after the caller passes the person in again
 * with a new IsSelected.
 */
import type { FunctionalComponent } from 'vue';
import { Format_DisplayLongName } from '#app/libraries/DOvuri_Lib/texts';
import { WB_CheckBox } from '#app/libraries/DOvuri_Pat/WB_CheckBox';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { Avatar } from '#app/look/Avatar';
import { CONST_GetUnderAge, CONST_MaxCharForDepartments } from '../../constants';
import type { UserDisplayStrRec } from '../../records';
import '../takeOver.css';

interface Props {
  person: UserDisplayStrRec & { IsSelected?: boolean; IsUnderAge?: boolean };
  /** With it the row has a check box. */
  Ticked?: (IsSelected: boolean, UserId: number) => unknown;
}

/** A colleague or a manager, with what is good to know before choosing that person. */
export const PersonRow: FunctionalComponent<Props> = ({ person, Ticked }) => {
  // Records without IsSelected count as not selected, and a missing IsUnderAge simply gives no
  // warning.
  const { UserId, UserName, Department, OutOfOfficeMessage, IsSelected = false, IsUnderAge } = person;
  const content = () => (
    <>
      {Format_DisplayLongName({ Text: Department, MaxChar: CONST_MaxCharForDepartments() })}
      {IsUnderAge && (
        <WB_IconMessage
          Message={`Jonger dan ${CONST_GetUnderAge()}`}
          MaterialIconNameId="warning"
          ExtendedClass="warning"
        />
      )}
      {OutOfOfficeMessage && (
        <WB_IconMessage Message={OutOfOfficeMessage} MaterialIconNameId="notifications_off" />
      )}
    </>
  );
  const right = () =>
    Ticked && (
      <WB_CheckBox IsSelected={IsSelected} RowIdentifier={UserId} Label={UserName} CheckboxChanged={Ticked} />
    );
  // A click on the row asks for the opposite of the current state: for an unselected person 12 it
  // calls Ticked(true, 12). Without Ticked the handler is undefined.
  return (
    <WB_ListItemContentRow_v2 class="person-row" Click={Ticked && (() => Ticked(!IsSelected, UserId))}>
      {{
        left: () => <Avatar Name={UserName} Image={person.Avatar} />,
        title: () => UserName,
        content,
        right,
      }}
    </WB_ListItemContentRow_v2>
  );
};
// Lists the props for Vue at run time; anything else, such as a class, falls through to the row as
// an attribute.
PersonRow.props = ['person', 'Ticked'];
