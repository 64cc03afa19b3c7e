/**
 * Words byte counts in two ways: readableSize divides by 1024 and takes its unit from this list,
 * while fileSize counts in thousands and leaves the wording to Dutch number formats.
 */
const units = ['Bytes', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

/** "1.5 KB": steps of 1024, without trailing zeros. */
export function readableSize(bytes: number, decimals = 0): string {
  if (bytes <= 0) return '0 Bytes';
  // For 1536 the step is 1, which gives "1.5 KB" with one decimal; sizes beyond the list stay in
  // YB.
  const step = Math.min(Math.floor(Math.log(bytes) / Math.log(1024)), units.length - 1);
  return `${Number((bytes / 1024 ** step).toFixed(Math.max(decimals, 0)))} ${units[step]}`;
}

const sizeIn = (unit: string, maximumFractionDigits: number) =>
  new Intl.NumberFormat('nl-NL', { style: 'unit', unit, maximumFractionDigits });
const kilobytes = sizeIn('kilobyte', 0);
const megabytes = sizeIn('megabyte', 1);

/** As screens show it: "640 kB", "1,2 MB". */
export const fileSize = (bytes: number): string =>
  bytes < 999_000 ? kilobytes.format(Math.ceil(bytes / 1000)) : megabytes.format(bytes / 1_000_000);
