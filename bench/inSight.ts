// A measure ends with the first frame in which the thing is in sight: on the screen, and with nothing over it.
import type { Browser, BrowserContext, CDPSession, Page } from 'playwright-core';
import { pace } from './oldPhone';

/** An element by its selector, and a text that it must hold. */
export interface Thing {
  selector: string;
  text?: string;
}

export const median = (figures: number[]) =>
  figures.toSorted((a, b) => a - b)[Math.floor(figures.length / 2)];

/** Makes the page's own thread as slow as an old phone's; the store's worker, the network and drawing stay quick. */
export async function slowDown(page: Page): Promise<void> {
  if (wholeBrowser) return wholeBrowser.slowDown();
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setCPUThrottlingRate', { rate: Math.max(pace, 1) });
}

let wholeBrowser: Awaited<ReturnType<typeof slowness>> | undefined;
export const slowsAll = () => wholeBrowser !== undefined;

/** Lets each of the browser's processes run for such a part of the time that they are as slow as on an old phone. */
async function slowness(browser: Browser) {
  const { processInfo } = await (await browser.newBrowserCDPSession()).send('SystemInfo.getProcessInfo');
  const group = -processInfo.find(({ type }) => type === 'browser')!.id;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const run = () => {
    process.kill(group, 'SIGCONT');
    timer = setTimeout(rest, 4);
  };
  const rest = () => {
    process.kill(group, 'SIGSTOP');
    timer = setTimeout(run, 4 * (pace - 1));
  };
  return {
    slowDown() {
      if (pace > 1) timer ??= setTimeout(rest);
    },
    speedUp() {
      clearTimeout(timer);
      timer = undefined;
      process.kill(group, 'SIGCONT');
    },
  };
}

/** Takes a measure in which `slowDown` slows everything that the browser does. */
export async function withWholeBrowser(browser: Browser, take: () => Promise<number>): Promise<number> {
  wholeBrowser = await slowness(browser);
  try {
    return await take();
  } finally {
    wholeBrowser.speedUp();
    wholeBrowser = undefined;
  }
}

/** Every answer takes so many milliseconds; answers the browser's session that holds this. */
export async function delayAnswers(page: Page, latency: number): Promise<CDPSession> {
  const browser = await page.context().newCDPSession(page);
  await browser.send('Network.enable');
  const line = { offline: false, latency, downloadThroughput: -1, uploadThroughput: -1 };
  await browser.send('Network.emulateNetworkConditions', line);
  return browser;
}

/** Runs in the page: `window.inSight` ends with the page's time after that frame. */
function watchFor({ selector, text = '' }: Thing) {
  function shows(element: Element) {
    if (!element.textContent.includes(text)) return false;
    const { left, top, width, height } = element.getBoundingClientRect();
    if (!element.contains(document.elementFromPoint(left + width / 2, top + Math.min(height / 2, 20))))
      return false;
    const opacity = (one: Element | null): number =>
      one ? Number(getComputedStyle(one).opacity) * opacity(one.parentElement) : 1;
    // a splash that fades takes no taps, but still covers it
    const splash = document.getElementById('splash');
    return opacity(element) * (splash?.checkVisibility() ? 1 - opacity(splash) : 1) > 0.5;
  }
  const inSight = new Promise<number>((done, fail) => {
    AbortSignal.timeout(60_000).onabort = () => fail(new Error(`${selector} ${text} does not come in sight`));
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => done(performance.now());
    const look = () =>
      [...document.querySelectorAll(selector)].some(shows)
        ? port2.postMessage(0)
        : requestAnimationFrame(look);
    requestAnimationFrame(look);
  });
  Object.assign(window, { inSight });
}
const seenAt = (page: Page) => page.evaluate<number>('window.inSight');

/** Begins to look for a thing; answers how to ask when it came in sight, by a clock that all phones share. */
export async function lookFor(page: Page, thing: Thing): Promise<() => Promise<number>> {
  await page.evaluate(watchFor, thing);
  const looking = await page.evaluateHandle<{ seen: Promise<number> }>('({ seen: window.inSight })');
  return () => looking.evaluate(async ({ seen }) => performance.timeOrigin + (await seen));
}

/** When the touch or key came that `act` brings about, by the same clock. */
export async function momentOf(page: Page, act: () => Promise<unknown>): Promise<number> {
  await page.evaluate(() => {
    const acted = new Promise<number>((done) => {
      for (const type of ['click', 'keydown'])
        addEventListener(type, ({ timeStamp }) => done(timeStamp), { capture: true, once: true });
    });
    Object.assign(window, { acted });
  });
  await act();
  return page.evaluate<number>('window.acted.then((at) => performance.timeOrigin + at)');
}

/** Milliseconds from the touch or key that `act` brings about until the thing is in sight. */
export async function timeToSight(page: Page, act: () => Promise<unknown>, thing: Thing): Promise<number> {
  const seen = await lookFor(page, thing);
  const began = await momentOf(page, act);
  return (await seen()) - began;
}

/** Opens the app on a new page; answers the page's own time at which the thing came in sight. */
export async function startUntil(page: Page, address: string, thing: Thing): Promise<number> {
  await page.addInitScript(watchFor, thing);
  await page.goto(address, { waitUntil: 'commit' });
  return seenAt(page);
}

/** Seconds from the icon to the thing, slowed: five starts, each on a new page. Closes the phone's pages. */
export async function timeOfStart(phone: BrowserContext, address: string, thing: Thing): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < 5; run++) {
    wholeBrowser?.speedUp();
    for (const page of phone.pages()) {
      await page.waitForTimeout(2000); // what a start does behind its first screen
      await page.close();
    }
    const page = await phone.newPage();
    await slowDown(page);
    times.push(await startUntil(page, address, thing));
  }
  return median(times) / 1000;
}
