// The store's thread starts before the rest of the app has been read: compiling the SQL engine takes longest.
let worker: Worker | undefined = make();

function make() {
  return new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' });
}

/** The thread that has started already, and a new one for whoever asks after that. */
export function storeWorker(): Worker {
  const started = worker ?? make();
  worker = undefined;
  return started;
}
