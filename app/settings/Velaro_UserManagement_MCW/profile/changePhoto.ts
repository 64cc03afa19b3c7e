// The way of a picked photo to the server, and of the server's copy back to the phone.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Platform_IsiOS } from '#app/libraries/DOvuri_Lib/platform';
import {
  LocalGeneralSetting_GetByCode,
  LocalGeneralSetting_GetGenericErrorMessage,
} from '#app/libraries/DOvuri_Lib/settings';
import { isOnWhiteList } from '#app/libraries/DOvuri_Lib/texts';
import { UserException } from '#app/platform';
import { readAgain } from '#app/platform/blocks/readAgain';
import { resizeImage } from '#app/platform/phone/images';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { Wrapper_ChangeUserPicture } from '../serverActions';

const UserImageLocalException = (text: string) =>
  new UserException('Velaro_UserManagement_MCW.UserImageLocalException', text);

/** The photo as it will be sent; refuses one that cannot be. */
export async function preparedPhoto(photo: Blob, IsOnline: boolean): Promise<Blob> {
  if (!IsOnline) throw UserImageLocalException(await LocalGeneralSetting_GetGenericErrorMessage());
  const [types, endings, size] = await Promise.all(
    ['KOVAIMGMIMEWHITELIST', 'KOVAIMGEXTWHITELIST', 'KOVAIMAGEMAXSIZE'].map(LocalGeneralSetting_GetByCode),
  );
  if (!isOnWhiteList(photo.type, types.TextValue))
    throw UserImageLocalException(`Upload een document met een ${endings.TextValue} extensie.`);
  const megabytes = Math.trunc(size.NumberValue);
  if (photo.size > megabytes * 1024 * 1024)
    throw UserImageLocalException(`Dit document overschrijdt de maximale grootte van ${megabytes} mb.`);
  return Platform_IsiOS() ? resizeImage(photo, { width: 1024, height: 1024 }) : photo;
}

export async function storePhoto(photo: Blob, FileName: string): Promise<void> {
  const ImageBinary = new Uint8Array(await photo.arrayBuffer());
  const sent = { ImageBinary, MimeType: photo.type, FileSize: photo.size, FileName };
  const answer = await Wrapper_ChangeUserPicture(sent);
  const { LocalUser_KOVA_rec } = mustBeAccepted(answer, 'Velaro_UserManagement_MCW.UserImageException');
  await LocalUser_KOVA.createOrUpdate(LocalUser_KOVA_rec);
  readAgain('stored'); // the user may be back at the settings, which show it too
}
