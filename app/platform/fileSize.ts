const units = ['Bytes', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

/** "1.5 KB": steps of 1024, without trailing zeros. */
export function readableSize(bytes: number, decimals = 0): string {
  if (bytes <= 0) return '0 Bytes';
  const step = Math.min(Math.floor(Math.log(bytes) / Math.log(1024)), units.length - 1);
  return `${Number((bytes / 1024 ** step).toFixed(Math.max(decimals, 0)))} ${units[step]}`;
}
