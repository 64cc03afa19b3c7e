// A user's own photo. Only a small copy is kept: upright, and without what the camera wrote into it.
import { now } from '#app/platform';
import { Wrapper_ChangeUserPicture } from '#app/settings/Velaro_UserManagement_MCW/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';
import { smallCopy } from '../core/images';
import { acceptedBy } from '../libraries/generalSettings';
import { personChanged } from '../users/people';
import { profileOf } from '../users/profile';
import { UserPhoto } from '../users/tables';

// the bytes decide, not what the phone says about them
serve(Wrapper_ChangeUserPicture, signedIn, async ({ ImageBinary }, { userId: UserId }) => {
  const { types, maxSize } = await acceptedBy('KOVAIMGMIMEWHITELIST', 'KOVAIMAGEMAXSIZE');
  if (ImageBinary.length > maxSize) throw new Refusal('Deze foto is te groot.');
  const { fileTypeFromBuffer } = await import('file-type');
  const type = (await fileTypeFromBuffer(ImageBinary))?.mime ?? '';
  if (!types.includes(type)) throw new Refusal('Dit soort bestand kun je niet als foto gebruiken.');
  const Content = await smallCopy(ImageBinary, 384).catch(() => {
    throw new Refusal('Deze afbeelding is niet te openen.');
  });
  await UserPhoto.createOrUpdate({ UserId, Content, MimeType: 'image/jpeg', ChangedOn: now() });
  await personChanged(UserId);
  return { LocalUser_KOVA_rec: await profileOf(UserId) };
});
