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
