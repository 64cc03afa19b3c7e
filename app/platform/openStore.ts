// Opens the phone's store: its worker, its key, and the right to use it, which one page at a time has.
import { shallowReactive } from 'vue';
import { isNative } from './phone/platform';
import type { StatementResult } from './sql/database';
import { store } from './store';
import { storeKey } from './storeEngine/key';
import type { Asked, Request, Response } from './storeEngine/worker';

/** `isElsewhere`: another page has the app open; this one says so, and goes on when that closes or hands over. */
export const storeState = shallowReactive({ isElsewhere: false });

/** Answers true when the store starts empty, so that everything must be fetched. */
export async function openStore(): Promise<boolean> {
  const worker = startWorker(); // gets ready while this page waits for its turn
  await ourTurn(async () => {
    store.disconnect();
    await worker.ask({ close: true }).catch(() => {}); // it was not open yet
    worker.end();
  });
  const startedAnew = await worker.ask({ open: isNative() ? await storeKey() : '' });
  store.connect((run) => worker.ask({ run }) as Promise<StatementResult[]>);
  return startedAnew as boolean;
}

function startWorker() {
  const worker = new Worker(new URL('./storeEngine/worker.ts', import.meta.url), { type: 'module' });
  const waiting = new Map<number, { resolve: (result: unknown) => void; reject: (error: Error) => void }>();
  let count = 0;
  worker.onmessage = ({ data: { id, result, error } }: MessageEvent<Response>) => {
    const caller = waiting.get(id);
    waiting.delete(id);
    if (error === undefined) caller?.resolve(result);
    else caller?.reject(new Error(error));
  };
  worker.onerror = ({ message }) => {
    for (const { reject } of waiting.values()) reject(new Error(message || 'the store has stopped'));
    waiting.clear();
  };
  return {
    ask: (asked: Asked) =>
      new Promise<unknown>((resolve, reject) => {
        const id = ++count;
        waiting.set(id, { resolve, reject });
        worker.postMessage({ id, asked } satisfies Request);
      }),
    end: () => worker.terminate(),
  };
}

function sayElsewhere() {
  storeState.isElsewhere = true;
  void import('./OpenElsewhere');
}

const name = 'velaro store';
let pages: BroadcastChannel | undefined;

/** Asks the page that has the app open to hand it over to this one. */
export const takeOver = () => pages?.postMessage('hand over');

/** Ends when this page may use the store; `close` ends its use when another page takes over. */
function ourTurn(close: () => Promise<void>): Promise<void> {
  if (!navigator.locks) return Promise.resolve(); // an old web view, which has no second page
  let release: (() => void) | undefined;
  let leaveQueue = () => {};

  function queue(granted: () => void) {
    const leaving = new AbortController();
    leaveQueue = () => {
      leaving.abort();
      queue(granted);
    };
    // a page that is just closing is no reason to say anything
    const told = setTimeout(sayElsewhere, 200);
    const held = navigator.locks.request(name, { signal: leaving.signal }, () => {
      clearTimeout(told);
      storeState.isElsewhere = false;
      granted();
      return new Promise<void>((done) => {
        release = done;
      });
    });
    held.catch(() => clearTimeout(told)); // left the queue
  }

  pages = new BroadcastChannel(name);
  pages.onmessage = async () => {
    if (!release) return leaveQueue(); // the page that asks goes first
    const letGo = release;
    release = undefined;
    sayElsewhere();
    await close();
    letGo();
    queue(() => location.reload()); // what this page shows is out of date by then
  };
  return new Promise(queue);
}
