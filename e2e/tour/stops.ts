// What the stops of a tour do again and again.
import type { Page } from 'playwright-core';
import { screen, sees, tap } from '../screen';

/** A screen's name, with after a comma what shows on it; and how one gets there from the stop before. */
export type Stops = Record<string, (page: Page) => Promise<unknown>>;

export const open = (page: Page, address: string) =>
  page.goto(new URL(`/Velaro/${address}`, page.url()).href);
export const dialog = (page: Page) => page.getByRole('dialog').last().waitFor();
/** Taps these buttons, each of which leads to another screen. */
export async function go(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) {
    const left = await screen(page).elementHandle();
    await tap(page, name);
    await page.waitForFunction((before) => !before?.isConnected, left);
  }
}
/** A stop behind these buttons, which is there when it shows this text. */
export const behind =
  (names: (string | RegExp)[], text: string | RegExp) =>
  async (page: Page): Promise<void> => {
    await go(page, ...names);
    await sees(page, text);
  };
export async function closeSheet(page: Page) {
  await page.touchscreen.tap(100, 20);
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
}
export async function closeLayer(page: Page) {
  const layers = page.locator('.popup-panel.open');
  const count = await layers.count();
  await layers.last().locator('.header-button').first().click();
  await layers.nth(count - 1).waitFor({ state: 'detached' });
}
