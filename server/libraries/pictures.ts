// Pictures that come in an action, such as the photo of a person or a group.
import { Refusal } from '../core/actions';
import { smallCopy } from '../core/images';
import { acceptedBy } from './generalSettings';

/** Its bytes tell what it is, whatever the phone calls it. */
export async function mustBeAllowedPicture(picture: Uint8Array): Promise<void> {
  const { types, maxSize } = await acceptedBy('KOVAIMGMIMEWHITELIST', 'KOVAIMAGEMAXSIZE');
  if (picture.length > maxSize) throw new Refusal('Deze afbeelding is te groot.');
  const { fileTypeFromBuffer } = await import('file-type');
  const type = (await fileTypeFromBuffer(picture))?.mime ?? '';
  if (!types.includes(type)) throw new Refusal('Dit soort bestand kun je niet als foto gebruiken.');
}

export const smallCopyOrRefusal = (userId: number, picture: Uint8Array, side: number): Promise<Uint8Array> =>
  smallCopy(userId, picture, side).catch(() => {
    throw new Refusal('Deze afbeelding is niet te openen.');
  });
