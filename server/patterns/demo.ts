// What the employee of four stores has been told about the planning.
import { Format_DateDayMonthNameYear, weekOf } from '#app/libraries/DOvuri_Lib/dates';
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { addDays, today } from '#app/platform';
import { markNotificationsRead, notify } from '../core/notifications';
import { demoStores, demoUsers } from '../users/demo';

const { leaveRequest, shiftRequest, schedule } = NotificationType;
/**
 * The notifications all go to Sanne; the others appear as the ones who did something. A 0 in that
 * place means that no person is named.
 */
const { sanne, jamila, daan, peter, emre, mila } = demoUsers;
const { utrecht, amersfoort, bilthoven, zeist } = demoStores;

const inDays = (days: number) => addDays(today(), days);
/**
 * Cuts a space and four digits off the end, so the messages name a day without its year.
 */
const day = (days: number) => Format_DateDayMonthNameYear(inDays(days)).replace(/ \d{4}$/, '');

/** Hours ago, type, store, who did it, text; the newest first. */
const told = (): [number, number, number, number, string][] => [
  [0.9, schedule, utrecht, 0, `Je rooster voor week ${weekOf(inDays(7)).week} staat klaar`],
  [16, leaveRequest, utrecht, jamila, `Je verlof op ${day(7)} is goedgekeurd`],
  [18, shiftRequest, utrecht, daan, `Daan vraagt of je zijn dienst van ${day(3)} wilt overnemen`],
  [22, shiftRequest, bilthoven, peter, `Peter heeft de ruil van je dienst op ${day(5)} goedgekeurd`],
  [27, schedule, utrecht, 0, `Je dienst van ${day(1)} begint een uur later, om 11:00`],
  [50, shiftRequest, utrecht, emre, `Emre neemt je dienst van ${day(2)} over`],
  [74, leaveRequest, zeist, peter, `Er is een vraag over je verlof op ${day(40)}`],
  [98, schedule, zeist, 0, 'Je rooster voor deze week is gewijzigd'],
  [120, shiftRequest, utrecht, mila, 'Mila zoekt iemand voor haar dienst bij Verlichting'],
  [146, leaveRequest, amersfoort, jamila, `Je verlof op ${day(60)} is aangevraagd`],
  [170, schedule, bilthoven, 0, 'Je bent ingeroosterd voor de inventarisatie'],
  [220, shiftRequest, amersfoort, daan, 'Daan heeft zijn verzoek ingetrokken'],
  [290, leaveRequest, utrecht, jamila, `Je verlof op ${day(-3)} is afgewezen: er is al iemand vrij`],
  [340, schedule, utrecht, 0, 'Je rooster voor de komende vier weken staat klaar'],
];

export async function makeDemoNotifications() {
  // The list is built at this moment, so its days and week numbers always fit the day on which the
  // demonstration is made.
  for (const [i, [hours, NotificationTypeId, StoreId, CreatedBy, Message]] of told().entries()) {
    // 0.9 hours is 3,240,000 milliseconds, so the newest message is 54 minutes old.
    const CreatedOn = new Date(Date.now() - hours * 3_600_000).toISOString();
    // The place in the list, from 1 to 14, serves as the item's id. As no two rows share one,
    // marking a row as read leaves the others alone.
    const EntityId = i + 1;
    await notify([sanne], { NotificationTypeId, EntityId, StoreId, CreatedBy, CreatedOn, Message });
    // Must come after notify, since there is nothing to mark before. The rows of 0.9, 16, 18 and
    // 22 hours stay unread, so the demonstration opens with four new messages; from 27 hours on
    // they are read.
    if (hours > 24) await markNotificationsRead(sanne, { NotificationTypeId, EntityId });
  }
}
