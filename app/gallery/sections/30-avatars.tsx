/*
 * Shows avatars with a picture, without one and with an address that stands for a missing file,
 * then the variants for online state, removal and upload. The imported drawings arrive as
 * addresses, which is why they fit straight into `URL`.
 */
import sanne from '#app/art/avatar-1.svg';
import jamila from '#app/art/avatar-2.svg';
import daan from '#app/art/avatar-3.svg';
import { WB_Avatar_ShowAndUpload_v2 } from '#app/libraries/DOvuri_Pat/WB_Avatar_ShowAndUpload_v2';
import { WB_AvatarSelectedPeople_v2 } from '#app/libraries/DOvuri_Pat/WB_AvatarSelectedPeople_v2';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_UserAvatar_URL } from '#app/libraries/DOvuri_Pat/WB_UserAvatar_URL';
import { WB_UserAvatarIsOnline } from '#app/libraries/DOvuri_Pat/WB_UserAvatarIsOnline';
import { Avatar } from '#app/look/Avatar';
import { Icon } from '#app/platform/blocks/Icon';
import { showSuccess } from '#app/platform/screens/messages';
import { GallerySection } from '../GallerySection';

/**
 * The cases differ by what is left out. Lotte has no `URL`, Mees has one that points at no
 * imported drawing, and one avatar has an empty name, so nothing can be derived from it. The
 * removal handler puts the id it receives into its message: 7 reads "Nummer 7 is weggehaald". The
 * last avatar gets neither name nor handler, since uploading is switched off there.
 */
export const AvatarsSection = () => (
  <GallerySection title="Avatar">
    {() => (
      <>
        <div class="gallery-line" style={{ columnGap: '14px' }}>
          <Avatar Name="Sanne Vermeer" URL={sanne} size={56} />
          <Avatar Name="Jamila Bakkali" URL={jamila} IsOnline />
          <WB_UserAvatar_URL Name="Daan Visser" URL={daan} />
          <WB_UserAvatar_URL Name="Lotte Kuiper" />
          <WB_UserAvatar_URL Name="Mees Bos" URL="/missing.jpg" />
          <WB_IconCircle ExtendedClass="icon-circle-color-tertiary-light">
            {{ icon: () => <Icon name="groups" /> }}
          </WB_IconCircle>
        </div>
        <div class="gallery-line" style={{ columnGap: '14px', alignItems: 'start', paddingTop: '8px' }}>
          <WB_UserAvatarIsOnline Name="Emre Yildiz" IsOnline />
          <WB_UserAvatarIsOnline Name="" />
          <WB_AvatarSelectedPeople_v2
            UserId={7}
            Name="Lotte Kuiper"
            UserRemove={(id) => showSuccess(`Nummer ${id} is weggehaald`)}
          />
          <WB_Avatar_ShowAndUpload_v2 Name="Sanne Vermeer" AvatarChosen={() => showSuccess('Foto gekozen')} />
          <WB_Avatar_ShowAndUpload_v2 IsUploadPossible={false} />
        </div>
      </>
    )}
  </GallerySection>
);
