// What people do in many roads.
import type { Page } from 'playwright-core';

/** Signs in at the directory as one of the demonstration's people: `signIn(page, 'Sanne')`. */
export async function signIn(page: Page, name: string): Promise<void> {
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Inloggen' }).click();
  const directory = await opened;
  const closed = directory.waitForEvent('close');
  await directory.getByRole('link', { name }).click();
  await closed;
}

/** Out of reach of the server; the app's own files still load, as they do on a phone. */
export async function loseConnection(page: Page): Promise<void> {
  await page
    .context()
    .route(/\/(screenservices|moduleservices)\//, (route) => route.abort('internetdisconnected'));
}
export const findConnection = (page: Page) => page.context().unrouteAll({ behavior: 'wait' });
