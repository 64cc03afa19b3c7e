import { deepStrictEqual } from 'node:assert';
import type { Page } from 'playwright-core';
import { road } from './harness';
import { comeIn, findConnection, loseConnection, openTab, settled } from './people';

function onScreenOf(page: Page) {
  const screen = page.locator('.active-screen');
  return {
    screen,
    /** Taps a button and waits for the screen with this title. */
    async go(name: string | RegExp, title: string | RegExp) {
      await screen.getByRole('button', { name }).first().click();
      await screen.getByRole('heading', { level: 1, name: title }).waitFor();
      await settled(page);
    },
    tap: (name: string) => screen.getByRole('button', { name }).click(),
    see: (text: string | RegExp) => screen.getByText(text).first().waitFor(),
    told: (text: string) => page.locator('.message', { hasText: text }).waitFor(),
    fill: (label: string, value: string) =>
      screen.locator('.field', { hasText: label }).locator('input, textarea').fill(value),
    choose: (segment: string) => screen.locator('.segment', { hasText: segment }).click(),
    confirm: () => page.getByRole('dialog').getByRole('button', { name: 'Intrekken' }).click(),
    /** The count of an entry of the overview. */
    badge: (entry: string) => screen.locator('.row', { hasText: entry }).locator('.badge'),
  };
}

const quickManager = async () => ({ settings: { LEAVE_DECISION_MS: '3000' }, stop: async () => {} });

road(
  'Sanne reads her roster, asks for leave and offers extra hours',
  async ({ phone, step, expectError }) => {
    const sanne = await phone('Sanne');
    const { screen, go, tap, see, told, fill, choose, confirm, badge } = onScreenOf(sanne);
    const row = (text: string | RegExp) => screen.locator('.row', { hasText: text });
    const toOverview = () => go('Terug', /^Planning$/);
    await comeIn(sanne, 'Sanne');
    await openTab(sanne, 'Planning');

    await step('reading the new roster lowers its count', async () => {
      await badge('Roosters').getByText('1').waitFor();
      await go('Roosters', 'Roosters');
      await see('Nog geen rooster');
      await go(/^Nieuw/, 'Rooster Week');
      await see('Vloer en presentatie');
      await row('22:00 – 02:00').getByText('tot de volgende dag').waitFor();
      await go('Terug', 'Roosters');
      await toOverview();
      await badge('Mijn verlof').waitFor();
      await badge('Roosters').waitFor({ state: 'detached' });
    });

    await step('a notification opens the decision with its comment', async () => {
      await go(/^Alle \d+ bekijken/, 'Meldingen');
      await go(/Je verlof op .* is goedgekeurd/, 'Verlofaanvraag');
      await see('Geniet ervan!');
      await toOverview();
      await badge('Mijn verlof').waitFor({ state: 'detached' });
    });

    await step('a refused or failed form keeps what was filled in', async () => {
      await go('Verlof aanvragen', 'Verlof aanvragen');
      await tap('Controleren');
      await told('Kies een datum.');
      // summer time begins in this night, and skips half past two
      await fill('Van', '02:30');
      await fill('Tot', '06:00');
      await fill('Datum', '2037-03-29');
      await fill('Toelichting', 'Vroege vlucht');
      await loseConnection(sanne);
      await tap('Controleren');
      await told('Er is geen verbinding');
      await findConnection(sanne);
      deepStrictEqual(await screen.locator('.picker-value').allTextContents(), [
        'Zo 29-03-2037',
        '03:30',
        '06:00',
      ]);
    });

    await step('the check reads as the form, and leads back to it', async () => {
      await go('Controleren', 'Klopt alles?');
      await see(/Zo 29-03-2037\s+03:30.*06:00/);
      await go('Wijzigen', 'Verlof aanvragen');
      await choose('Periode');
      await fill('Einddatum', '2037-03-30');
      await go('Controleren', 'Klopt alles?');
      await see('Vroege vlucht');
    });

    await step('she sends it once, and hears the decision', async () => {
      await screen.getByRole('button', { name: 'Versturen' }).dblclick();
      await told('Je verlofaanvraag is verzonden');
      await row(/Zo 29-03-2037\s+03:30.*Ma 30-03-2037 06:00/).waitFor();
      await settled(sanne);
      await toOverview();
      await badge('Mijn verlof').waitFor();
      await go('Je verlof van 29 t/m 30 maart is goedgekeurd', 'Verlofaanvraag');
      await screen.locator('.tag', { hasText: 'Goedgekeurd' }).waitFor();
      await toOverview();
    });

    await step('she withdraws an open request; Back keeps the tab', async () => {
      await go('Mijn verlof', 'Mijn verlof');
      await row('Aangevraagd').click();
      await tap('Aanvraag intrekken');
      await confirm();
      await told('Je verlofaanvraag is ingetrokken');
      await row('Ingetrokken').waitFor();
      await settled(sanne);
      await choose('Archief');
      await row('Verlopen').click();
      await see('Er is niet op tijd besloten');
      await go('Terug', 'Mijn verlof');
      await row('Elders afgehandeld').waitFor();
      await toOverview();
    });

    await step('extra hours are checked, saved and withdrawn', async () => {
      await go('Extra beschikbaarheid', 'Extra beschikbaarheid');
      await go('Toevoegen', 'Extra werken');
      await fill('Datum', '2037-12-31');
      await fill('Van', '18:00');
      await tap('Doorgeven');
      await told('Starttijd mag niet na de eindtijd liggen.');
      await choose('Hele dag');
      await tap('Doorgeven');
      await told('Jouw extra beschikbaarheid is opgeslagen');
      await row(/Do 31-12-2037\s+Hele dag/).click();
      await tap('Beschikbaarheid intrekken');
      await confirm();
      await told('Je extra beschikbaarheid is ingetrokken');
      await row('13:00').waitFor();
      deepStrictEqual(await row('31-12-2037').count(), 0);
      await toOverview();
    });

    await step('without a connection the counts stay, and a list offers to try again', async () => {
      await loseConnection(sanne);
      await go('Roosters', 'Roosters');
      await see('Laden is niet gelukt');
      await toOverview();
      await badge('Verzoeken van collega’s').waitFor();
      await go('Mijn verlof', 'Mijn verlof');
      await see('Laden is niet gelukt');
      await findConnection(sanne);
      await tap('Opnieuw');
      await row('29-03-2037').waitFor();
      await toOverview();
    });

    await step('leave of a store that went over to the job app leads there', async () => {
      await go(/^Alle \d+ bekijken/, 'Meldingen');
      await screen.locator('.row').nth(19).scrollIntoViewIfNeeded(); // it stands on the second page
      await screen.getByRole('button', { name: 'Je aanvraag voor verlof' }).nth(1).click();
      await see('Verlof regel je in de job-app');
      await go('Terug naar planning', /^Planning$/);
    });

    await step('the address of a request that is not hers shows a text', async () => {
      expectError(/status of 403/);
      await sanne.goto(new URL('/Velaro/LeaveRequestDetail?LeaveRequestId=9999', sanne.url()).href);
      await see('Deze verlofaanvraag is er niet, of is niet van jou.');
    });
  },
  quickManager,
);
