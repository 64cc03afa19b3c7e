/*
 * Measures the news screen on a server with a full feed: how soon it shows, what moves, how
 * smoothly it scrolls and how fast the server answers. The measures bring the page to a starting
 * point first and slow it or its answers after that, so that the way there is quick and not
 * counted. Times are in milliseconds and are divided by 1000 where the goal is in seconds.
 * Repeated runs are summed up by their median, so that one hiccup does not decide.
 */
import type { Page } from 'playwright-core';
import { FeedViewType } from '#app/feed/Feed_MCS/staticLists';
import { GetFeedsForUserInSession } from '#app/feed/Feed_MCW/list/serverActions';
import { nullDateTime } from '#app/platform';
import { ask } from '../e2e/people';
import { openTab } from '../e2e/screen';
import { withFullFeed } from './fullFeed';
import { measure } from './harness';
import { delayAnswers, median, slowDown, timeOfStart, timeToSight } from './inSight';
import { pace, timeSpent } from './oldPhone';

const tapNews = (page: Page) => page.getByRole('navigation').getByRole('button', { name: 'Nieuws' }).click();
const firstText = { selector: '.feed-post-text', text: 'Top gedaan' };

/**
 * The extra second lets requests that are still under way end before the next step is timed.
 */
async function leaveNews(page: Page) {
  await openTab(page, 'Documenten');
  await page.getByText('Gedeelde documenten').waitFor();
  await page.waitForTimeout(1000);
}

/** Every answer takes 300 ms, and no picture of a post is known yet. */
async function onSlowLine(page: Page) {
  // The session that delays the answers is also the one that empties the cache, here and later
  // through the returned function.
  const browser = await delayAnswers(page, 300);
  await browser.send('Network.clearBrowserCache');
  // a picture that has loaded can be told by a selector
  await page.evaluate(() =>
    document.addEventListener('load', ({ target }) => (target as Element).classList.add('loaded'), true),
  );
  await slowDown(page);
  return () => browser.send('Network.clearBrowserCache');
}

const postsIn = (page: Page) => page.locator('.feed-cards > div').count();
async function scrollThrough(page: Page, pages: number) {
  // Asked again and again by Playwright until it answers true. As long as there are too few cards
  // it jumps to the end, which makes the list fetch more, and answers nothing. For 27 pages it
  // waits for 270 cards. The browser cuts 1e9 down to the real end.
  await page.waitForFunction((posts) => {
    if (document.querySelectorAll('.feed-cards > div').length >= posts) return true;
    document.querySelector('.content')!.scrollTo(0, 1e9);
  }, pages * 10);
  await page.waitForTimeout(1000);
}

measure('news: warm start to the first post’s text, page slowed', '1 s', (bench) =>
  withFullFeed(bench, async ({ address, enter }) =>
    timeOfStart((await enter('Daan')).context(), address, firstText),
  ),
);

measure('news: the tab to its first page with pictures, 300 ms an answer', '1.5 s', (bench) =>
  withFullFeed(bench, async ({ enter }) => {
    const page = await enter('Daan');
    // Load events do not bubble, so `onSlowLine` listens on the document in the capture phase.
    // That also catches pictures that are added later, and the `.loaded` in the selector below
    // depends on it.
    const forgetPictures = await onSlowLine(page);
    const times: number[] = [];
    for (let run = 0; run < 5; run++) {
      await leaveNews(page);
      // Needed in every run: pictures from the run before would otherwise come out of the cache
      // and skip the delay.
      await forgetPictures();
      const whole = {
        selector: '.post:has(.post-strip img.loaded):has(.avatar img.loaded)',
        text: '7 Vorjes',
      };
      times.push(await timeToSight(page, () => tapNews(page), whole));
    }
    return median(times) / 1000;
  }),
);

measure('news: what moves while pages and pictures load', '50 ‰', (bench) =>
  withFullFeed(bench, async ({ enter }) => {
    const page = await enter('Daan');
    await leaveNews(page);
    await onSlowLine(page);
    // Watches from before the tap, so that the shifts of the first page count too. The list is put
    // on `window` because a later call into the page has to find it again.
    await page.evaluate(() => {
      const shifts: PerformanceEntry[] = [];
      new PerformanceObserver((list) => shifts.push(...list.getEntries())).observe({ type: 'layout-shift' });
      Object.assign(window, { shifts });
    });
    await tapNews(page);
    await page.locator('.post-strip img.loaded').first().waitFor();
    // Small steps with pauses let posts and pictures arrive while the list is in sight, up to
    // three pages of ten.
    while ((await postsIn(page)) < 30) {
      await page.locator('.content').evaluate((list) => list.scrollBy(0, 300));
      await page.waitForTimeout(300);
    }
    // The shift values are fractions, so a sum of 0.05 becomes 50 ‰.
    return 1000 * (await page.evaluate<number>('shifts.reduce((sum, { value }) => sum + value, 0)'));
  }),
);

measure('news: the list’s end to the thirtieth page, page slowed', '250 ms', (bench) =>
  withFullFeed(bench, async ({ enter }) => {
    const page = await enter('Daan');
    // With 27 pages loaded and one more for each key press, the five runs load pages 28 to 32, and
    // the thirtieth is in the middle.
    await scrollThrough(page, 27);
    await slowDown(page);
    // a jump to the end, from which the first new card is brought into sight
    await page.evaluate(() =>
      addEventListener('keydown', () => {
        const list = document.querySelector('.content')!;
        const cards = list.querySelector('.feed-cards')!;
        // Taken before the scroll, so it is the index of the first card still to come: with 270
        // cards, `children[270]` is the 271st.
        const { length } = cards.children;
        const growing = new MutationObserver(() => {
          cards.children[length].scrollIntoView({ block: 'center' });
          growing.disconnect();
        });
        // Has to watch before the list scrolls, or cards that come quickly could be missed. It
        // stops after the first addition, and the next key press makes a new one.
        growing.observe(cards, { childList: true });
        list.scrollTo(0, 1e9);
      }),
    );
    const times: number[] = [];
    for (let run = 0; run < 5; run++) {
      // Counted anew for each run, as the list has grown. `nth-child` counts from 1, so after 270
      // cards this is number 271.
      const next = { selector: `.feed-cards > :nth-child(${(await postsIn(page)) + 1}) .feed-post-title` };
      times.push(await timeToSight(page, () => page.keyboard.press('x'), next));
      // Lets the new page come to rest, so that its work does not weigh on the next run.
      await page.waitForTimeout(1000);
    }
    return median(times);
  }),
);

measure('news: frames that a scroll through 500 posts drops, page slowed', '10 %', (bench) =>
  withFullFeed(bench, async ({ enter }) => {
    const page = await enter('Daan');
    await scrollThrough(page, 50);
    await slowDown(page);
    return page.evaluate(
      () =>
        new Promise<number>((done) => {
          const list = document.querySelector('.content')!;
          const began = performance.now();
          const frame = 1000 / 60;
          let frames = 0;
          // Goes up from the end, where `scrollThrough` has left the list. The distance follows
          // the time since the last frame: after 50 ms it is 75 pixels, so dropped frames do not
          // slow the swipe.
          function next(now: number) {
            frames += 1;
            // a steady swipe, however many frames it gets
            list.scrollBy(0, -1500 * Math.min((now - last) / 1000, 1));
            last = now;
            // After ten seconds the frames that came are set against 60 a second: 540 frames fill
            // 9,000 of 10,000 ms, which makes 10 %. A faster screen would come out below zero and
            // is held at 0.
            if (now - began < 10_000) requestAnimationFrame(next);
            else done(100 * Math.max(1 - (frames * frame) / (now - began), 0));
          }
          let last = began;
          requestAnimationFrame(next);
        }),
    );
  }),
);

/** Runs in the page: always the same 400 steps, however long they take. */
const scrollBySteps = (step: number) =>
  new Promise<void>((done) => {
    // Steps are counted instead of time, so that a slow machine does the same work as a fast one
    // and the times can be compared.
    const list = document.querySelector('.content')!;
    let steps = 0;
    function next() {
      list.scrollBy(0, step);
      steps += 1;
      if (steps < 400) requestAnimationFrame(next);
      else done();
    }
    requestAnimationFrame(next);
  });

// the frames waver with all that the machine does, this hardly: a selector that has become dear shows here
measure('news: an old phone’s work on styles in a scroll past 10,000 pixels', '400 ms', (bench) =>
  withFullFeed(bench, async ({ enter }) => {
    const page = await enter('Daan');
    await scrollThrough(page, 50);
    const times: number[] = [];
    // Starts upwards because the list is at its end. 400 steps of 25 are 10,000 pixels, and each
    // run goes back over the way of the run before.
    for (const step of [-25, 25, -25, 25, -25])
      times.push(await timeSpent(page, 'RecalcStyleDuration', () => page.evaluate(scrollBySteps, step)));
    // This page is not slowed; its time is multiplied instead. At a pace of 4, 100 ms here stand
    // for 400 ms on the old phone.
    return pace * median(times);
  }),
);

measure('news: Back to the same place on the thirtieth page, page slowed', '200 ms', (bench) =>
  withFullFeed(bench, async ({ enter }) => {
    const page = await enter('Daan');
    await scrollThrough(page, 30);
    await slowDown(page);
    const title = page.locator('.feed-cards .feed-post-title').nth(2);
    const post = { selector: '.feed-cards .feed-post-title', text: await title.innerText() };
    const times: number[] = [];
    for (let run = 0; run < 5; run++) {
      await page.getByRole('button', { name: post.text, exact: true }).click();
      // The opened post has to be complete, which this text tells only for a post without
      // reactions. Its loading would otherwise run on into the timed way back.
      await page.getByText('Nog geen reacties').waitFor();
      await page.waitForTimeout(1000);
      times.push(await timeToSight(page, () => page.getByRole('button', { name: 'Terug' }).click(), post));
      await page.waitForTimeout(1000);
    }
    return median(times);
  }),
);

measure('news: the server’s slowest page of 5,000 posts', '20 ms', (bench) =>
  withFullFeed(bench, async ({ enter }) => {
    // 5040 times six hours is 1,260 days before now.
    const lastPage = new Date(Date.now() - 5040 * 6 * 3_600_000).toISOString();
    const figures: number[] = [];
    for (const name of ['Daan', 'Jamila', 'Ruben']) {
      const page = await enter(name);
      await leaveNews(page);
      for (const { Id: FeedViewTypeId } of FeedViewType.rows)
        for (const MaximumUpdatedOn of [nullDateTime, lastPage]) {
          // Each person, view and date gets a median of its own over fifteen runs. The measure
          // returns the highest of those, so one slow combination is enough to miss the goal, but
          // one slow answer is not.
          const times: number[] = [];
          for (let run = 0; run < 15; run++) {
            const since = performance.now();
            await ask(page, GetFeedsForUserInSession, { FeedViewTypeId, MaximumUpdatedOn });
            times.push(performance.now() - since);
          }
          figures.push(median(times));
        }
    }
    return Math.max(...figures);
  }),
);
