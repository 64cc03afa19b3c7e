// What may be sent. The server checks it again, but by then the message stands in the conversation.
import { LocalGeneralSetting_GetByCode } from '#app/libraries/DOvuri_Lib/settings';
import { isOnWhiteList } from '#app/libraries/DOvuri_Lib/texts';

export const isPicture = (MimeType: string): boolean => MimeType.startsWith('image/');
export const isVideo = (MimeType: string): boolean => MimeType.startsWith('video/');

export const tooLarge = (megabytes: number): string =>
  `Dit document overschrijdt de maximale grootte van ${megabytes} mb.`;
export const notSupported = 'Deze extensie wordt niet ondersteund';

/** The types that the settings allow, separated by commas, and the size in megabytes. */
async function limitsIn(typesCode: string, sizeCode: string) {
  const [types, size] = await Promise.all([typesCode, sizeCode].map(LocalGeneralSetting_GetByCode));
  return { types: types.TextValue, megabytes: size.NumberValue };
}
export const pictureLimits = () => limitsIn('KOVAIMGMIMEWHITELIST', 'KOVAIMAGEMAXSIZE');
export const documentLimits = () => limitsIn('KOVADOCMIMEWHITELIST', 'KOVAFILEMAXSIZE');
export const videoLimits = () => limitsIn('KOVAVIDMIMEWHITELIST', 'KOVAVIDEOMAXSIZE');
export const limitsFor = (MimeType: string) => (isPicture(MimeType) ? pictureLimits() : documentLimits());

export async function validate({ type, size }: Pick<Blob, 'type' | 'size'>) {
  const { types, megabytes } = await limitsFor(type);
  return {
    HasValidationSizeFailed: size > megabytes * 1024 * 1024,
    HasValidationMimeTypeFailed: !isOnWhiteList(type, types),
  };
}

/** The text for a file that failed the validation; "" for one that passed. */
export async function refusalOf(
  MimeType: string,
  failed: Awaited<ReturnType<typeof validate>>,
): Promise<string> {
  if (failed.HasValidationMimeTypeFailed) return notSupported;
  return failed.HasValidationSizeFailed ? tooLarge((await limitsFor(MimeType)).megabytes) : '';
}

/** How documents of a type begin. */
const beginnings: [type: RegExp, bytes: number[]][] = [
  [/pdf$/, [0x25, 0x50, 0x44, 0x46]],
  [/openxmlformats/, [0x50, 0x4b]],
  [/msword|ms-excel|ms-powerpoint/, [0xd0, 0xcf]],
];

async function canBeOpened(content: Blob, MimeType: string): Promise<boolean> {
  if (isPicture(MimeType)) {
    const picture = await createImageBitmap(content, { resizeWidth: 8 }).catch(() => undefined);
    picture?.close();
    return picture !== undefined;
  }
  const expected = beginnings.find(([type]) => type.test(MimeType))?.[1] ?? [];
  const first = new Uint8Array(await content.slice(0, expected.length).arrayBuffer());
  return expected.every((byte, i) => first[i] === byte);
}

/** What is wrong inside a file, for the user; "" when nothing is. */
export async function flawOf(file: {
  FileName: string;
  MimeType: string;
  FileContent: Blob;
}): Promise<string> {
  if (file.FileContent.size === 0) return `“${file.FileName}” is leeg.`;
  return (await canBeOpened(file.FileContent, file.MimeType))
    ? ''
    : `“${file.FileName}” is beschadigd en niet te openen.`;
}
