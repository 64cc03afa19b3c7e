// Measures: what the app's speed is, each with its goal. A feature adds files `….ts` and, for work inside the page,
// `….page.ts`.
import { join } from 'node:path';
import type { Browser, Page } from 'playwright-core';
import { openPhone } from '../e2e/harness';
import type { Line } from '../e2e/line';

export interface Bench {
  address: string;
  /** A new phone with a page that is still blank. */
  phone(line?: Line): Promise<Page>;
  /** Runs a function of a `….page.ts` file in a page that holds the phone's open store, without the app. */
  store(page: Page): Promise<(step: string, ...inputs: unknown[]) => Promise<number>>;
}
type Take = (bench: Bench) => Promise<number>;
interface Measure {
  name: string;
  goal: string;
  take: Take;
  /** What the figure leaves out is in this one, which is printed beside it. */
  whole?: { with: string; take: Take };
}

export const measures: Measure[] = [];
/**
 * `measure('store page of 25 rows', '5 ms', async ({ phone }) => …)` answers the figure in the goal's unit. The name
 * says what the figure leaves out.
 */
export const measure = (name: string, goal: string, take: Take, whole?: Measure['whole']) =>
  void measures.push({ name, goal, take, whole });

/** The pages of `inPage.ts` and its own build, which the server knows nothing about. */
const folder = '/bench/';

export function benchOn(browser: Browser, address: string, built: string): Bench {
  return {
    address,
    phone: async (line) => (await openPhone(browser, line)).newPage(),
    async store(page) {
      const blank = `${address}${folder}`;
      await page.context().route(`${blank}**`, (route) => {
        const file = new URL(route.request().url()).pathname.slice(folder.length);
        if (file) return route.fulfill({ path: join(built, file) });
        return route.fulfill({ contentType: 'text/html', body: '<!doctype html>' });
      });
      await page.goto(blank);
      const script = `${blank}bench.js`;
      await page.evaluate(async (from) => (await import(from)).openStore(), script);
      return (step, ...inputs) =>
        page.evaluate(async ([from, name, given]) => (await import(from)).steps[name](...given), [
          script,
          step,
          inputs,
        ] as const);
    },
  };
}
