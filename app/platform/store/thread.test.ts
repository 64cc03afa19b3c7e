/*
 * Checks when the start of the store gives up and when it keeps waiting, with the worker, the file
 * system, the session, the network and the clock all replaced. The module under test keeps its
 * worker and its opening promise in module state and may begin opening as soon as it is imported.
 * That is why modules are reset before each test, and why `start` puts every stub in place before
 * it imports.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Request, Response } from './engine/worker';

/**
 * `vi.mock` is moved above the imports, so what its factory uses must be hoisted as well. The time
 * is read at each call, so a test can still change it.
 */
const wait = vi.hoisted(() => ({ forTurn: 0 }));
vi.mock('./onePage', () => ({ ourTurn: () => new Promise((turn) => setTimeout(turn, wait.forTurn)) }));

beforeEach(() => {
  vi.resetModules();
  vi.useFakeTimers();
});
/** `answer` is what the engines say, the first one first; without it they say nothing. */
function start(hasFolder: boolean, session: string | null, answer: (engine: number) => Partial<Response>[]) {
  // A missing folder is reported as the browser does it, by a rejection with NotFoundError.
  const getDirectoryHandle = async () => hasFolder || Promise.reject(new DOMException('', 'NotFoundError'));
  vi.stubGlobal('navigator', { storage: { getDirectory: async () => ({ getDirectoryHandle }) } });
  vi.stubGlobal('localStorage', { getItem: () => session });
  let engines = 0;
  vi.stubGlobal(
    'Worker',
    class {
      onmessage = (_event: unknown) => {};
      /**
       * Engines are numbered from 1 in the order they are made, so a test can let the first fail
       * and the second answer.
       */
      answers = answer(++engines);
      terminate() {}
      postMessage({ id }: Request) {
        // The id of the request is sent back, since the caller is found by it; an empty list
        // leaves the request unanswered.
        for (const data of this.answers) this.onmessage({ data: { id, isFull: false, ...data } });
      }
    },
  );
  return import('./thread');
}

test.each([
  ['on a first visit it fails', false, null, false, 1],
  ['a slow line, which still answers, is waited for', false, null, true, 0],
  ['an ordinary start waits', true, null, false, 0],
  ['so does one on a full phone, which hides its files', false, '{"UserId":1}', false, 0],
])('an engine that does not come within a minute of our turn: %s', async (...given) => {
  const [, hasFolder, session, answers, failures] = given;
  wait.forTurn = 90_000;
  vi.stubGlobal('fetch', async () => answers || new Promise(() => {}));
  const { open } = await start(hasFolder, session, () => []);
  const failed = vi.fn();
  open().catch(failed);
  // Our turn comes at 90 s, the first look at the line at 120 s, and a line that stays silent is
  // given up at 150 s. So nothing may have failed at 140 s, and only the first case has failed at
  // 160 s.
  await vi.advanceTimersByTimeAsync(140_000);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(failed).toHaveBeenCalledTimes(failures);
});

test.each([
  ['once costs nobody anything', 1, 'open'],
  ['twice, as on a full phone, ends the start and says so', 2, 'Je telefoon lijkt vol'],
])('a store that does not open %s', async (_, failures, outcome) => {
  wait.forTurn = 0;
  // With 1 failure engine 2 opens the store; with 2 both report a full disk, and there is no third
  // try.
  const { open } = await start(true, null, (engine) => [
    engine > failures ? {} : { error: 'Encountered full disk', isFull: true },
  ]);
  const opened = open().then(
    () => 'open',
    (error) => error.message,
  );
  await vi.advanceTimersByTimeAsync(1000);
  expect(await opened).toContain(outcome);
});
