/** What happens goes to the newest listener, the screen that the user sees; without one it waits for the next. */
export function newestListener<T>(mostWaiting = 100) {
  const listeners: ((happened: T) => void)[] = [];
  const waiting: T[] = [];
  return {
    tell(happened: T) {
      const listener = listeners.at(-1);
      if (listener) listener(happened);
      else if (waiting.length < mostWaiting) waiting.push(happened);
    },
    /** Answers how to stop listening. */
    listen(listener: (happened: T) => void): () => void {
      listeners.push(listener);
      for (const happened of waiting.splice(0)) listener(happened);
      return () => {
        const at = listeners.indexOf(listener);
        if (at >= 0) listeners.splice(at, 1);
      };
    },
    forgetWaiting() {
      waiting.length = 0;
    },
  };
}
