// The order in which calls leave the phone.

/** What goes beyond this would wait in the browser, where its time-out already runs. */
const mostAtOnce = 5;

export function createLine() {
  let underWay = 0;
  const waiting: (() => void)[] = [];
  let background: Promise<unknown> = Promise.resolve();
  let hasRoom = () => {};

  return {
    /** The newest goes first: it is what the user has just asked for. */
    async inLine<T>(send: () => Promise<T>): Promise<T> {
      if (underWay < mostAtOnce) underWay++;
      else await new Promise<void>((go) => waiting.push(go));
      try {
        return await send();
      } finally {
        const next = waiting.pop();
        if (next) next();
        else {
          underWay--;
          hasRoom();
        }
      }
    },
    /** For calls that no user waits for: one at a time, in their order, and never in the place of another. */
    behindOthers<T>(send: () => Promise<T>): Promise<T> {
      const sent = background.then(async () => {
        if (underWay === mostAtOnce) await new Promise<void>((go) => (hasRoom = go));
        return send();
      });
      background = sent.catch(() => {});
      return sent;
    },
  };
}
