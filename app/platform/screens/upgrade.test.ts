import { expect, test, vi } from 'vitest';

test.each([
  ['the first that comes to this phone is the one that is open', null, false],
  ['a later one is taken in before the first screen', { postMessage: () => {} }, true],
])('of complete files of the app, %s', async (_case, controller, isTaken) => {
  const postMessage = vi.fn();
  const registration = Object.assign(new EventTarget(), { waiting: { postMessage }, update: async () => {} });
  const serviceWorker = Object.assign(new EventTarget(), { controller, register: async () => registration });
  vi.stubGlobal('navigator', { serviceWorker });
  vi.stubEnv('PROD', true);
  vi.resetModules();
  const { keepFiles, upgradeAtStart } = await import('./upgrade');
  await keepFiles();
  expect(await upgradeAtStart()).toBe(isTaken);
  expect(postMessage).toHaveBeenCalledTimes(Number(isTaken));
});
