/*
 * Walks requests to take over a shift from the applicant to colleagues and on to a manager, with
 * each person on a phone of their own. What one does is checked on the phones of the others, by
 * badges, notifications and the status in their lists. The first request goes through the screens
 * in full; the later ones are set up by direct calls and pick up at the point that matters. The
 * steps share the pages and the requests already made, so they can't be reordered: counts near the
 * end include what earlier steps left behind.
 */
import type { Page, Route } from 'playwright-core';
import { demoUsers } from '#server/users/demo';
import { road } from './harness';
import { comeIn, findConnection, loseConnection } from './people';
import { confirm, message, press, rowOf, screenOf, sees } from './screen';
import { askToTakeOver, toList, toPlanning } from './takeOver';

const [inbox, mine, managing] = ['Verzoeken van collega’s', 'Mijn overnameverzoeken', 'Overnames beoordelen'];

const back = (page: Page) => press(page, 'Terug');

/** On the overview: the count at an entry, and how many kinds of news the bottom bar shows. */
async function badges(page: Page, entry: string, atEntry: number, inBar: number) {
  const places = [
    [rowOf(page, entry), atEntry],
    [page.locator('.active-screen .bottom-bar-item', { hasText: 'Planning' }), inBar],
  ] as const;
  for (const [place, count] of places) {
    // The place itself comes first, or a missing badge would also pass on a screen that hasn't
    // been drawn yet.
    await place.waitFor();
    // The whole text has to match, so that an expected 1 doesn't accept 10 or 21. For a count of 0
    // there must be no badge at all.
    if (count) await place.locator('.badge', { hasText: new RegExp(`^${count}$`) }).waitFor();
    else await place.locator('.badge').waitFor({ state: 'detached' });
  }
}

async function tapNotification(page: Page, text: string, screen = 'Overnameverzoek') {
  await page.locator('.planning-notifications').getByText(text).click();
  await screenOf(page, screen);
}

async function listed(page: Page, entry: string, tab: string, day: string, status: string) {
  await toList(page, entry, tab);
  await rowOf(page, day).getByText(status).waitFor();
}

/** The server does what is asked, but the phone gives up on its answer: this once, and without the long wait. */
async function timesOut(page: Page, call: string, act: () => Promise<void>) {
  // The route passes the request on to the server but hands nothing back to the page. As the
  // promise is resolved with that of the fetch, it is fulfilled when the server has answered. One
  // request is caught, so a second try goes through as usual.
  const done = new Promise((over) => page.route(`**/*${call}`, (route) => over(route.fetch()), { times: 1 }));
  await page.evaluate((ending) => {
    const { open } = XMLHttpRequest.prototype;
    // Requests to other addresses pass through unchanged. The first that ends in the given name
    // puts the original open back, so one request gets the short wait.
    XMLHttpRequest.prototype.open = function (method: string, address: string) {
      open.call(this, method, address, true);
      if (!address.endsWith(ending)) return;
      XMLHttpRequest.prototype.open = open;
      // At loadstart the request has been sent, so this second replaces a timeout that the app set
      // before sending.
      this.onloadstart = () => {
        this.timeout = 1000;
      };
    };
  }, call);
  await act();
  // The server must be finished before the caller tries again; the retry then meets work that has
  // already been done.
  await done;
  await page.locator('.active-screen [aria-busy=true]').waitFor({ state: 'detached' });
  await message(page, 'verbinding').waitFor();
}

road('Daan has a shift taken over', async ({ phone, step, address, expectError }) => {
  const [daan, lotte, emre, naomi] = [
    await phone('Daan'),
    await phone('Lotte'),
    await phone('Emre'),
    await phone('Naomi'),
  ];
  // the night in which summer time ends
  const day = 'Zo 26-10-2036';
  // The clock goes back an hour during this shift: it lasts eight and a half hours, though the
  // times on the screen are seven and a half apart.
  const shift = 'zondag 26 oktober (01:30 tot 09:00)';

  await step('the applicant, two colleagues and a manager open the planning', async () => {
    for (const [name, page] of Object.entries({ Daan: daan, Lotte: lotte, Emre: emre, Naomi: naomi })) {
      await page.emulateMedia({ reducedMotion: 'reduce' }); // some seventy screens slide in
      await comeIn(page, name);
      await toPlanning(page);
    }
    // The starting point for the counts below: Lotte has no news yet.
    await badges(lotte, inbox, 0, 0);
  });
  await step('a refused or timed-out shift keeps what was filled in', async () => {
    await press(daan, 'Overname vragen');
    await screenOf(daan, 'Overname vragen');
    await daan.locator('#Input_StartTime').fill('01:30');
    await daan.locator('input[type=date]').fill('2036-10-26');
    await daan.getByLabel('Toelichting').fill('Ik verhuis dat weekend.');
    await press(daan, 'Collega’s kiezen');
    // The end time is still empty here, and the form must refuse that without losing the rest.
    await message(daan, 'Kies een eindtijd die na de begintijd ligt.').waitFor();
    await daan.locator('#Input_EndTime').fill('09:00');
    await timesOut(daan, 'Step1', () => press(daan, 'Collega’s kiezen'));
    // Two quick taps may open one screen only: a single step back must show the form again, with
    // its day.
    await daan.getByRole('button', { name: 'Collega’s kiezen' }).dblclick();
    await screenOf(daan, 'Collega’s kiezen');
    await daan.goBack();
    await sees(daan, day);
    await press(daan, 'Collega’s kiezen');
    await screenOf(daan, 'Collega’s kiezen');
  });
  await step('ticks outlast a search, a lost connection and an answer that does not come', async () => {
    await daan.getByRole('checkbox', { name: 'Lotte Kuiper' }).check();
    await daan.getByRole('searchbox').fill('KASSA');
    // The search hides Lotte while she stays ticked. Emre and Peter are added from the results and
    // Peter is taken out again, which leaves the two that the summary counts.
    await rowOf(daan, 'Lotte').waitFor({ state: 'detached' });
    await rowOf(daan, 'Emre').click();
    await rowOf(daan, 'Peter').click();
    await press(daan, 'Peter de Wit weghalen');
    await loseConnection(daan);
    await press(daan, 'Controleren');
    await daan.getByRole('alert').getByRole('button').waitFor();
    await findConnection(daan);
    // The choice is saved on the server although the phone hears nothing, so the next press sends
    // the same colleagues again.
    await timesOut(daan, 'UserStep2', () => press(daan, 'Controleren'));
    await press(daan, 'Controleren');
    await sees(daan, 'Collega’s (2)');
  });
  await step('he looks at both steps again, changes nothing, and sends it', async () => {
    await press(daan, 'Wijzigen Dienst');
    await screenOf(daan, 'Overname vragen');
    await sees(daan, day);
    // Going through both steps again without a change must neither clear the choice nor add to it:
    // the count stays at 2.
    await press(daan, 'Collega’s kiezen');
    await screenOf(daan, 'Collega’s kiezen');
    await press(daan, 'Controleren');
    await sees(daan, 'Collega’s (2)');
    await sees(daan, /01:30.*09:00/);
    const send = () => confirm(daan, 'Versturen naar collega’s', 'Versturen');
    // The first sending reaches the server and the second repeats it. The row must then still show
    // two colleagues who haven't answered, and not four.
    await timesOut(daan, 'SentToColleagues', send);
    await send();
    await message(daan, 'Je hebt een dienstovername verzoek verzonden').waitFor();
    await rowOf(daan, day).getByLabel('0 beschikbaar, 2 nog niet gereageerd').waitFor();
    await toPlanning(daan);
  });
  await step('Lotte is told, and is available', async () => {
    // One at the entry for the request, and one kind of news in the bar. Opening and answering it
    // brings both back to 0.
    await badges(lotte, inbox, 1, 1);
    await tapNotification(lotte, `Daan Visser vraagt of je de dienst van ${shift} wilt overnemen`);
    await sees(lotte, /01:30.*09:00/);
    await press(lotte, 'Beschikbaar');
    await sees(lotte, 'Beschikbaar voor overname');
    await back(lotte);
    await badges(lotte, inbox, 0, 0);
    await toList(lotte, inbox, 'Beschikbaar');
    await rowOf(lotte, day).locator('.icon-circle--shift-request-accepted').waitFor();
    await toPlanning(lotte);
  });
  await step('Emre finds it in his inbox, and is not', async () => {
    await toList(emre, inbox);
    await emre.getByRole('searchbox').fill('daan');
    // Being attached is enough, as the mark may be there for a screen reader without being
    // visible.
    await rowOf(emre, day).getByLabel('Nieuw').waitFor({ state: 'attached' });
    await rowOf(emre, day).click();
    await confirm(emre, 'Niet beschikbaar');
    await sees(emre, 'Niet beschikbaar voor overname');
    await back(emre);
    await screenOf(emre, inbox);
    await emre.locator('.segment', { hasText: 'Niet beschikbaar' }).click();
    await rowOf(emre, day).click();
    await screenOf(emre, 'Overnameverzoek');
    await back(emre);
    await screenOf(emre, inbox);
    // Coming back from a request must leave the list on the tab it was opened from, not on the
    // first one.
    await emre.getByRole('radio', { name: 'Niet beschikbaar', checked: true }).waitFor({ state: 'attached' });
  });
  await step('Daan reads the answers and sends it to one manager', async () => {
    await tapNotification(daan, `Lotte Kuiper kan je dienst van ${shift} overnemen`);
    await press(daan, /^1 Beschikbaar 1 Niet beschikbaar 0 Nog niet/);
    await daan.locator('section', { hasText: 'Niet beschikbaar (1)' }).getByText('Emre Yildiz').waitFor();
    await back(daan);
    await press(daan, 'Indienen bij leidinggevende');
    await daan.getByRole('checkbox', { name: 'Peter de Wit' }).check();
    await rowOf(daan, 'Naomi').click();
    // Ticking Naomi has to untick Peter, since a request goes to one manager.
    await daan.getByRole('checkbox', { name: 'Peter de Wit', checked: false }).waitFor();
    await press(daan, 'Controleren');
    await screenOf(daan, 'Controleren');
    await sees(daan, 'Naomi Plein');
    await press(daan, 'Indienen');
    await rowOf(daan, day).getByText('Bij leidinggevende').waitFor();
    await toPlanning(daan);
  });
  await step('Naomi gives the shift to Lotte, and both hear of it', async () => {
    // The bar counts kinds of news, not requests: this one is the first kind, and the other is
    // still there after she has decided, when the counts are 0 and 1.
    await badges(naomi, managing, 1, 2);
    await tapNotification(naomi, 'Daan Visser vraagt je de overname', 'Overname beoordelen');
    await rowOf(naomi, 'Lotte').click();
    await confirm(naomi, 'Goedkeuren');
    await sees(naomi, 'Niets te behandelen');
    await listed(naomi, managing, 'Behandeld', day, 'Goedgekeurd');
    await toPlanning(naomi);
    await badges(naomi, managing, 0, 1);

    await badges(lotte, inbox, 1, 1);
    await tapNotification(lotte, `Je neemt de dienst van Daan Visser op ${shift} over`);
    await sees(lotte, 'jij werkt deze dienst');
    await back(lotte);
    await badges(lotte, inbox, 0, 0);
    await listed(lotte, inbox, 'Beschikbaar', day, 'Jij neemt over');
    await tapNotification(daan, `Lotte Kuiper neemt je dienst van ${shift} over`);
    await daan.locator('section', { hasText: 'Overgenomen door' }).getByText('Lotte Kuiper').waitFor();
    await back(daan);
    await listed(daan, mine, 'Lopend', day, 'Goedgekeurd');
  });

  /** Another request of Daan's, for which Lotte is available, as far as Naomi's screen. */
  async function atManager(date: string) {
    // Emre is asked as well but doesn't answer, so a step can use him as someone for whom the
    // request is still open.
    const request = await askToTakeOver(daan, date, [demoUsers.lotte, demoUsers.emre]);
    await request.acceptBy(lotte);
    // Sending is left to the caller, who can first open screens that should notice it.
    return { send: () => request.sendTo(demoUsers.naomi) };
  }

  await step('she rejects the next one, and who has it open sees that', async () => {
    const request = await atManager('2036-12-31');
    await toList(emre, inbox);
    await rowOf(emre, 'Wo 31-12-2036').click();
    // An exact name, because 'Beschikbaar' would otherwise also match the button 'Niet
    // beschikbaar'.
    await emre.getByRole('button', { name: 'Beschikbaar', exact: true }).waitFor();
    await request.send();
    await badges(naomi, managing, 1, 2);
    await toList(naomi, managing);
    await rowOf(naomi, 'Wo 31-12-2036').click();
    await confirm(naomi, 'Afwijzen');
    await message(naomi, 'Je hebt de overname afgewezen').waitFor();

    // Emre's page hasn't been touched since he opened the request, so this text has to arrive by
    // itself.
    await emre.locator('.footer').getByText('Je kunt geen antwoord meer geven').waitFor();
    await toPlanning(lotte);
    await tapNotification(lotte, 'Het verzoek van Daan Visser voor de dienst van woensdag 31 december');
    await sees(lotte, 'Deze overname gaat niet door.');
    await back(lotte);
    await badges(lotte, inbox, 0, 0);
    await toPlanning(daan);
    // The scene was set from 09:00 to 15:00 UTC; in winter the Dutch clock is an hour ahead, hence
    // 10:00 to 16:00.
    await tapNotification(
      daan,
      'De overname van je dienst van woensdag 31 december (10:00 tot 16:00) is afgewezen',
    );
    await sees(daan, 'Deze overname gaat niet door.');
    await back(daan);
  });
  await step('Daan withdraws a third just before she approves it', async () => {
    const request = await atManager('2037-01-01');
    await request.send();
    await toList(naomi, managing);
    await rowOf(naomi, 'Do 01-01-2037').click();
    await rowOf(naomi, 'Lotte').click();
    await toList(daan, mine);
    await rowOf(daan, 'Do 01-01-2037').click();
    // This opens the question only. Daan's confirmation waits until Naomi's approval is under way.
    await press(daan, 'Verzoek intrekken');
    // The promise resolves with the route itself, and until continue() is called on it the
    // approval doesn't reach the server. The route has to be in place before she confirms.
    const onItsWay = new Promise<Route>((held) => naomi.route('**/*ManagerApprove', held));
    await confirm(naomi, 'Goedkeuren');
    const approval = await onItsWay;
    await daan.getByRole('button', { name: 'Intrekken', exact: true }).click();
    await message(daan, 'Je overnameverzoek is ingetrokken').waitFor();
    // Let go only after Daan has read that his request is withdrawn, so the server surely gets the
    // approval second and has to refuse it.
    await approval.continue();
    await message(naomi, 'Dit verzoek is intussen ingetrokken.').waitFor();
    await sees(naomi, 'Met dit verzoek zoekt de aanvrager niemand meer');
    await rowOf(daan, 'Do 01-01-2037').getByText('Ingetrokken').waitFor();
    await badges(lotte, inbox, 1, 1);
    await tapNotification(lotte, 'Daan Visser zoekt niemand meer voor de dienst van donderdag 1 januari');
    await sees(lotte, 'Met dit verzoek zoekt Daan Visser niemand meer.');
    await back(lotte);
    await badges(lotte, inbox, 0, 0);
  });
  await step('Jamila is warned about a young colleague', async () => {
    const jamila = await phone('Jamila');
    await comeIn(jamila, 'Jamila');
    await toList(jamila, managing);
    await rowOf(jamila, 'Emre').click();
    await rowOf(jamila, 'Mila').click();
    await sees(jamila, 'Deze collega is jonger dan 16.');
    // The warning belongs to the colleague who is chosen, so another choice must take it away.
    await rowOf(jamila, 'Daan').click();
    await jamila.getByText('Deze collega is jonger').waitFor({ state: 'detached' });
  });
  await step('a list that is out of reach offers to try again, also for its counts', async () => {
    await toList(lotte, inbox);
    await toPlanning(lotte);
    await loseConnection(lotte);
    await press(lotte, inbox);
    await screenOf(lotte, inbox);
    await lotte.locator('.failed').getByText('Er is geen verbinding').waitFor();
    await findConnection(lotte);
    await press(lotte, 'Opnieuw');
    // Three is what Lotte said yes to on this road: 26 October, 31 December and 1 January. The
    // retry must bring this count along with the list.
    await lotte.getByRole('radio', { name: 'Beschikbaar 3' }).waitFor({ state: 'attached' });
  });
  await step('the addresses of other people show a text and nothing else', async () => {
    expectError(/status of 403/);
    // The keys are the last part of the address, with the query where a screen needs one; the
    // values are part of the text that Lotte should get.
    const refused = {
      ShiftRequest_ManagerToHandle: 'Alleen een leidinggevende',
      'ShiftRequest_ManagerDetail?ShiftRequestId=1': 'niet voor jou bedoeld',
      'ShiftRequestDetail?ShiftRequestId=1': 'niet voor jou bedoeld',
    };
    for (const [screen, text] of Object.entries(refused)) {
      await lotte.goto(`${address}/Velaro/${screen}`);
      await lotte.locator('.empty').getByText(text).waitFor();
      // count() doesn't wait, so it is asked after the refusal has appeared. A name's avatar, a
      // button or a message beside it would give something away.
      if (await lotte.locator('.avatar, .footer button, .message').count())
        throw new Error(`${screen} shows more`);
    }
  });
});
