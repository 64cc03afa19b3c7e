// The store's own thread: one message in, one message out, in the order of their sending.
import type { Statement } from '../sql/database';
import { type Engine, openEncrypted } from './engine';

/**
 * The id comes back in the response, which is how the asker knows what was answered.
 */
export type Request = { id: number } & ({ open: string } | { run: Statement[] });
export type Response = { id: number; result?: unknown; error?: string };

let engine: Engine | undefined;
/**
 * The end of the queue. Opening takes several waits, and statements sent right behind it must find
 * the engine there.
 */
let last: Promise<void> = Promise.resolve();

async function answer(request: Request): Promise<unknown> {
  if ('open' in request) {
    const opened = await openEncrypted(request.open);
    engine = opened.engine;
    return opened.startedAnew;
  }
  if (!engine) throw new Error('the store is not open');
  return engine.run(request.run);
}

self.onmessage = ({ data }: MessageEvent<Request>) => {
  last = last.then(async () => {
    let response: Response;
    // A failure is caught inside the queued step and sent as text, so the messages behind it still
    // get their turn.
    try {
      response = { id: data.id, result: await answer(data) };
    } catch (error) {
      response = { id: data.id, error: error instanceof Error ? error.message : String(error) };
    }
    self.postMessage(response);
  });
};
