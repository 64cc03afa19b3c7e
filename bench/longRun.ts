import { signIn, writeTo } from '../e2e/people';
import { measure } from './harness';

const changes = 100;

measure('left behind by 100 screens with pushes and syncs', '30 things', async ({ phone, address }) => {
  const [sanne, jamila] = [await phone(), await phone()];
  await sanne.addInitScript(() => {
    const timers = new Set<unknown>();
    Object.assign(window, { timers });
    const { setTimeout, setInterval, clearTimeout } = window;
    window.setTimeout = ((run: () => void, ...rest: number[]) => {
      const over = () => {
        timers.delete(id);
        run();
      };
      const id = setTimeout(over, ...rest);
      timers.add(id);
      return id;
    }) as typeof setTimeout;
    window.setInterval = ((run: () => void, ...rest: number[]) => {
      const id = setInterval(run, ...rest);
      timers.add(id);
      return id;
    }) as typeof setInterval;
    window.clearTimeout = window.clearInterval = (id) => {
      timers.delete(id);
      clearTimeout(id);
    };
  });
  await Promise.all([sanne.goto(address), jamila.goto(address)]);
  await signIn(jamila, 'Jamila');
  await signIn(sanne, 'Sanne');
  await sanne.getByRole('button', { name: 'Utrecht Centrum' }).click();
  const tab = sanne.getByRole('navigation').getByRole('button', { name: 'Documenten' });

  const browser = await sanne.context().newCDPSession(sanne);
  await browser.send('Performance.enable');
  /** Elements, also those that only a script still holds, listeners and timers. */
  async function count() {
    await sanne.waitForTimeout(3000);
    await browser.send('HeapProfiler.collectGarbage');
    const { metrics } = await browser.send('Performance.getMetrics');
    const found = metrics.filter(({ name }) => ['Nodes', 'JSEventListeners'].includes(name));
    const timers = await sanne.evaluate(() => (window as unknown as { timers: Set<unknown> }).timers.size);
    return found.reduce((sum, { value }) => sum + value, timers);
  }
  async function use(times: number) {
    for (let i = 0; i < times; i++) {
      await tab.click();
      await sanne.waitForTimeout(300);
      if (i % 10) continue;
      await writeTo(jamila, 1, 'Hallo');
      // the app comes back to the foreground, and syncs
      await sanne.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    }
  }
  await use(20);
  const before = await count();
  await use(changes);
  return (await count()) - before;
});
