// A user's own photo. Only a small copy is kept: upright, and without what the camera wrote into it.
import { now } from '#app/platform';
import { Wrapper_ChangeUserPicture } from '#app/settings/Velaro_UserManagement_MCW/serverActions';
import { serve, signedIn } from '../core/actions';
import { mustBeAllowedPicture, smallCopyOrRefusal } from '../libraries/pictures';
import { personChanged } from '../users/people';
import { profileOf } from '../users/profile';
import { UserPhoto } from '../users/tables';

serve(Wrapper_ChangeUserPicture, signedIn, async ({ ImageBinary }, { userId: UserId }) => {
  await mustBeAllowedPicture(ImageBinary);
  const Content = await smallCopyOrRefusal(UserId, ImageBinary, 384);
  await UserPhoto.createOrUpdate({ UserId, Content, MimeType: 'image/jpeg', ChangedOn: now() });
  await personChanged(UserId);
  return { LocalUser_KOVA_rec: await profileOf(UserId) };
});
