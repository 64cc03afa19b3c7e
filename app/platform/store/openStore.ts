// Opens the phone's store: its worker and its key.

import { isNative } from '../phone/platform';
import type { Asked, Request, Response } from './engine/worker';
import { ourTurn } from './onePage';
import { phoneKey } from './phoneKey';
import type { StatementResult } from './sql/database';
import { store } from './store';

/** Answers true when the store starts empty, so that everything must be fetched. */
export async function openStore(): Promise<boolean> {
  const worker = startWorker(); // gets ready while this page waits for its turn
  await ourTurn(async () => {
    store.disconnect();
    await worker.ask({ close: true }).catch(() => {}); // it was not open yet
    worker.end();
  });
  const startedAnew = await worker.ask({ open: isNative() ? await phoneKey() : '' });
  store.connect((run) => worker.ask({ run }) as Promise<StatementResult[]>);
  return startedAnew as boolean;
}

function startWorker() {
  const worker = new Worker(new URL('./engine/worker.ts', import.meta.url), { type: 'module' });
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
