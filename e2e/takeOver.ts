// What the roads and measures about taking over a shift do again and again.
import type { Page } from 'playwright-core';
import { openTab, settled } from './people';

/** The screen in view, once the one before it has gone. */
export async function screenOf(page: Page, title: string) {
  await page.locator('.active-screen').getByRole('heading', { name: title, exact: true, level: 1 }).waitFor();
  await settled(page);
}

export const press = (page: Page, name: string | RegExp) =>
  page.locator('.active-screen').getByRole('button', { name, exact: true }).click();

/** Presses a button, and its namesake in the sheet that asks whether that was meant. */
export async function confirm(page: Page, button: string, choice = button) {
  await press(page, button);
  await page.getByRole('dialog').getByRole('button', { name: choice, exact: true }).click();
}

export async function toPlanning(page: Page) {
  await openTab(page, 'Planning');
  await screenOf(page, 'Planning');
}

/** From any screen with the bottom bar to one of the planning's lists, and to one of its tabs. */
export async function toList(page: Page, entry: string, tab?: string) {
  await toPlanning(page);
  await press(page, entry);
  await screenOf(page, entry);
  if (tab) await page.locator('.segment', { hasText: new RegExp(`^${tab}`) }).click();
}
