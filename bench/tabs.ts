import type { Page } from 'playwright-core';
import { comeIn, seeNews } from '../e2e/people';
import { measure } from './harness';
import { median, slowDown, timeToSight } from './inSight';

export const tabsOf = (page: Page) =>
  page.locator('.active-screen .bottom-bar-item > :last-child').allTextContents();

/** A walk from the first tab that takes every change between two tabs once. */
function everyChange([first, ...others]: string[]): string[] {
  if (others.length === 0) return [];
  const [second, ...rest] = others;
  return [second, ...everyChange(others), first, ...rest.flatMap((tab) => [tab, first])];
}

measure(
  'the slowest change between two tabs, to its frame, slowed 4×',
  '100 ms',
  async ({ phone, address }) => {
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
        const frame = { selector: '.active-screen .bottom-bar-item[aria-current]', text: to };
        const change = `${from} to ${to}`;
        times.set(change, [...(times.get(change) ?? []), await timeToSight(page, tap, frame)]);
        await page.waitForTimeout(800);
        from = to;
      }
    }
    return Math.max(...[...times.values()].map(median));
  },
);
