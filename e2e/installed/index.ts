// The second kind of phone: the web build for phones inside its container, with Android's side played.
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { patience, road, type World } from '../harness';
import { type Line, openLine } from '../line';
import { playAndroid } from './android';
import { contain } from './container';
import { type Outside, type ServiceMessage, startOutside } from './outside';

/** Waits for something on the native side, which no page shows. */
export async function until<T>(look: () => T | Promise<T>): Promise<NonNullable<T>> {
  for (const deadline = Date.now() + patience; Date.now() < deadline; ) {
    const found = await look();
    if (found) return found;
    await new Promise((done) => setTimeout(done, 25));
  }
  throw new Error(`this never came true: ${look}`);
}

async function install(page: Page, outside: Outside, hasPushProject: boolean) {
  /** What the push service brought; a road says when and how the app hears of it. */
  const arrived: ServiceMessage[] = [];
  const { phone, answers } = playAndroid(outside, (message) => arrived.push(message));
  const { tell, end } = await contain(page, answers, hasPushProject);
  // keeps its cookies from one person to the next
  const browser = await page.context().browser()!.newContext();
  page.on('close', () => void browser.close());

  return Object.assign(phone, {
    page,
    arrived,
    secretNamed: (name: string) => [...phone.safe].find(([key]) => key.endsWith(name))?.[1],
    tell,
    end,
    start: () => page.goto(outside.origin),
    openLink: (url: string) => tell('App.appUrlOpen', { url }, { isKept: true }),
    receive: ({ data, notification }: ServiceMessage) =>
      tell('FirebaseMessaging.notificationReceived', {
        notification: { id: crypto.randomUUID(), data, ...notification },
      }),
    /** Android hands over the data alone. */
    tap: ({ data }: ServiceMessage) =>
      tell(
        'FirebaseMessaging.notificationActionPerformed',
        { actionId: 'tap', notification: { id: crypto.randomUUID(), data } },
        { isKept: true },
      ),
    async signIn(name: string) {
      await page.locator('.active-screen').getByRole('button', { name: 'Inloggen' }).click();
      const asked = await until(() => phone.browsed.pop());
      if (!asked.includes('prompt=login')) throw new Error('the directory is not asked for the password');
      const directory = await browser.newPage();
      await directory.goto(asked);
      const chosen = new URL((await directory.getByRole('link', { name }).getAttribute('href'))!, asked);
      const back = await browser.request.get(chosen.href, { maxRedirects: 0 });
      await directory.close();
      await tell('Browser.browserFinished');
      await tell('App.appUrlOpen', { url: back.headers().location });
    },
  });
}
export type Installed = Awaited<ReturnType<typeof install>>;

interface WorldWithApps extends World {
  /** A phone on which the app has just been installed and started. */
  installed(name: string, options?: { hasPushProject?: boolean }): Promise<Installed & { line: Line }>;
}

export function installedRoad(
  name: string,
  walk: (world: WorldWithApps) => Promise<void>,
  settings: Record<string, string> = {},
) {
  let outside: Outside;
  const surroundings = async () => {
    outside = await startOutside();
    const photo = sharp({ create: { width: 1200, height: 900, channels: 3, background: '#5a2350' } });
    await photo.toFile(join(outside.folder, 'photo.jpg'));
    return { stop: outside.stop, settings: { ...outside.settings, ...settings } };
  };
  road(
    name,
    (world) => {
      outside.serverAddress = world.address;
      async function installed(person: string, { hasPushProject = true } = {}) {
        // the web view drops whatever cookie the application server sets
        const line = await openLine({ dropsCookies: true });
        const page = await world.phone(person, 'about:blank', line);
        const phone = Object.assign(await install(page, outside, hasPushProject), { line });
        await phone.start();
        return phone;
      }
      return walk({ ...world, installed });
    },
    surroundings,
  );
}
