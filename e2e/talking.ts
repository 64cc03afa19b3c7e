// An open conversation, as its road and its measures need it.
import type { Page } from 'playwright-core';
import { openTab, screen, settled } from './screen';

/**
 * The exact name keeps out other text fields whose label merely contains this word.
 */
export const fieldOf = (page: Page) => screen(page).getByRole('textbox', { name: 'Bericht', exact: true });
export const sendButtonOf = (page: Page) =>
  page.locator('.active-screen .chat-composer').getByRole('button', { name: 'Versturen' });
/**
 * Finds the whole line by the text in its bubble, so that callers can look for the status icon in
 * it. A string matches as a part and in either case, so a short text may find more than one line.
 */
export const lineOf = (page: Page, text: string | RegExp) =>
  page.locator('.active-screen .chat-line').filter({ has: page.locator('.bubble-text', { hasText: text }) });

export async function openChatTab(page: Page): Promise<void> {
  await openTab(page, 'Chat');
  await page.locator('.conversation-row').first().waitFor();
}

export async function openConversation(page: Page, name: string): Promise<void> {
  await page
    .locator('.conversation-row')
    .filter({ has: page.locator('.row-title', { hasText: name }) })
    .click();
  await page.locator('.chat-line').first().waitFor();
  await settled(page);
}

export async function goBack(page: Page): Promise<void> {
  await page.locator('.conversation').getByRole('button', { name: 'Terug' }).click();
  await page.locator('.conversation-row').first().waitFor();
  await settled(page);
}

/**
 * An empty field shows its placeholder again, which means that the app has taken the text over. It
 * says nothing about delivery: on a slow line the next text can be written while this one is
 * pending.
 */
export async function say(page: Page, text: string): Promise<void> {
  await fieldOf(page).fill(text);
  await sendButtonOf(page).click();
  await fieldOf(page).and(page.locator(':placeholder-shown')).waitFor();
}

export async function sendAttachment(page: Page): Promise<void> {
  const step = page.locator('.attachment-step');
  await step.getByRole('button', { name: 'Versturen' }).click();
  await step.waitFor({ state: 'detached' });
}
