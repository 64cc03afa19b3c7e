/*
 * Combines the choice of a request type with the form for that type. The selection lives in own:
 * the toggle and the form both report to changed, which stores the new selection and raises it to
 * the host. The next render then picks the form by the stored type.
 */
import { defineComponent } from 'vue';
import type { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import { useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { holdWork } from '#app/platform/screens/navigation';
import { selectionProps } from './dateForm';
import { isFilledIn, withType } from './selection';
import { WB_ButtonGroupRequestTypeToggle } from './WB_ButtonGroupRequestTypeToggle';
import { WB_RequestTypeCreateDay } from './WB_RequestTypeCreateDay';
import { WB_RequestTypeCreatePartOfDay } from './WB_RequestTypeCreatePartOfDay';
import { WB_RequestTypeCreatePeriod } from './WB_RequestTypeCreatePeriod';

/**
 * A type that is added to the static list needs an entry here, or it gets the fallback form.
 */
const forms = {
  [RequestType.day]: WB_RequestTypeCreateDay,
  [RequestType.partOfDay]: WB_RequestTypeCreatePartOfDay,
  [RequestType.period]: WB_RequestTypeCreatePeriod,
};

/** The choice of a type with the form of that type, between a question and a note on what happens next. */
export const requestForm = (name: string, { question, note }: { question: string; note: string }) =>
  defineComponent({
    name,
    props: selectionProps,
    setup(props) {
      const { own, raise } = useBlock(props);
      // A function, so the selection is judged when it is asked for and not at setup. Choosing a
      // type alone does not count as work; a start, an end or a description does.
      holdWork({ isUnsaved: () => isFilledIn(own.RequestDateSelection) });
      // Stores before raising, so that the form does not depend on the host passing the selection
      // back. After a switch from a period to part of a day, withType has already moved a
      // filled-in end to the start's date.
      function changed(selection: RequestDateSelectionRec) {
        own.RequestDateSelection = selection;
        return raise(props.RequestDateSelectionChange, selection);
      }
      return () => {
        const { RequestTypeId } = own.RequestDateSelection;
        // Only the form falls back for an unknown type; the selection and the toggle keep the id
        // as it is.
        const Form = forms[RequestTypeId] ?? WB_RequestTypeCreatePartOfDay;
        return (
          <div>
            <WB_ButtonGroupRequestTypeToggle
              Question={question}
              RequestTypeList={RequestType.rows}
              RequestTypeId={RequestTypeId}
              RequestTypeChosen={(id) => changed(withType(own.RequestDateSelection, id))}
            />
            <Form RequestDateSelection={own.RequestDateSelection} RequestDateSelectionChange={changed} />
            <p class="note">
              <Icon name="info_outline" size={20} />
              {note}
            </p>
          </div>
        );
      };
    },
  });
