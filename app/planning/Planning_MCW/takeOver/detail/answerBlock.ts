import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser } from '#app/planning/Planning_MCS/requestActions';
import { longInteger, text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { inTurn } from '#app/platform/turns';
import { orLookAgain } from '../../outcomes';
import { ApplicationId } from '../constants';

export const answerProps = {
  ...inputs({ ShiftRequestUserId: longInteger, Label: text }),
  /** The server has taken the answer, or said why not. */
  Answered: event(),
};

/**
 * A refusal is shown here: the host reads the request again after it, as after an answer. Who changes their mind while
 * the first answer is under way is taken at the second.
 */
export async function sendAnswer(ShiftRequestUserid: number, ShiftRequestUserStatusId: number) {
  const answer = { ShiftRequestUserid, ShiftRequestUserStatusId, ApplicationId };
  const send = () => orLookAgain(() => Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser(answer));
  isAccepted(await inTurn(`answer ${ShiftRequestUserid}`, send));
}
