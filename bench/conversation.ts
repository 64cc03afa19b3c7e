// The open conversation, on an old phone with 10,000 messages of it.
import type { Page } from 'playwright-core';
import { settled } from '../e2e/screen';
import { fieldOf, goBack, openChatTab, openConversation, sendButtonOf } from '../e2e/talking';
import { longName, newestText, withFullChat } from './fullChat';
import { type Bench, measure } from './harness';
import { lookFor, median, momentOf, slowDown, slowsAll, timeToSight } from './inSight';

/**
 * The newest message comes first in the DOM: the first child of the first page.
 */
const newest = '.active-screen .chat-page:first-child > :first-child .bubble';
/** Lets the work behind the last step end. */
const rest = (page: Page) => page.waitForTimeout(700);

/**
 * Expects the list on the screen and leaves the conversation open after the fifth run, which
 * sending() then writes in.
 */
async function opening(page: Page): Promise<number> {
  const times = [];
  for (let run = 0; run < 5; run++) {
    if (run > 0) await goBack(page);
    await rest(page);
    const row = page.locator('.conversation-row', { hasText: longName });
    times.push(await timeToSight(page, () => row.click(), { selector: newest, text: newestText }));
    await settled(page);
  }
  return median(times);
}

/** Around the twentieth page. */
async function paging(page: Page): Promise<number> {
  const times = [];
  for (let n = 1; n <= 22; n++) {
    // Press n brings page n + 1, so the selector matches nothing until that page is there. This
    // holds only in a conversation that still shows its first page alone.
    const sight = { selector: `.chat-page:nth-child(${n + 1}) > :first-child .bubble-foot` };
    await page.locator('.load-more').scrollIntoViewIfNeeded();
    if (n >= 18) await rest(page);
    times.push(await timeToSight(page, () => page.locator('.load-more').click(), sight));
  }
  // The first 17 presses only build up the length, without a rest between them. Presses 18 to 22
  // are the five that count.
  return median(times.slice(17));
}

async function typing(page: Page): Promise<number> {
  const times = [];
  const words = 'de lampen staan klaar';
  await fieldOf(page).focus();
  for (let n = 1; n <= words.length; n++) {
    // The copy beside the field must hold all that has been typed so far: after the second key,
    // data-text is "de". The field has to be empty at the start.
    const sight = { selector: `.composer-copy[data-text="${words.slice(0, n)}"] + textarea` };
    times.push(await timeToSight(page, () => page.keyboard.press(words[n - 1]), sight));
  }
  return median(times);
}

async function sending(sanne: Page, jamila: Page) {
  const [own, other, tick]: number[][] = [[], [], []];
  for (let run = 0; run < 9; run++) {
    // The run's number keeps the bubble of the run before from passing for this one.
    const text = `Lamp ${run} staat klaar`;
    await fieldOf(sanne).fill(text);
    await rest(sanne);
    // All three watch before the click, so that no sight is missed. They are set up one after
    // another because each lookFor overwrites window.inSight; the handle it answers keeps its own
    // promise, so two can run on Sanne's page.
    const watching = [
      await lookFor(sanne, { selector: newest, text }),
      await lookFor(jamila, { selector: newest, text }),
      await lookFor(sanne, { selector: `${newest}:has(.read)`, text }),
    ];
    const began = await momentOf(sanne, () => sendButtonOf(sanne).click());
    const [here, there, read] = await Promise.all(watching.map((seen) => seen()));
    own.push(here - began);
    other.push(there - began);
    // The tick counts from the moment Jamila sees the message, not from Send. With Send at 1000,
    // own bubble at 1040, hers at 1090 and tick at 1200, the figures are 40, 90 and 110.
    tick.push(read - there);
  }
  return { own: median(own), other: median(other), tick: median(tick) };
}

/**
 * The order matters: Jamila has the conversation open before Sanne sends, so that messages are
 * read as they come. Sanne opens it afresh before paging, and typing comes last, with the added
 * pages loaded.
 */
const takeAll = (bench: Bench) =>
  withFullChat(bench, async ({ sanne, colleague }) => {
    const jamila = await colleague();
    for (const page of [sanne, jamila]) await openChatTab(page);
    await openConversation(jamila, longName);
    for (const page of [sanne, jamila]) await slowDown(page);
    const open = await opening(sanne);
    const sent = await sending(sanne, jamila);
    await goBack(sanne);
    await openConversation(sanne, longName);
    return { open, ...sent, page: await paging(sanne), key: await typing(sanne) };
  });

// filling two phones takes long, so one visit serves all figures, and another those of the whole browser
const taken = new Map<boolean, ReturnType<typeof takeAll>>();
/**
 * Keeps the promise rather than its result, so a figure asked for during the visit joins it. A
 * visit that fails stays in the map too, and fails the other figures of its kind.
 */
const figure = (name: keyof Awaited<ReturnType<typeof takeAll>>) => async (bench: Bench) => {
  const visit = taken.get(slowsAll()) ?? takeAll(bench);
  taken.set(slowsAll(), visit);
  return (await visit)[name];
};

measure('conversation: a tap to its newest message, page slowed', '250 ms', figure('open'));
measure('conversation: the twentieth page more, page slowed', '150 ms', figure('page'));
measure('conversation: a key with 500 messages loaded, page slowed', '30 ms', figure('key'));
measure('conversation: Send to the own bubble, page slowed', '80 ms', figure('own'));
measure("conversation: Send to the colleague's screen, page slowed", '120 ms', figure('other'));
measure('conversation: read there to the double tick, page slowed', '150 ms', figure('tick'));
