// Roads: what people do in the app, step by step, in a real browser against the real server.
import { mkdir } from 'node:fs/promises';
import { stripVTControlCharacters } from 'node:util';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { findChromium } from '../tools/setup.mjs';
import type { Line } from './line';
import { type RunningServer, startServer } from './server';

export interface World {
  address: string;
  /** Opens the app on a phone of its own: own store, own session. The name is for reports; the line, a bad one. */
  phone(name: string, startsAt?: string, line?: Line): Promise<Page>;
  /** One named step. After one that fails, the rest of the road is not walked. */
  step(name: string, work: () => Promise<unknown>): Promise<void>;
  /** An error that the step brings about on purpose, as the browser's console words it. */
  expectError(text: RegExp): void;
}
interface Road {
  name: string;
  walk: (world: World) => Promise<void>;
  /** What the road's server finds around it: started before it, and stopped after it. */
  surroundings?: () => Promise<Surroundings>;
}
interface Surroundings {
  settings: Record<string, string>;
  stop(): Promise<void>;
}
export interface Walked {
  name: string;
  passed: number;
  failed: number;
  /** What went wrong, ready to print. */
  report: string;
}

export const roads: Road[] = [];
/** `road('Sanne writes to Daan', async ({ phone, step }) => { … })` in a file `e2e/….road.ts`. */
export const road = (name: string, walk: Road['walk'], surroundings?: Road['surroundings']) =>
  void roads.push({ name, walk, surroundings });

/** The message, and where in the roads it came from. */
function told(error: unknown): string {
  if (!(error instanceof Error)) return String(error);
  const places = (error.stack ?? '')
    .split('\n')
    .filter((line) => /^ +at .*\/e2e\/(?!harness|run)/.test(line));
  return [stripVTControlCharacters(error.message), ...places].join('\n');
}

export const pictures = '.scratch/e2e';
/** For one wait, also on a machine with much other work. */
export const patience = 60_000;
/** For a whole road. */
const longest = 600_000;

const withoutFeatures = [
  // the browser's own toolbar is a page, made anew for every phone: a quarter of a sign-in's work
  ...['InitialWebUI', 'PreloadTopChromeWebUI', 'WebUIReloadButton'],
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup'],
  // Playwright's own list, whose place this one takes
  ...[
    'AvoidUnnecessaryBeforeUnloadCheckSync',
    'AvoidCorsURLLoaderRestartOnRedirect',
    'DestroyProfileOnBrowserClose',
  ],
  ...['HttpsUpgrades', 'HttpsFirstBalancedModeAutoEnable', 'LensOverlay', 'MediaRouter', 'PaintHolding'],
  ...['SuppressFullscreenFromUnfocusedView', 'ThirdPartyStoragePartitioning', 'OptimizationHints'],
  ...['NetworkTimeServiceQuerying', 'AimEnabled', 'PreconnectToSearch'],
];

export function openBrowser(): Promise<Browser> {
  const executablePath = findChromium();
  if (!executablePath) throw new Error('Chromium is missing');
  return chromium.launch({
    executablePath,
    args: [
      '--disable-gpu',
      '--disable-quic',
      '--disable-background-networking',
      '--disable-component-update',
      `--disable-features=${withoutFeatures}`,
    ],
    // a window that no touch opened must be blocked here as it is on a phone
    ignoreDefaultArgs: ['--disable-popup-blocking'],
  });
}

export async function openPhone(browser: Browser, line?: Line): Promise<BrowserContext> {
  const context = await browser.newContext({
    // an installed app carries its own files, which stand at the second address
    proxy: line && { server: line.proxy, bypass: '<-loopback>,127.0.0.1' },
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'nl-NL',
    timezoneId: 'Europe/Amsterdam',
  });
  context.setDefaultTimeout(patience);
  // functions handed to the page are compiled with this helper around them
  await context.addInitScript('globalThis.__name = (made) => made');
  return context;
}

/** Marks the lines in which a page tells what the app says to its user. */
const saying = 'the app says: ';
/** For the page: a message that has gone by the time that the road gives up is told too. */
function tellMessages(mark: string) {
  let last: string | null | undefined;
  new MutationObserver(() => {
    const text = document.querySelector('.message:not([aria-hidden]) > :last-child')?.textContent;
    if (text && text !== last) console.debug(mark + text);
    last = text;
  }).observe(document, { childList: true, subtree: true });
}

export async function walk({ name, walk, surroundings }: Road, browser: Browser): Promise<Walked> {
  const phones: { name: string; page: Page }[] = [];
  const errors: string[] = [];
  const lastMessages = new Map<string, string>();
  const expected: RegExp[] = [/net::ERR_INTERNET_DISCONNECTED/];
  const walked: Walked = { name, passed: 0, failed: 0, report: '' };
  let server: RunningServer | undefined;
  let around: Surroundings | undefined;
  let at = 'the start';

  const noErrors = () => {
    const unexpected = errors.filter((error) => !expected.some((pattern) => pattern.test(error)));
    if (unexpected.length) throw new Error(`the browser reports\n${unexpected.join('\n')}`);
  };
  const tooLong = new Promise<never>((_, fail) => {
    setTimeout(() => fail(new Error('it takes too long')), longest).unref();
  });
  try {
    around = await surroundings?.();
    server = await startServer(around?.settings);
    const { address } = server;
    const walking = walk({
      address,
      async phone(person, startsAt = address, line) {
        const context = await openPhone(browser, line);
        if (line) context.on('close', line.close);
        const page = await context.newPage();
        phones.push({ name: person, page });
        await context.addInitScript(tellMessages, saying);
        context.on('console', (message) => {
          if (message.text().startsWith(saying))
            lastMessages.set(person, message.text().slice(saying.length));
          if (message.type() !== 'error') return;
          errors.push(`${person}: ${message.text()} (${message.location().url})`);
        });
        context.on('weberror', (error) => errors.push(`${person}: ${error.error().stack}`));
        await page.goto(startsAt);
        return page;
      },
      async step(step, work) {
        at = step;
        await work();
        noErrors();
        walked.passed += 1;
      },
      expectError: (text) => void expected.push(text),
    });
    await Promise.race([walking, tooLong]);
  } catch (error) {
    walked.failed = 1;
    const lines = [`✗ ${name}: ${at}`, told(error), ...errors.filter((one) => !told(error).includes(one))];
    await mkdir(pictures, { recursive: true });
    for (const { name: person, page } of phones) {
      const path = `${pictures}/${name} - ${person}.png`.replace(/[^\w/. -]/g, '');
      const taken = await page.screenshot({ path, timeout: 5_000 }).then(
        () => true,
        () => false,
      );
      if (taken) lines.push(`${person} saw ${path} at ${page.url()}`);
    }
    for (const [person, text] of lastMessages) lines.push(`${person} last read "${text}"`);
    const faults = server?.faults().trim();
    if (faults) lines.push('The server reports', ...faults.split('\n').slice(-20));
    walked.report = lines.join('\n');
  } finally {
    for (const { page } of phones) await page.context().close();
    await server?.stop();
    await around?.stop();
  }
  return walked;
}
