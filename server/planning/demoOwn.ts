// Leave and extra availability of the demonstration: something in every status and on every tab.
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import {
  ApplicationName,
  LeaveRequestStatus,
  PlanningSetting,
  RequestType,
} from '#app/planning/Planning_MCS/staticLists';
import { demoStores, demoUsers } from '../users/demo';
import { by, on } from '../users/demoMoments';
import { saveAvailability } from './availability';
import { readAbout } from './counters';
import { changePlanningSetting } from './features';
import { decideLeaveRequest, saveLeaveRequest, sendLeaveRequest, withdrawLeaveRequest } from './leave';
import { expireLeaveRequests } from './leaveExpiry';

/**
 * Makes leave requests in different states, and extra availability for one person. A request is
 * saved and sent at one past moment, and its id is then passed on to be decided, withdrawn or left
 * to expire. Expiry looks at the submitted requests of all stores and takes the moment it is given
 * as the present, so the moments chosen here settle which requests lapse. Leave for Amersfoort can
 * be made only while its setting still names Velaro.
 */
const { utrecht, amersfoort } = demoStores;
const { sanne, jamila, daan, peter, emre, naomi } = demoUsers;
const { accepted, rejected, external } = LeaveRequestStatus;

async function askLeave(
  userId: number,
  hoursAgo: number,
  [first, last]: [number, number],
  Description: string,
  store = utrecht,
) {
  // Equal ends make a day, others a period: [-25, -25] is one day, [-40, -34] runs from 00:00 on
  // the first to 23:59 on the last. The type also matters for expiry, since a period lapses once
  // it starts and a day only when it is over.
  const selection = RequestDateSelectionRec({
    RequestTypeId: first === last ? RequestType.day : RequestType.period,
    StartDateTime: on(first, '00:00').StartDateTime,
    EndDateTime: on(last, '00:00', '23:59').EndDateTime,
    Description,
  });
  // The 0 asks for a new draft. Sending is refused when the same person already has a submitted
  // request for the same store and span, so open requests here need different days.
  const id = await saveLeaveRequest(by(userId, hoursAgo), 0, store, selection);
  await sendLeaveRequest(by(userId, hoursAgo), id);
  return id;
}

async function makePastLeave() {
  const holiday = await askLeave(sanne, 1400, [-40, -34], 'Weekje Texel');
  await decideLeaveRequest(by(jamila, 1380), holiday, accepted, 'Veel plezier!');
  const course = await askLeave(sanne, 900, [-25, -25], 'Cursus interieuradvies');
  await decideLeaveRequest(by(peter, 880), course, external);
  const forgotten = await askLeave(sanne, 330, [-12, -12], '');
  // A day's leave lapses when its start lies before the start of the day given. For day -12 that
  // is first so on day -11; passing -12 would leave it open.
  await expireLeaveRequests(on(-11).StartDateTime);
  // The inner call is awaited first, so the request exists, asked 260 hours ago, before it is
  // withdrawn at 250.
  await withdrawLeaveRequest(by(sanne, 250), await askLeave(sanne, 260, [-5, -5], 'Gaat toch niet door'));
  for (const id of [holiday, course, forgotten]) await readAbout(sanne, ModuleType.leaveRequest, id);
}

export async function makeLeave() {
  await makePastLeave();
  const monday = await askLeave(sanne, 130, [9, 9], 'Verhuizing van mijn zus');
  await decideLeaveRequest(by(jamila, 98), monday, rejected, 'Dan is er al iemand vrij. Lukt een dag later?');
  await readAbout(sanne, ModuleType.leaveRequest, monday);
  const friday = await askLeave(sanne, 90, [7, 7], '');
  // Unlike the rejection above, this answer is not marked as read.
  await decideLeaveRequest(by(jamila, 16), friday, accepted, 'Geniet ervan!');
  await askLeave(sanne, 12, [58, 65], 'Voorjaarsvakantie met de kinderen');
  await askLeave(daan, 20, [23, 23], 'Tentamen');
  await decideLeaveRequest(by(peter, 5), await askLeave(emre, 30, [14, 16], 'Weekend weg'), accepted);
}

/** Amersfoort had its leave in Velaro once: the notification of that time now leads to the job app. */
export async function makeLeaveOfFormerDays() {
  const setting = { StoreId: amersfoort, PlanningSettingId: PlanningSetting.leaveRequest, Value: true };
  // Without this the request below would be refused, as saving leave checks the store's setting.
  // The store is passed on explicitly because `by` puts everybody in Utrecht.
  await changePlanningSetting(by(naomi, 2400), { ...setting, ApplicationNameId: ApplicationName.velaro });
  await askLeave(sanne, 2300, [-90, -90], '', amersfoort);
  await expireLeaveRequests(on(-89).StartDateTime);
}

export async function makeAvailability() {
  const { partOfDay, day } = RequestType;
  const offer = (hoursAgo: number, RequestTypeId: number, span: ReturnType<typeof on>, Description = '') =>
    saveAvailability(by(sanne, hoursAgo), { Id: 0, StoreId: utrecht, RequestTypeId, ...span, Description });
  await offer(400, partOfDay, on(-9, '17:00', '21:00'), 'Koopavond');
  await offer(70, partOfDay, on(12, '13:00', '18:00'));
  // Without times, `on` gives 00:00 of the same date for both start and end; the type `day` tells
  // that the whole day is meant.
  await offer(69, day, on(19), 'Liefst bij Wonen.');
}
