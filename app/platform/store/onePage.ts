// The right to use the store, which one page of the browser has at a time.

let notice: Promise<typeof import('./OpenElsewhere')> | undefined;
/** While another page has the app open this one says so; it goes on when that closes or hands over. */
function sayElsewhere(isElsewhere: boolean) {
  if (isElsewhere) notice = import('./OpenElsewhere'); // each time: a line may have kept it away before
  void notice?.then(({ showOpenElsewhere }) => showOpenElsewhere(isElsewhere, takeOver));
}

const name = 'velaro store';
let pages: BroadcastChannel | undefined;

/** Asks the page that has the app open to hand it over to this one. */
const takeOver = () => pages?.postMessage('hand over');

/** Ends when this page may use the store; `close` ends its use when another page takes over. */
export function ourTurn(close: () => Promise<void>): Promise<void> {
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
    const told = setTimeout(async () => {
      await navigator.locks.query(); // a busy page may not have heard yet that it has its turn
      if (!release) sayElsewhere(true);
    }, 200);
    const held = navigator.locks.request(name, { signal: leaving.signal }, () => {
      clearTimeout(told);
      sayElsewhere(false);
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
    sayElsewhere(true);
    await close();
    letGo();
    queue(() => location.reload()); // what this page shows is out of date by then
  };
  return new Promise(queue);
}
