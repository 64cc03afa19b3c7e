/*
 * Plays the browser's part in an upgrade with bare EventTargets that stand in for the service
 * worker container and its registration. The module under test keeps its state in module
 * variables, so each test stubs the globals, resets the modules and only then imports it.
 * keepFiles has to run before the rest, as it notes whether a controller was there and adds the
 * listeners that the dispatched events reach.
 */
import { expect, test, vi } from 'vitest';

test.each([
  ['the first that comes to this phone is the one that is open', null, false],
  ['a later one is taken in before the first screen', { postMessage: () => {} }, true],
])('of complete files of the app, %s', async (_case, controller, isTaken) => {
  const postMessage = vi.fn();
  // The waiting worker has its own postMessage, so the question that keepFiles puts to the
  // controller is not counted.
  const registration = Object.assign(new EventTarget(), { waiting: { postMessage }, update: async () => {} });
  const serviceWorker = Object.assign(new EventTarget(), {
    ...{ controller, ready: registration, register: async () => registration },
  });
  vi.stubGlobal('navigator', { serviceWorker });
  // Without this keepFiles returns before it touches the service worker.
  vi.stubEnv('PROD', true);
  vi.resetModules();
  const { keepFiles, upgradeAtStart } = await import('./upgrade');
  await keepFiles();
  expect(await upgradeAtStart()).toBe(isTaken);
  expect(postMessage).toHaveBeenCalledTimes(Number(isTaken));
});

test('a start waits for a version that the browser has begun to fetch by itself', async () => {
  const installing = Object.assign(new EventTarget(), { state: 'installing' });
  const registration = Object.assign(new EventTarget(), {
    ...{ installing, waiting: undefined as object | undefined, update: async () => {} },
  });
  // With a controller present keepFiles must wait for `ready`; had it called `register`, this
  // promise would hang the test.
  const never = new Promise(() => {});
  const serviceWorker = Object.assign(new EventTarget(), {
    ...{ controller: { postMessage: () => {} }, ready: registration, register: () => never },
  });
  vi.stubGlobal('navigator', { serviceWorker });
  vi.resetModules();
  const { keepFiles, upgradeAtStart } = await import('./upgrade');
  await keepFiles();
  // Marks a version as coming in; without it upgradeAtStart would not wait, find nothing waiting
  // and answer false.
  serviceWorker.dispatchEvent(new MessageEvent('message', { data: { completed: 1, total: 2 } }));
  // Not awaited yet: the call is left pending while the worker finishes below.
  const isTaken = upgradeAtStart();
  Object.assign(registration, { waiting: { postMessage: () => {} } });
  installing.state = 'installed';
  installing.dispatchEvent(new Event('statechange'));
  expect(await isTaken).toBe(true);
});

test('a browser that takes the kept files away, as on a full phone, does not cost what is being written', async () => {
  const registration = Object.assign(new EventTarget(), { update: async () => {} });
  const serviceWorker = Object.assign(new EventTarget(), {
    controller: { postMessage: () => {} } as object | null,
    ready: registration,
  });
  const reload = vi.fn();
  vi.stubGlobal('navigator', { serviceWorker });
  vi.stubGlobal('location', { reload });
  vi.resetModules();
  await (await import('./upgrade')).keepFiles();
  // The controller changes before the event, because the listener reads it from the container.
  const changeTo = (controller: object | null) => {
    serviceWorker.controller = controller;
    serviceWorker.dispatchEvent(new Event('controllerchange'));
  };
  changeTo(null);
  expect(reload).not.toHaveBeenCalled();
  changeTo({});
  expect(reload).toHaveBeenCalledOnce();
});
