// Starts the store's worker and has it open the store. The page runs this file before all others, so that the store
// opens while they load: what it imports must stay small.
import { PhoneFull } from '../failures';
import { isNative } from '../phone/platform';
import type { Asked, Request, Response } from './engine/worker';
import { isFirstVisit, lookForStore } from './firstVisit';
import { ourTurn } from './onePage';

let worker: Worker;
const waiting = new Map<number, { resolve: (result: unknown) => void; reject: (error: Error) => void }>();
let count = 0;

/** What it answers fails when the worker does. */
function startWorker(): Promise<never> {
  worker = new Worker(new URL('./engine/worker.ts', import.meta.url), { type: 'module' });
  worker.onmessage = ({ data: { id, result, error, isFull } }: MessageEvent<Response>) => {
    const caller = waiting.get(id);
    waiting.delete(id);
    tellFull(isFull);
    if (error === undefined) caller?.resolve(result);
    else caller?.reject(isFull ? new PhoneFull() : new Error(error));
  };
  return new Promise((_, fail) => {
    worker.onerror = ({ message }) => {
      const error = new Error(message || 'the store has stopped');
      failWaiting(error);
      fail(error);
    };
  });
}

function failWaiting(error: Error) {
  for (const { reject } of waiting.values()) reject(error);
  waiting.clear();
}

export const ask = (asked: Asked) =>
  new Promise<unknown>((resolve, reject) => {
    const id = ++count;
    waiting.set(id, { resolve, reject });
    worker.postMessage({ id, asked } satisfies Request);
  });

let letGo = () => {};
/** What to do before the store closes because another page takes it over. */
export const whenHandedOver = (then: () => void) => {
  letGo = then;
};

let tellFull = (_isFull: boolean) => {};
/** Told with every answer whether the phone still takes what the store writes. */
export const whenFull = (then: typeof tellFull) => {
  tellFull = then;
};

/** Browsers stumble now and then, and the engine with them: a second one tries again before anybody hears of it. */
async function openTwice(key: string): Promise<void> {
  try {
    await ask({ open: key, isSecondTry: false });
  } catch (error) {
    worker.terminate();
    failWaiting(error as Error);
    startWorker().catch(() => {}); // whoever asks it something hears that too
    await ask({ open: key, isSecondTry: true });
  }
}

async function takeStore(): Promise<void> {
  await ourTurn(async () => {
    letGo();
    await ask({ close: true }).catch(() => {}); // it was not open yet
    worker.terminate();
  });
  const opened = openTwice(isNative() ? await (await import('./phoneKey')).phoneKey() : '');
  await ((await isFirstVisit()) ? Promise.race([opened, deadLine()]) : opened);
}

const halfAMinute = () => new Promise<void>((done) => setTimeout(done, 30_000));
/** On a first visit the engine comes over the line. A slow one still answers; one may have died without a word. */
async function deadLine() {
  let answer: unknown;
  do {
    await halfAMinute();
    if (!(await isFirstVisit())) return; // it has come
    answer = await Promise.race([fetch('/', { method: 'HEAD' }).catch(halfAMinute), halfAMinute()]);
  } while (answer);
  throw new Error('the engine has stopped coming in');
}

let opening: Promise<void> | undefined;
/** Begins once, whoever asks first. */
export const open = () => (opening ??= Promise.race([startWorker(), takeStore()]));

void lookForStore().then((isFirstVisit) => {
  if (!isFirstVisit) open().catch(() => {}); // the app may not be there yet to hear it
});
