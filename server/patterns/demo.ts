// What the employee of four stores has been told about the planning.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { markNotificationsRead, notify } from '../core/notifications';
import { demoStores, demoUsers } from '../users/demo';

const { leaveRequest, shiftRequest, schedule } = NotificationType;
const { sanne, jamila, daan, peter, emre, mila } = demoUsers;
const { utrecht, amersfoort, bilthoven, zeist } = demoStores;

/** Hours ago, type, store, who did it, text; the newest first. */
const told: [number, number, number, number, string][] = [
  [0.5, shiftRequest, utrecht, daan, 'Daan vraagt of je zijn dienst van zaterdag 10:00 wilt overnemen.'],
  [3, leaveRequest, utrecht, jamila, 'Jamila heeft je verlof van vrijdag goedgekeurd.'],
  [7, schedule, amersfoort, 0, 'Je rooster voor volgende week staat klaar.'],
  [22, shiftRequest, bilthoven, peter, 'Peter heeft de ruil van je dienst van donderdag goedgekeurd.'],
  [27, schedule, utrecht, 0, 'Je dienst van woensdag begint een uur later, om 11:00.'],
  [50, shiftRequest, utrecht, emre, 'Emre neemt je dienst van donderdagavond over.'],
  [74, leaveRequest, zeist, peter, 'Peter heeft een vraag over je verlof in de meivakantie.'],
  [98, schedule, zeist, 0, 'Je rooster voor deze week is gewijzigd.'],
  [120, shiftRequest, utrecht, mila, 'Mila zoekt iemand voor haar dienst bij Verlichting.'],
  [146, leaveRequest, amersfoort, jamila, 'Jamila heeft je verlof van 3 dagen ontvangen.'],
  [170, schedule, bilthoven, 0, 'Je bent ingeroosterd voor de inventarisatie.'],
  [220, shiftRequest, amersfoort, daan, 'Daan heeft zijn verzoek ingetrokken.'],
  [290, leaveRequest, utrecht, jamila, 'Jamila heeft je verlof van maandag afgewezen: er is al iemand vrij.'],
  [340, schedule, utrecht, 0, 'Je rooster voor de komende vier weken staat klaar.'],
];

export async function makeDemoNotifications() {
  for (const [i, [hours, NotificationTypeId, StoreId, CreatedBy, Message]] of told.entries()) {
    const CreatedOn = new Date(Date.now() - hours * 3_600_000).toISOString();
    const EntityId = i + 1;
    await notify([sanne], { NotificationTypeId, EntityId, StoreId, CreatedBy, CreatedOn, Message });
    if (hours > 24) await markNotificationsRead(sanne, { NotificationTypeId, EntityId });
  }
}
