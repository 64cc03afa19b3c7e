// Shifts that people in Utrecht want taken over: some in every state, so that every tab has rows for somebody.
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { demoStores, demoUsers } from '../users/demo';
import { by, on } from '../users/demoMoments';
import { readAbout } from './counters';
import { answerShiftRequest, approveShiftRequest, rejectShiftRequest } from './shiftAnswers';
import { expireShiftRequests } from './shiftExpiry';
import {
  chooseColleagues,
  saveShiftRequest,
  sendToColleagues,
  sendToManager,
  withdrawShiftRequest,
} from './shiftRequests';
import { askedFor } from './shifts';

/**
 * Makes requests to have a shift taken over and carries each one to a different point. A request
 * is saved, gets its colleagues, is sent to them and collects their answers; the id that comes
 * back is then sent to a manager, approved, rejected, withdrawn, expired or left as it is. Hours
 * count back from now, so later steps need smaller numbers. The settled requests are marked as
 * read at the end, while the open ones keep notices that are still unread.
 */
const { sanne, jamila, daan, peter, emre, mila } = demoUsers;
const { accepted: yes, rejected: no } = ShiftRequestUserStatus;

/** A shift that others are asked to take over; those with an answer gave it some hours later. */
async function ask(
  userId: number,
  hoursAgo: number,
  shift: ReturnType<typeof on>,
  Description: string,
  colleagues: [userId: number, answer?: number][],
) {
  const applicant = by(userId, hoursAgo);
  const id = await saveShiftRequest(applicant, { Id: 0, StoreId: demoStores.utrecht, ...shift, Description });
  const choice = colleagues.map(([UserId]) => ({ UserId, IsUserInShiftRequest: true }));
  await chooseColleagues(applicant, id, choice);
  await sendToColleagues(applicant, id);
  // The rows are fetched after sending because an answer needs the Id of the row, not of the
  // colleague. Index i ties a colleague in the list to a row here.
  const asked = await askedFor(id);
  for (const [i, [colleague, answer]] of colleagues.entries()) {
    // No answer in the pair means that this colleague has not reacted: nothing is read or answered
    // for them, but their place still counts in i.
    if (!answer) continue;
    await read([id], [colleague]);
    // Answers come three hours after the asking, one hour apart: asked 480 hours ago, the first
    // two answer at 477 and 476. `hoursAgo` must stay above 3 + i, or an answer would lie in the
    // future, and a manager's step needs a number below the last answer.
    await answerShiftRequest(by(colleague, hoursAgo - 3 - i), asked[i].Id, answer);
  }
  return id;
}

async function read(ids: number[], userIds: number[]) {
  // Goes through every pair, one at a time, also where the person had no part in the request.
  for (const id of ids) for (const userId of userIds) await readAbout(userId, ModuleType.shiftRequest, id);
}

/** What has been settled, and read by everybody. */
async function makeHistory() {
  const over = await ask(sanne, 480, on(-14, '10:00', '18:00'), 'Verjaardag van mijn moeder', [
    [emre, yes],
    [daan, no],
  ]);
  await sendToManager(by(sanne, 470), over, jamila);
  await approveShiftRequest(by(jamila, 460), over, emre);

  // Kept in a variable because the same start serves twice: as that of the shift and as the moment
  // at which expiry is run.
  const unanswered = on(-9, '09:00', '17:30');
  const expired = await ask(sanne, 330, unanswered, '', [[daan, no], [mila]]);
  await expireShiftRequests(unanswered.StartDateTime);

  const taken = await ask(daan, 190, on(-3, '10:00', '18:30'), 'Open dag van mijn opleiding', [
    [sanne, yes],
    [emre, yes],
  ]);
  await sendToManager(by(daan, 180), taken, jamila);
  // Two colleagues said yes, so the approval has to name the one who gets the shift.
  await approveShiftRequest(by(jamila, 170), taken, sanne);

  const withdrawn = await ask(emre, 150, on(2, '12:00', '20:00'), '', [
    [sanne, no],
    [daan, yes],
  ]);
  await sendToManager(by(emre, 140), withdrawn, jamila);
  // Withdrawn ten hours after it went to the manager, without a decision in between.
  await withdrawShiftRequest(by(emre, 130), withdrawn);

  const rejected = await ask(sanne, 120, on(13, '10:00', '18:00'), 'Concert in Amsterdam', [[mila, yes]]);
  await sendToManager(by(sanne, 110), rejected, jamila);
  await rejectShiftRequest(by(jamila, 100), rejected);

  // The second colleague has not answered; the request goes to the manager on one yes, given 87
  // hours ago.
  const settled = await ask(sanne, 90, on(3, '09:00', '17:30'), 'Tandarts', [[daan, yes], [emre]]);
  await sendToManager(by(sanne, 78), settled, peter);
  await approveShiftRequest(by(peter, 75), settled, daan);
  // Comes after the last decision, so that notices about the outcomes are covered as well as those
  // about the asking.
  await read([over, expired, taken, withdrawn, rejected, settled], [sanne, jamila, daan, peter, emre, mila]);
}

export async function makeShiftRequests() {
  await makeHistory();
  // One yes and one answer outstanding, and not yet with a manager: the next step is the
  // applicant's.
  const open = await ask(sanne, 55, on(10, '10:00', '18:00'), '', [[emre, yes], [mila]]);
  await read([open], [sanne]);

  const waiting = await ask(emre, 60, on(8, '12:00', '20:00'), 'Mijn elftal speelt de finale.', [
    [daan, yes],
    [mila, yes],
    [sanne, yes],
  ]);
  await sendToManager(by(emre, 6), waiting, jamila);
  await ask(mila, 30, on(5, '10:00', '16:00'), 'Schoolreis!', [[sanne], [daan]]);
  await ask(emre, 26, on(6, '12:00', '20:00'), 'Ik ruil graag met een ochtend.', [[sanne], [peter], [daan]]);
  // The first colleague is skipped but keeps index 0, so the second answers at 20 - 3 - 1 = 16
  // hours ago.
  await ask(daan, 20, on(4, '10:00', '18:30'), 'Mijn broer trouwt.', [[sanne], [emre, yes]]);
}
