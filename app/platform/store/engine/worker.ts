// The store's own thread: one message in, one message out, in the order of their sending.
import type { Statement } from '../sql/database';
import * as browserSafe from './browserSafe';
import { type Engine, loadEngine, openEncrypted } from './engine';
import { phone } from './wholeCommits';

/** `open` with the key that only the page can read on a phone; in a browser this thread reads it itself. */
export type Asked = { open: string; isSecondTry: boolean } | { run: Statement[] } | { close: true };
export type Request = { id: number; asked: Asked };
export type Response = { id: number; result?: unknown; error?: string; isFull: boolean };

let engine: Engine | undefined;
let last = Promise.resolve();
loadEngine().catch(() => {}); // while the key is read; its failure is told to whoever opens

let idle: ReturnType<typeof setTimeout> | undefined;
/** Once nobody has asked anything for a second; within a transaction it fails, and the next question brings it again. */
function tidySoon() {
  clearTimeout(idle);
  idle = setTimeout(() => {
    try {
      engine?.tidy();
    } catch {}
  }, 1000);
}

async function answer(asked: Asked): Promise<unknown> {
  if ('open' in asked) {
    const key = asked.open;
    const safe = key ? { readSecret: async () => key, writeSecret: async () => {} } : browserSafe;
    engine = (await openEncrypted(safe, asked.isSecondTry)).engine;
    return;
  }
  if (!engine) throw new Error('the store is not open');
  if ('run' in asked) {
    tidySoon();
    return engine.run(asked.run);
  }
  engine.close();
  engine = undefined;
}

self.onmessage = ({ data }: MessageEvent<Request>) => {
  last = last.then(async () => {
    let response: Response;
    try {
      response = { id: data.id, result: await answer(data.asked), isFull: phone.isFull };
    } catch (error) {
      // on a full phone the browser's refusals have many names
      const isFull = phone.isFull || error instanceof DOMException;
      response = { id: data.id, error: error instanceof Error ? error.message : String(error), isFull };
    }
    self.postMessage(response);
  });
};
