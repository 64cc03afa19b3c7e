// Looking at a screen and touching it, whichever it is.
import type { FileChooser, Page } from 'playwright-core';

type Words = string | RegExp;

export const screen = (page: Page) => page.locator('.active-screen');
/** What lies on top: a layer over the screen, or else the screen itself. */
export const inFront = (page: Page) =>
  page.locator('.active-screen, .active-screen :is(.overlay, .layout):not([inert], [inert] *)').last();

/** Ends when the screen before has gone. */
export const settled = (page: Page) => page.locator('.screen').nth(1).waitFor({ state: 'detached' });
/** Waits for the screen with this title; a pattern may be a part of it. */
export async function screenOf(page: Page, title: Words): Promise<void> {
  await screen(page).getByRole('heading', { name: title, exact: true, level: 1 }).waitFor();
  await settled(page);
}

export const button = (page: Page, name: Words) => screen(page).getByRole('button', { name, exact: true });
export const rowOf = (page: Page, text: Words) => screen(page).locator('.row', { hasText: text });
export const segment = (page: Page, text: Words) => screen(page).locator('.segment', { hasText: text });
export const card = (page: Page, text: string) => screen(page).locator('article.post', { hasText: text });
/** A message that the app shows over the screen; a tap closes it. */
export const message = (page: Page, text: Words) =>
  page.locator('.message:not([aria-hidden])', { hasText: text });
export const sees = (page: Page, text: Words) => inFront(page).getByText(text).first().waitFor();

/** The one button with just this name. */
export const press = (page: Page, name: Words) => button(page, name).click();
/** The first button in front that has these words in its name. */
export const tap = (page: Page, name: Words) => inFront(page).getByRole('button', { name }).first().click();
/** An option of the sheet that is open. */
export const choose = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
/** Presses a button, and its namesake in the sheet that asks whether that was meant. */
export async function confirm(page: Page, name: string, option = name): Promise<void> {
  await press(page, name);
  await choose(page, option);
}
/** The browser's own, on a screen that stays. */
export const pressBack = (page: Page) => page.evaluate(() => history.back());
export async function closeWithBack(page: Page, sheet: string): Promise<void> {
  const open = page.getByRole('dialog', { name: sheet });
  await open.waitFor();
  await pressBack(page);
  await open.waitFor({ state: 'hidden' });
}
/** An option of the open sheet that asks the phone for files, and the files that it is given. */
export async function pick(page: Page, option: string, files: Parameters<FileChooser['setFiles']>[0]) {
  const chooser = page.waitForEvent('filechooser');
  await choose(page, option);
  await (await chooser).setFiles(files);
}

/** Taps a tab of the bottom bar and waits until it shows. */
export async function openTab(page: Page, name: string): Promise<void> {
  const tab = screen(page).getByRole('navigation').getByRole('button', { name });
  await tab.click();
  await tab.and(page.locator('[aria-current]')).waitFor();
  await settled(page);
}
