// Whether what is on the screen can be read, and used with a screen reader.
import axe from 'axe-core';
import type { Page } from 'playwright-core';

/** Nothing is loading or moving any more, but for what turns without end or shows after a long wait. */
export const atRest = (page: Page) =>
  page.waitForFunction(
    () =>
      document.querySelectorAll('.screen, .skeleton:not(.gallery-tools ~ * *)').length === 1 &&
      document.getAnimations().every(({ playState, effect }) => {
        const { iterations, delay = 0 } = effect?.getTiming() ?? {};
        return playState !== 'running' || iterations === Infinity || delay > 1000;
      }),
  );

async function graveFindings(page: Page, options: axe.RunOptions): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  return page.evaluate(async (given) => {
    const { violations } = await axe.run({ ...given, resultTypes: ['violations'], preload: false });
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) => nodes.map((node) => `${id}: ${node.html}\n${node.failureSummary}`));
  }, options);
}

/** An icon is a word in a typeface of its own, which a screen reader would read out. */
const spokenIcons = (page: Page) =>
  page
    .locator('.icon:not([aria-hidden=true], [aria-hidden=true] *, [role=img], [role=img] *)')
    .evaluateAll((icons) => icons.map((icon) => `a spoken icon: ${icon.outerHTML}`));

async function turn(page: Page, colorScheme: 'light' | 'dark') {
  await page.emulateMedia({ colorScheme });
  await page.locator(colorScheme === 'dark' ? 'html.dark' : 'html:not(.dark)').waitFor();
  await atRest(page);
}

/** What is wrong in either theme; the dark one differs in its colours only. */
export async function inspect(page: Page): Promise<string[]> {
  await atRest(page);
  const inLight = [...(await graveFindings(page, {})), ...(await spokenIcons(page))];
  await turn(page, 'dark');
  const inDark = await graveFindings(page, { runOnly: ['color-contrast', 'link-in-text-block'] });
  await turn(page, 'light');
  return [...inLight, ...inDark.map((finding) => `in the dark, ${finding}`)];
}
