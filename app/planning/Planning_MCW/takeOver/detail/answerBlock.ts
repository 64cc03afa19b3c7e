import { Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser } from '#app/planning/Planning_MCS/requestActions';
import { longInteger, text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { showError } from '#app/platform/screens/messages';
import { ApplicationId } from '../constants';

export const answerProps = {
  ...inputs({ ShiftRequestUserId: longInteger, Label: text }),
  /** The server has taken the answer, or said why not. */
  Answered: event(),
};

/** A refusal is shown here: the host reads the request again after it, as after an answer. */
export async function sendAnswer(ShiftRequestUserid: number, ShiftRequestUserStatusId: number) {
  const answer = { ShiftRequestUserid, ShiftRequestUserStatusId, ApplicationId };
  const { Result, ErrorMessage } = await Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser(answer);
  if (!Result) showError(ErrorMessage);
}
