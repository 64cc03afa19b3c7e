// The measures slow the page down until it is as slow as on one old phone, whichever machine they run on.
import type { Browser, Page } from 'playwright-core';
import { openPhone } from '../e2e/harness';

/** Milliseconds that the old phone's page takes for the piece of work. */
const onOldPhone = 450;

/** How many times as fast as the old phone this machine is, once `compareWithOldPhone` has looked. */
export let pace = 4;

/** Runs in a blank page. Like the app it reads an answer, sorts it and shows it as rows; it never changes with the app. */
function work() {
  const answer = JSON.stringify(
    Array.from({ length: 10_000 }, (_, i) => ({
      Id: i,
      Name: `Collega ${(i * 7919) % 10_000}`,
      Text: 'De levering staat in het magazijn, wie helpt met uitpakken? '.repeat(1 + (i % 3)),
    })),
  );
  const rows: { Id: number; Name: string; Text: string }[] = JSON.parse(answer);
  rows.sort((a, b) => a.Name.localeCompare(b.Name, 'nl'));
  const list = document.createElement('div');
  for (const { Id, Name, Text } of rows.slice(0, 500)) {
    const row = document.createElement('div');
    row.className = `row kind-${Id % 5}`;
    for (const [kind, text] of Object.entries({ title: Name, text: Text, time: String(Id) })) {
      const part = document.createElement('span');
      part.className = kind;
      part.textContent = text;
      row.append(part);
    }
    list.append(row);
  }
  document.body.replaceChildren(list);
  // the page works out its styles and places anew each time
  for (let width = 390; width > 386; width--) {
    list.className = `width-${width}`;
    list.style.width = `${width}px`;
    if (!list.offsetHeight) throw new Error('nothing is shown');
  }
}
const style = `
  .row { display: flex; gap: 12px; padding: 10px 16px; font: 16px / 1.4 sans-serif; }
  .row > .text { flex: 1; min-width: 0; }
  .row > .title { font-weight: 600; }
  .row + .row { border-top: 1px solid; }
  .kind-1 .title, .kind-3 .time { color: #555; }
  [class*='width-'] .row > :last-child { color: #777; }`;

/**
 * Milliseconds that the page's own thread spends on this kind of work while `act` runs. Other work on the machine
 * hardly changes them.
 */
export async function timeSpent(
  page: Page,
  kind: 'TaskDuration' | 'RecalcStyleDuration',
  act: () => Promise<unknown>,
): Promise<number> {
  const browser = await page.context().newCDPSession(page);
  await browser.send('Performance.enable', { timeDomain: 'threadTicks' });
  const spent = async () => {
    const { metrics } = await browser.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === kind)!.value;
  };
  const before = await spent();
  await act();
  const time = (await spent()) - before;
  await browser.detach();
  return time;
}

/** Sets `pace`, by the middle of many runs. */
export async function compareWithOldPhone(browser: Browser): Promise<void> {
  const phone = await openPhone(browser);
  const page = await phone.newPage();
  await page.setContent(`<!doctype html><style>${style}</style>`);
  const times: number[] = [];
  for (let run = 0; run < 20; run++)
    times.push(await timeSpent(page, 'TaskDuration', () => page.evaluate(work)));
  await phone.close();
  const compiled = times.slice(5).sort((a, b) => a - b);
  pace = onOldPhone / compiled[7];
}
