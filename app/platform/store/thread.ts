// Starts the store's worker and has it open the store. The page runs this file before all others, so that the store
// opens while they load: what it imports must stay small.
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
  worker.onmessage = ({ data: { id, result, error } }: MessageEvent<Response>) => {
    const caller = waiting.get(id);
    waiting.delete(id);
    if (error === undefined) caller?.resolve(result);
    else caller?.reject(new Error(error));
  };
  return new Promise((_, fail) => {
    worker.onerror = ({ message }) => {
      const error = new Error(message || 'the store has stopped');
      for (const { reject } of waiting.values()) reject(error);
      waiting.clear();
      fail(error);
    };
  });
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

async function takeStore(): Promise<void> {
  await ourTurn(async () => {
    letGo();
    await ask({ close: true }).catch(() => {}); // it was not open yet
    worker.terminate();
  });
  const opened = ask({ open: isNative() ? await (await import('./phoneKey')).phoneKey() : '' });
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
