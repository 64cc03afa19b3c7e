import type { Page } from 'playwright-core';
import { comeIn, seeNews } from '../e2e/people';
import { type Bench, measure } from './harness';
import { median, slowDown, timeToSight } from './inSight';

export const tabsOf = (page: Page) =>
  page.locator('.active-screen .bottom-bar-item > :last-child').allTextContents();

/** A walk from the first tab that takes every change between two tabs once. */
function everyChange([first, ...others]: string[]): string[] {
  if (others.length === 0) return [];
  const [second, ...rest] = others;
  return [second, ...everyChange(others), first, ...rest.flatMap((tab) => [tab, first])];
}

/** Milliseconds from the tap on a tab to the thing on its screen. */
async function slowestChange({ phone, address }: Bench, thing: string): Promise<number> {
  const page = await phone();
  await page.goto(address);
  await comeIn(page, 'Sanne');
  const tabs = await tabsOf(page);
  await slowDown(page);
  const times = new Map<string, number[]>();
  // each walk after a new start, so that the first visit of a tab counts too
  for (let run = 0; run < 3; run++) {
    await page.goto(address);
    await seeNews(page);
    await page.waitForTimeout(3000);
    let from = tabs[0];
    for (const to of everyChange(tabs)) {
      const tap = () => page.getByRole('navigation').getByRole('button', { name: to }).click();
      const current = `.bottom-bar-item:nth-child(${tabs.indexOf(to) + 1})[aria-current]`;
      const change = `${from} to ${to}`;
      const seen = { selector: `.active-screen:has(${current}) ${thing}` };
      times.set(change, [...(times.get(change) ?? []), await timeToSight(page, tap, seen)]);
      await page.waitForTimeout(800);
      from = to;
    }
  }
  return Math.max(...[...times.values()].map(median));
}

measure(
  'the slowest change between two tabs, to its header and bar, page slowed',
  '100 ms',
  (bench) => slowestChange(bench, '.bottom-bar-item[aria-current]'),
  { with: 'the first line of its content', take: (bench) => slowestChange(bench, '.content .row-title') },
);
