/*
 * Declares the three calls behind a poll: its question with the user's status, the whole poll with
 * its options, and the sending of an answer. All of them find the poll by the PostId of its post.
 */
import {
  SurveySimplified_GetForUserStrRec,
  SurveySimplified_QuestionAndUserStatusRec,
} from '#app/feed/Survey_MCS/records';
import { integer, longInteger, outcome, serverModule } from '#app/platform';

const action = serverModule('Feed_MCW', 10);
const at = 'WBFlowSurvey/WB_SurveyDetail';
const post = { PostId: longInteger };

export const GetSurveyQuestionAndStatus = action(
  'GetSurveyQuestionAndStatus',
  '2znP1clAcK4NjozNrLWO_Q',
  post,
  { QuestionAndStatus: SurveySimplified_QuestionAndUserStatusRec },
  { at: 'WBFlowSurvey/WB_SurveyShow', kind: 'DataAction' },
);

export const GetSurvey = action(
  'GetSurvey',
  'q3sH5YDdHBdtK6hOzcQk4A',
  post,
  { QuestionAndOptions: SurveySimplified_GetForUserStrRec },
  { at, kind: 'DataAction' },
);

/**
 * A refusal can come back as an ordinary answer: WB_SurveyDetail has to put the outcome through
 * isAccepted before it shows the choice as sent.
 */
export const Survey_SubmitAnswerByPostId = action(
  'Survey_SubmitAnswerByPostId',
  'vFE--z9h01yqTlsx3_wvOg',
  { ...post, QuestionId: integer, SelectedOptionId: integer },
  outcome,
  { at },
);
