// Past the planning: as an employee, and as a manager.
import { comeIn, findConnection, holdAnswers } from '../people';
import { card, openTab, press, rowOf, screenOf, sees, segment } from '../screen';
import { behind, dialog, go, open, type Stops } from './stops';

/**
 * The same label as a bare 'Terug'; the name marks the tap that lands on the planning overview.
 * Because `behind` taps through `go`, which waits until the old screen has left the page, two such
 * labels in a row are two real steps back and not one double tap.
 */
const overview = 'Terug';
/**
 * The order of the entries is the route: a stop begins on the screen where the one before it
 * ended. RoosterWeek lies two deep, under Roosters, so LeaveRequestList after it needs 'Terug',
 * `overview` and then 'Mijn verlof'. Move or drop a stop and the number of steps back in the next
 * one has to change with it.
 */
export const planning: Stops = {
  async PlanningOverview(page) {
    await comeIn(page, 'Sanne');
    await openTab(page, 'Planning');
    await sees(page, /^Alle \d+ bekijken/);
  },
  PlanningNotificationList: behind([/^Alle \d+ bekijken/], 'is goedgekeurd'),
  LeaveRequestDetail: behind([/Je verlof op .* is goedgekeurd/], 'Geniet ervan!'),
  Roosters: behind([overview, 'Roosters'], 'Nog geen rooster'),
  RoosterWeek: behind([/^Nieuw/], 'Vloer en presentatie'),
  LeaveRequestList: behind(['Terug', overview, 'Mijn verlof'], 'Goedgekeurd'),
  LeaveRequestCreateStep1: behind([overview, 'Verlof aanvragen'], 'Toelichting'),
  // Fills the form that LeaveRequestCreateStep1 left open. The typed reason is also the text
  // awaited after 'Controleren', so the stop fails if the form does not carry it over.
  async LeaveRequestCheck(page) {
    await page.locator('input[type=date]').fill('2037-03-27');
    await page.getByLabel('Toelichting').fill('Verjaardag van mijn vader');
    await segment(page, 'Hele dag').click();
    await behind(['Controleren'], 'Verjaardag van mijn vader')(page);
  },
  // 'Versturen' really sends the request that LeaveRequestCheck left in view; the screen after it
  // is one step from the overview.
  async AvailabilityList(page) {
    await behind(['Versturen', overview, 'Extra beschikbaarheid'], '13:00')(page);
  },
  AvailabilityDetail: behind(['Hele dag'], 'Liefst bij Wonen.'),
  AvailabilityCreate: behind(['Terug', 'Toevoegen'], 'Doorgeven'),
  async ShiftRequest_Inbox(page) {
    await go(page, 'Terug');
    await openTab(page, 'Planning');
    await behind(['Verzoeken van collega’s'], 'Daan Visser')(page);
  },
  'ShiftRequestDetail, a colleague’s': behind(['Daan Visser'], 'Mijn broer trouwt.'),
  ShiftRequest_MyShiftRequests: behind(['Terug', overview, 'Mijn overnameverzoeken'], 'Bij je collega’s'),
  ShiftRequestDetail: behind(['10:00'], 'Indienen bij leidinggevende'),
  ShiftRequestUserList: behind([/^1 Beschikbaar/], 'Emre Yildiz'),
  ShiftRequestSelectManager: behind(['Terug', 'Indienen bij leidinggevende'], 'Peter de Wit'),
  // Choosing a row keeps the same screen, so it is a plain click; `go` would wait for that screen
  // to disappear.
  async ShiftRequestSelectManagerLastCheck(page) {
    await rowOf(page, 'Jamila').click();
    await behind(['Controleren'], 'Jamila Bakkali')(page);
  },
  ShiftRequestCreateStep1: behind([/^Indienen$/, overview, 'Overname vragen'], 'Toelichting'),
  // Ends with Emre chosen but not yet confirmed, as ShiftRequestCreateStep3 starts from that
  // choice and looks for his full name.
  async ShiftRequestCreateStep2(page) {
    await page.locator('input[type=date]').fill('2036-10-24');
    await page.locator('#Input_StartTime').fill('09:00');
    await page.locator('#Input_EndTime').fill('17:30');
    await go(page, 'Collega’s kiezen');
    await rowOf(page, 'Emre').click();
  },
  ShiftRequestCreateStep3: behind(['Controleren'], 'Emre Yildiz'),
  // A sheet lies over its screen, which stays in the page. That is why this uses `press` and waits
  // for the dialog instead of using `go`.
  async 'ShiftRequestCreateStep3, a sheet'(page) {
    await press(page, 'Versturen naar collega’s');
    await dialog(page);
  },
  async LeaveRequestsNotSupported(page) {
    await open(page, 'LeaveRequestsNotSupported');
    await sees(page, 'job-app');
  },
  async ShiftRequestsNotSupported(page) {
    await open(page, 'ShiftRequestsNotSupported');
    await sees(page, 'job-app');
  },
};

/**
 * Signs in for itself, as the tours do not share a phone; nothing that `planning` sent or left
 * open can be counted on here.
 */
export const managing: Stops = {
  async 'FeedList, what waits for a manager'(page) {
    await comeIn(page, 'Jamila');
    await segment(page, 'Communicatie').click();
    await card(page, 'Nieuwe handscanners').waitFor();
  },
  async ShiftRequest_ManagerToHandle(page) {
    await openTab(page, 'Planning');
    await behind(['Overnames beoordelen'], 'Emre Yildiz')(page);
  },
  ShiftRequest_ManagerDetail: behind(['Emre Yildiz'], 'Mila Bos'),
  async DocumentSharingList(page) {
    await go(page, 'Terug');
    await openTab(page, 'Documenten');
    await sees(page, 'Veilig tillen');
  },
  async Settings(page) {
    await openTab(page, 'Instellingen');
    await sees(page, 'Jamila Bakkali');
  },
  UserProfile: behind(['Foto en telefoonnummer'], '06 1234 5602'),
  PrivacySetting: behind(['Terug', /^Privacy$/], 'Leesbevestigingen'),
  UserAlertSetting: behind(['Terug', 'Meldingen'], 'Gesprekken met één collega'),
  async DoNotDisturbSetting(page) {
    await page.getByRole('switch', { name: 'Niet storen' }).click();
    await press(page, '4 uur');
    await page.getByRole('switch', { name: 'Afwezigheidsbericht' }).click();
  },
  // The first tap accepts either label, the second goes one step further back. The answers are
  // held before the update button is tapped, so that the check is still waiting when this stop
  // ends.
  async CheckUpdate(page) {
    await go(page, /Terug|Sluiten/, 'Terug');
    await holdAnswers(page, /AppUpdate|AppVersion/);
    await go(page, /update/i);
  },
  // Taps nothing: it goes on from the check that CheckUpdate left waiting.
  async Update(page) {
    await findConnection(page);
    await sees(page, 'Je app is bijgewerkt');
  },
  async AppVariables(page) {
    await go(page, 'Terug');
    // One call sends six clicks in quick succession on the title, which has no button of its own
    // to tap; the change of address shows that they were counted.
    await page.getByRole('heading', { level: 1 }).getByText('Instellingen').click({ clickCount: 6 });
    await page.waitForURL(/AppVariables/);
  },
  async Gallery(page) {
    await open(page, 'Gallery');
    await screenOf(page, 'Bouwstenen');
  },
};
