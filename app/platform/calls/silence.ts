/**
 * A slow line may take as long as it needs; one on which nothing moves for so many milliseconds, neither up nor down,
 * has gone, and the request ends with its "timeout".
 */
export function endInSilence(request: XMLHttpRequest, silence: number): void {
  const since = Date.now();
  const moved = () => {
    request.timeout = Date.now() - since + silence; // browsers count from the start
  };
  moved();
  request.upload.addEventListener('progress', moved);
  request.addEventListener('progress', moved);
}

/** Most of what has left the app and still waits in the phone, unseen. */
const longestBuffer = 1_000_000;
const slowestLine = 25; // bytes in a millisecond

/** How long nothing may move while so many bytes are sent, and while the server looks at them. */
export const patienceFor = (bytes: number): number => 20_000 + Math.min(bytes, longestBuffer) / slowestLine;
