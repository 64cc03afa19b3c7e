/*
 * Builds the forms in which a request's moment is entered. dateForm hands the fields of one type
 * the current selection and a change function, and puts the description below them. What a field
 * or the description changes is merged into the selection in own, which is then raised as a
 * complete record. The time fields made here carry fixed ids, by which the render hook finds their
 * inputs again.
 */
import { defineComponent, type VNodeChild } from 'vue';
import { dutchTimeOf } from '#app/libraries/DOvuri_Lib/dates';
import { Field } from '#app/look/Field';
import { TimeField } from '#app/look/TimeField';
import { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { type DateTime, isNullDateTime, type TimeOnly } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { CONST_EndTimePlaceHolder, CONST_StartTimePlaceHolder } from '../constants';
import { JS_ChangePlaceholder } from './placeholders';

/**
 * requestForm declares the same props, so it can pass its selection down and take the changed one
 * back without converting it.
 */
export const selectionProps = {
  ...inputs({ RequestDateSelection: RequestDateSelectionRec }),
  RequestDateSelectionChange: event<[RequestDateSelectionRec]>(),
};

/**
 * A field names only what it changes, such as the StartDateTime alone; the rest of the selection
 * stays as it was.
 */
type Change = (changed: Partial<RequestDateSelectionRec>) => unknown;

/** Shows the time of the moment itself: an hour that summer time skips then reads as it will be sent. */
const timeField = (id: string) => (label: string, moment: DateTime, pick: (time: TimeOnly) => unknown) => (
  <TimeField id={id} label={label} value={isNullDateTime(moment) ? '' : dutchTimeOf(moment)} onPick={pick} />
);
/**
 * The id is fixed once per field, so two forms on one page would share it.
 */
export const startTimeField = timeField(CONST_StartTimePlaceHolder());
export const endTimeField = timeField(CONST_EndTimePlaceHolder());

/** The one form of a request: its own fields for the moment, then the description. Every change goes up whole. */
export const dateForm = (
  name: string,
  fields: (selection: RequestDateSelectionRec, change: Change) => VNodeChild,
) =>
  defineComponent({
    name,
    props: selectionProps,
    setup(props) {
      const { own, raise } = useBlock(props, {
        // Repeated on render because a time may have been filled in since. A form without time
        // fields, such as that of a whole day, has no such inputs, and the lookup then does
        // nothing.
        OnRender() {
          JS_ChangePlaceholder(CONST_StartTimePlaceHolder());
          JS_ChangePlaceholder(CONST_EndTimePlaceHolder());
        },
      });
      // Object.assign writes into the selection in own and returns that same object, so a second
      // change builds on the first even if the host has not answered yet.
      const change: Change = (changed) =>
        raise(props.RequestDateSelectionChange, Object.assign(own.RequestDateSelection, changed));
      const describe = ({ target }: Event) => change({ Description: (target as HTMLTextAreaElement).value });
      return () => (
        <div>
          {fields(own.RequestDateSelection, change)}
          <Field label="Toelichting (mag je overslaan)">
            {() => (
              <textarea
                id="TextArea_Description"
                maxlength={500}
                value={own.RequestDateSelection.Description}
                onInput={describe}
              />
            )}
          </Field>
        </div>
      );
    },
  });
