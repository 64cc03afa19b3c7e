/*
 * Walks one person through planning: rosters, leave, extra hours and notifications, also with
 * calls that fail and on the two nights when the clock changes. The steps share one page and go on
 * where the step before stopped, so their order matters: the leave form filled in one step is
 * checked in the next and sent in the one after, and its row is looked for again much later. Small
 * helpers tap a button and wait for the title of the next screen, so that a step doesn't touch a
 * screen that is still leaving.
 */
import { deepStrictEqual, equal } from 'node:assert';
import type { Route } from 'playwright-core';
import { road } from './harness';
import { comeIn, findConnection, loseConnection } from './people';
import { choose, message, openTab, rowOf, screen, screenOf, sees, segment, settled, tap } from './screen';

/**
 * Nothing is started here, so stop has nothing to end. The settings matter to the step that sends
 * a request and then waits for its decision.
 */
const quickManager = async () => ({ settings: { LEAVE_DECISION_MS: '3000' }, stop: async () => {} });

road(
  'Sanne reads her roster, asks for leave and offers extra hours',
  async ({ phone, step, expectError }) => {
    const sanne = await phone('Sanne');
    /** Taps a button and waits for the screen with this title. */
    async function go(name: string | RegExp, title: string | RegExp) {
      await tap(sanne, name);
      await screenOf(sanne, title);
    }
    // The label matches as a part of the text, in capitals or not: 'Datum' also fits 'Einddatum'.
    // Two matching fields make fill fail, so once a period is chosen the steps use the longer
    // names.
    const fill = (label: string, value: string) =>
      screen(sanne).locator('.field', { hasText: label }).locator('input, textarea').fill(value);
    /** The count of an entry of the overview. */
    const badge = (entry: string) => rowOf(sanne, entry).locator('.badge');
    const toOverview = () => go('Terug', 'Planning');
    await comeIn(sanne, 'Sanne');

    await step('the notifications come without moving what she is about to tap', async () => {
      const heightOf = async (entry: string) => (await rowOf(sanne, entry).boundingBox())?.y;
      // The promise hands over the route itself, and the call stays held until continue. Just the
      // first call is caught; later ones pass.
      const held = new Promise<Route>((hold) => {
        void sanne.route(/GetNotificationsByUserId/, hold, { times: 1 });
      });
      await openTab(sanne, 'Planning');
      // Measured while the notifications are still held back. After their release the second one
      // has to be drawn before the height is compared, or the test would pass on a screen that had
      // not changed yet.
      const before = await heightOf('Mijn verlof');
      await (await held).continue();
      await screen(sanne).locator('.planning-notifications time').nth(1).waitFor();
      equal(await heightOf('Mijn verlof'), before);
    });

    await step('reading the new roster lowers its count', async () => {
      await badge('Roosters').getByText('1').waitFor();
      await go('Roosters', 'Roosters');
      await sees(sanne, 'Nog geen rooster');
      await go(/^Nieuw/, /^Rooster Week/);
      await sees(sanne, 'Vloer en presentatie');
      await rowOf(sanne, '22:00 – 02:00').getByText('tot de volgende dag').waitFor();
      await go('Terug', 'Roosters');
      await toOverview();
      // First a badge that must be there: it shows that the counts are in. Only then does a
      // missing badge at the rosters mean that the roster counts as read.
      await badge('Mijn verlof').waitFor();
      await badge('Roosters').waitFor({ state: 'detached' });
    });

    await step('a notification opens the decision with its comment', async () => {
      await go(/^Alle \d+ bekijken/, 'Meldingen');
      await go(/Je verlof op .* is goedgekeurd/, 'Verlofaanvraag');
      await sees(sanne, 'Geniet ervan!');
      await toOverview();
      await badge('Mijn verlof').waitFor({ state: 'detached' });
    });

    await step('a refused or failed form keeps what was filled in', async () => {
      await go('Verlof aanvragen', 'Verlof aanvragen');
      await tap(sanne, 'Controleren');
      await message(sanne, 'Kies een datum.').waitFor();
      // summer time begins in this night, and skips half past two
      await fill('Van', '02:30');
      await fill('Tot', '06:00');
      // On this date the clock goes from 02:00 straight to 03:00, so the 02:30 typed above has to
      // turn into 03:30, while 06:00 stays.
      await fill('Datum', '2037-03-29');
      await fill('Toelichting', 'Vroege vlucht');
      await loseConnection(sanne);
      await tap(sanne, 'Controleren');
      await message(sanne, 'Er is geen verbinding').waitFor();
      await findConnection(sanne);
      // The pickers in order: date, start and end. This is read after the failed call, so it also
      // shows that the failure emptied nothing.
      deepStrictEqual(await screen(sanne).locator('.picker-value').allTextContents(), [
        'Zo 29-03-2037',
        '03:30',
        '06:00',
      ]);
    });

    await step('the check reads as the form, and leads back to it', async () => {
      await go('Controleren', 'Klopt alles?');
      await sees(sanne, /Zo 29-03-2037\s+03:30.*06:00/);
      await sanne.goBack();
      await screenOf(sanne, 'Verlof aanvragen');
      await sees(sanne, 'Zo 29-03-2037');
      await go('Controleren', 'Klopt alles?');
      // The second way back, by the form's own button instead of the browser's; both have to find
      // the form filled in.
      await go('Wijzigen', 'Verlof aanvragen');
      await segment(sanne, 'Periode').click();
      await fill('Einddatum', '2037-03-30');
      await go('Controleren', 'Klopt alles?');
      // Typed before the connection was lost, and still there after the failure, two returns and
      // the change to a period.
      await sees(sanne, 'Vroege vlucht');
    });

    await step('she sends it once, and hears the decision', async () => {
      // The second click must not send a second request. The wait for the row below tells: it
      // fails when two rows match.
      await screen(sanne).getByRole('button', { name: 'Versturen' }).dblclick();
      await message(sanne, 'Je verlofaanvraag is verzonden').waitFor();
      await rowOf(sanne, /Zo 29-03-2037\s+03:30.*Ma 30-03-2037 06:00/).waitFor();
      await settled(sanne);
      await toOverview();
      await badge('Mijn verlof').waitFor();
      // The tap waits until the notification is there, so the decision has to come within the time
      // that a click may wait.
      await go('Je verlof van 29 t/m 30 maart in VORA Utrecht Centrum is goedgekeurd', 'Verlofaanvraag');
      await screen(sanne).locator('.tag', { hasText: 'Goedgekeurd' }).waitFor();
      await toOverview();
    });

    await step('she withdraws an open request; Back keeps the tab', async () => {
      await go('Mijn verlof', 'Mijn verlof');
      // A click needs exactly one match, so no other request may be open: the one sent in the step
      // before has been approved by now.
      await rowOf(sanne, 'Aangevraagd').click();
      await tap(sanne, 'Aanvraag intrekken');
      await choose(sanne, 'Intrekken');
      await message(sanne, 'Je verlofaanvraag is ingetrokken').waitFor();
      await rowOf(sanne, 'Ingetrokken').waitFor();
      await settled(sanne);
      await segment(sanne, 'Archief').click();
      await rowOf(sanne, 'Verlopen').click();
      await sees(sanne, 'Er is niet op tijd besloten');
      await sanne.goBack();
      await screenOf(sanne, 'Mijn verlof');
      // This row belongs to the archive, so it shows that Back did not return to the first
      // segment.
      await rowOf(sanne, 'Elders afgehandeld').waitFor();
      await toOverview();
    });

    await step('extra hours are checked, saved and withdrawn', async () => {
      await go('Extra beschikbaarheid', 'Extra beschikbaarheid');
      await go('Toevoegen', 'Extra werken');
      await fill('Datum', '2037-12-31');
      // The end time is left as the form proposes it; 18:00 lies after that, hence the refusal.
      // Choosing the whole day below takes the conflict away.
      await fill('Van', '18:00');
      await tap(sanne, 'Doorgeven');
      await message(sanne, 'Starttijd mag niet na de eindtijd liggen.').waitFor();
      await segment(sanne, 'Hele dag').click();
      // the server has it, but its answers get lost; she then chooses another day
      expectError(/ERR_FAILED .*CreateOrUpdateAvailability/);
      // Fetch lets the server do its work, and abort then keeps the answer from the phone. To the
      // app the call failed, though the hours are stored.
      const lose = (route: Route) => route.fetch().then(() => route.abort());
      await sanne.route('**/*CreateOrUpdateAvailability', lose, { times: 2 });
      await fill('Datum', '2037-12-30');
      await tap(sanne, 'Doorgeven');
      await message(sanne, 'Er is geen verbinding').waitFor();
      await fill('Datum', '2037-12-31');
      await tap(sanne, 'Doorgeven');
      await message(sanne, 'Jouw extra beschikbaarheid is opgeslagen').waitFor();
      await rowOf(sanne, /Do 31-12-2037\s+Hele dag/).click();
      await tap(sanne, 'Beschikbaarheid intrekken');
      await choose(sanne, 'Intrekken');
      await message(sanne, 'Je extra beschikbaarheid is ingetrokken').waitFor();
      // A row that stays, to be sure that the list is drawn: count looks once and does not wait,
      // and would find 0 in an empty screen too.
      await rowOf(sanne, '13:00').waitFor();
      // Both 30 and 31 December were sent, and one was withdrawn. A row left for the 30th would
      // mean that the second attempt had added hours instead of replacing the first.
      deepStrictEqual(await rowOf(sanne, '12-2037').count(), 0);
      await toOverview();
    });

    await step('the night in which summer time ends reads the same everywhere', async () => {
      await go('Extra beschikbaarheid', 'Extra beschikbaarheid');
      await go('Toevoegen', 'Extra werken');
      await segment(sanne, 'Periode').click();
      await fill('Begindatum', '2037-10-24');
      await fill('Begintijd', '22:00');
      await fill('Eindtijd', '02:30'); // the clock shows it twice
      await fill('Einddatum', '2037-10-25');
      await tap(sanne, 'Doorgeven');
      // One pattern for the list, the detail and the list again, so the three must agree. From
      // 22:00 to 02:30 is four and a half hours or five and a half, depending on which 02:30 is
      // meant.
      const night = /Za 24-10-2037\s+22:00.*Zo 25-10-2037\s+02:30/;
      await rowOf(sanne, night).click();
      await sees(sanne, 'Doorgegeven op');
      await sees(sanne, night);
      await tap(sanne, 'Terug');
      await rowOf(sanne, night).waitFor();
      await settled(sanne);
      await toOverview();
    });

    await step('without a connection the counts stay, and a list offers to try again', async () => {
      await loseConnection(sanne);
      await go('Roosters', 'Roosters');
      await sees(sanne, 'Laden is niet gelukt');
      await toOverview();
      // The overview opened again while its calls fail, so this badge can't come from a new
      // answer.
      await badge('Verzoeken van collega’s').waitFor();
      await go('Mijn verlof', 'Mijn verlof');
      await sees(sanne, 'Laden is niet gelukt');
      await findConnection(sanne);
      await tap(sanne, 'Opnieuw');
      // The request sent earlier in this road; it shows that trying again really fetched the list.
      await rowOf(sanne, '29-03-2037').waitFor();
      await toOverview();
    });

    await step('leave of a store that went over to the job app leads there', async () => {
      await go(/^Alle \d+ bekijken/, 'Meldingen');
      await screen(sanne).locator('.row').nth(19).scrollIntoViewIfNeeded(); // it stands on the second page
      await screen(sanne).getByRole('button', { name: 'Je aanvraag voor verlof' }).nth(1).click();
      await sees(sanne, 'Verlof regel je in de job-app');
      await go('Terug naar planning', 'Planning');
    });

    await step('the address of a request that is not hers shows a text', async () => {
      expectError(/status of 403/);
      // Loads the app anew at this address, instead of going there by taps. The base keeps the
      // server's own port.
      await sanne.goto(new URL('/Velaro/LeaveRequestDetail?LeaveRequestId=9999', sanne.url()).href);
      await sees(sanne, 'Deze verlofaanvraag is er niet, of is niet van jou.');
    });
  },
  quickManager,
);
