// Surveys, and the poll of one question that a post can carry. Rows refer to each other by `Id`.
import {
  boolean,
  currentDateTime,
  dateTime,
  integer,
  list,
  type RecordOf,
  record,
  startingAt,
  text,
  wrapper,
} from '#app/platform';

// a survey and its questions

export const SurveyRec = record('SurveyRec', {
  Id: integer,
  Title: text,
  Description: text,
  CreatedBy: integer,
  CreatedOn: dateTime,
  UpdatedBy: integer,
  UpdatedOn: dateTime,
  IsActive: startingAt(boolean, true),
  StartDate: dateTime,
  EndDate: dateTime,
});
export type SurveyRec = RecordOf<typeof SurveyRec>;

/**
 * Holds no possible answers itself: those are rows of `OptionsRec`, `GridOptionsRec` or `ScaleRec`
 * that point back with their `QuestionId`.
 */
export const QuestionRec = record('QuestionRec', {
  Id: integer,
  SurveyId: integer,
  Title: text,
  Description: text,
  IsRequired: boolean,
  Order: integer,
  TypeId: integer,
});
export const QuestionTypeRec = record('QuestionTypeRec', { Id: integer, Label: text, Order: integer });
/**
 * An answer points to the `Id` of an option, so `Order` can change without touching answers; a
 * grid cell is stored by `Order` instead.
 */
export const OptionsRec = record('OptionsRec', {
  Id: integer,
  Option: text,
  Order: integer,
  QuestionId: integer,
});
/** A row or a column of a grid. */
export const GridOptionsRec = record('GridOptionsRec', {
  Id: integer,
  QuestionId: integer,
  Option: text,
  Order: integer,
  IsColumn: boolean,
});
/**
 * One row describes the whole scale by its two ends; the steps between them are no rows of their
 * own.
 */
export const ScaleRec = record('ScaleRec', {
  Id: integer,
  MinValue: integer,
  MaxValue: integer,
  MinLabel: text,
  MaxLabel: text,
  QuestionId: integer,
});

// what somebody answered

export const UserSurveyRec = record('UserSurveyRec', {
  Id: integer,
  SurveyId: integer,
  UserId: integer,
  SubmittedDate: dateTime,
});
/**
 * Ties one question to one `UserSurveyRec`. What was answered is in the text, options, grid or
 * scale row that carries this `Id` as its `UserAnswerId`.
 */
export const UserAnswerRec = record('UserAnswerRec', {
  Id: integer,
  UserSurveyId: integer,
  QuestionId: integer,
  IsFilled: boolean,
  CreatedOn: currentDateTime,
});
export const AnswerTextRec = record('AnswerTextRec', { Id: integer, Text: text, UserAnswerId: integer });
/**
 * A row holds one option, so an answer with options 4 and 7 takes two rows with the same
 * `UserAnswerId`.
 */
export const AnswerOptionsRec = record('AnswerOptionsRec', {
  Id: integer,
  OptionsId: integer,
  UserAnswerId: integer,
});
/** The cell by the `Order` of its column and row. */
export const AnswerGridRec = record('AnswerGridRec', {
  Id: integer,
  ColumnOrder: integer,
  RowOrder: integer,
  UserAnswerId: integer,
});
/**
 * `Value` is the number itself, not a reference; its bounds are found through the `QuestionId` of
 * the user's answer.
 */
export const AnswerScaleRec = record('AnswerScaleRec', {
  Id: integer,
  Value: integer,
  UserAnswerId: integer,
});
export const AnswerViewTypeRec = record('AnswerViewTypeRec', { Id: integer, Label: text, Order: integer });

// a form, and who may open it

export const FormQuestionAnswerRec = record('FormQuestionAnswerRec', {
  Question: wrapper('Question', QuestionRec),
  Answer: wrapper('UserAnswer', UserAnswerRec),
  IsRequiredWarning: boolean,
});
/**
 * Keeps the option and the stored answer row side by side, each under its own identifier; don't
 * swap the two.
 */
export const CheckBoxesAuxRec = record('CheckBoxesAuxRec', {
  IsSelected: boolean,
  OptionsId: integer,
  AnswerOptionsId: integer,
});
export const GridAuxRec = record('GridAuxRec', { IsFilled: boolean });
export const ScaleAuxRec = record('ScaleAuxRec', { Value: integer });
export const Struct_OptionsListRec = record('Struct_OptionsListRec', { Option: text });
export const FormAccessRec = record('FormAccessRec', { UserFormAccessId: integer, AccessUrl: text });
export const PublicSurveyAccessRec = record('PublicSurveyAccessRec', {
  UserFormAccessId: integer,
  IsSubmitted: boolean,
});
/**
 * Carries no number of answers, just the survey and its texts.
 */
export const Struct_NrAnswersToSurveyRec = record('Struct_NrAnswersToSurveyRec', {
  SurveyId: integer,
  SurveyTitle: text,
  SurveyDescription: text,
});

// the poll of a post

const option = { OptionId: integer, Option: text, Order: integer };
export const QuestionStrRec = record('QuestionStrRec', { QuestionId: integer, Title: text });
/**
 * The bare option; the two records after it spread the same fields and add one each, so a change
 * to `option` reaches all three.
 */
export const OptionStrRec = record('OptionStrRec', option);
/**
 * `chooseOption` sets `IsSelected` by comparing `Order`, so `Order` must be unique within a poll.
 * If two options had `Order` 2, choosing 2 would mark both, and the `OptionId` of the last would
 * count.
 */
export const OptionUserStrRec = record('OptionUserStrRec', { ...option, IsSelected: boolean });
export type OptionUserStrRec = RecordOf<typeof OptionUserStrRec>;
/**
 * `Count` takes the place of `IsSelected`, so this row doesn't tell what the user who asks chose.
 */
export const OptionAnswerStrRec = record('OptionAnswerStrRec', { ...option, Count: integer });

/**
 * The question is plain text here and has no identifier, unlike in the records that read a poll.
 */
export const SurveySimplified_CreateStrRec = record('SurveySimplified_CreateStrRec', {
  Question: text,
  OptionsList: list(OptionStrRec),
});
export type SurveySimplified_CreateStrRec = RecordOf<typeof SurveySimplified_CreateStrRec>;
/** With the choice of the user who asks. */
export const SurveySimplified_GetForUserStrRec = record('SurveySimplified_GetForUserStrRec', {
  Question: QuestionStrRec,
  OptionsList: list(OptionUserStrRec),
});
export type SurveySimplified_GetForUserStrRec = RecordOf<typeof SurveySimplified_GetForUserStrRec>;
/** With everybody's choices, counted. */
export const SurveySimplified_GetStrRec = record('SurveySimplified_GetStrRec', {
  Question: QuestionStrRec,
  OptionsList: list(OptionAnswerStrRec),
  ResponseCount: integer,
});
/**
 * Has room for one option, so a poll takes a single choice per submission. `chooseOption` gives 0
 * as the selected option when no `Order` matches.
 */
export const SurveySimplified_SubmitStrRec = record('SurveySimplified_SubmitStrRec', {
  SurveyId: integer,
  QuestionId: integer,
  SelectedOptionId: integer,
});
/**
 * Tells whether the user answered but not with which option; that is in the `IsSelected` of
 * `SurveySimplified_GetForUserStrRec`.
 */
export const SurveySimplified_QuestionAndUserStatusRec = record('SurveySimplified_QuestionAndUserStatusRec', {
  Question: text,
  HasUserAnswered: boolean,
});
