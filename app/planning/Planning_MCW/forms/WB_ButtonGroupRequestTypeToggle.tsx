/*
 * Shows the request types as segments under a question and raises the id of the one chosen. It
 * stores nothing itself: the chosen segment comes from the RequestTypeId input, so the host has to
 * pass the new id back down for the choice to hold.
 */
import { defineComponent } from 'vue';
import { Segments } from '#app/look/Segments';
import { RequestTypeRec } from '#app/planning/Planning_MCS/records';
import { integer, list, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import './forms.css';

export const WB_ButtonGroupRequestTypeToggle = defineComponent({
  name: 'WB_ButtonGroupRequestTypeToggle',
  props: {
    ...inputs({ RequestTypeList: list(RequestTypeRec), RequestTypeId: integer, Question: text }),
    RequestTypeChosen: event<[RequestTypeId: number]>(),
  },
  setup(props) {
    const { raise } = useBlock(props);
    return () => (
      <fieldset class="request-types">
        <legend class="field-label">{props.Question}</legend>
        <Segments
          options={props.RequestTypeList}
          chosen={props.RequestTypeId}
          onChoose={(id) => raise(props.RequestTypeChosen, id)}
        />
      </fieldset>
    );
  },
});
