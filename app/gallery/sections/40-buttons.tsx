/*
 * Shows the text buttons in their kinds and states, followed by the round and bare icon buttons.
 * Handlers either report a tap at once or return a promise that takes a while, so that a button
 * has something to wait for. Nothing is sent or removed by them.
 */
import { ConfirmButton } from '#app/libraries/DOvuri_Pat/ConfirmButton';
import { MenuIcon_Create } from '#app/libraries/DOvuri_Pat/MenuIcon_Create';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_IconCircle_WithoutLink } from '#app/libraries/DOvuri_Pat/WB_IconCircle_WithoutLink';
import { WB_IconNoCircle } from '#app/libraries/DOvuri_Pat/WB_IconNoCircle';
import { WB_ShowAppPackageVersion } from '#app/libraries/DOvuri_Pat/WB_ShowAppPackageVersion';
import { Button } from '#app/look/Button';
import { Icon } from '#app/platform/blocks/Icon';
import { showSuccess } from '#app/platform/screens/messages';
import { GallerySection } from '../GallerySection';

/**
 * For the icon buttons, where a visible message is the sole proof that the tap arrived.
 */
const tapped = () => showSuccess('Getikt');
/**
 * Returns a promise that resolves after 1500 ms and never rejects, so it plays a slow action that
 * succeeds. The promise must be returned: a handler that merely started the timer would look
 * finished at once.
 */
const wait = () => new Promise((resolve) => setTimeout(resolve, 1500));
/**
 * One slots object shared by several buttons. That works because it holds a function, which makes
 * a new icon for each of them; a ready-made vnode could not be reused like this.
 */
const edit = { icon: () => <Icon name="edit" /> };

export const ButtonsSection = () => (
  <GallerySection title="Knoppen">
    {() => (
      <>
        <div class="buttons" style={{ margin: '0 12px' }}>
          <Button onClick={wait}>{() => 'Versturen'}</Button>
          <Button kind="secondary">{() => 'Annuleren'}</Button>
          <Button disabled>{() => 'Offline'}</Button>
          <Button busy>{() => 'Versturen'}</Button>
          <Button kind="danger">{() => 'Verwijderen'}</Button>
          <ConfirmButton sheet={ActionSheetCaller.managerReject} kind="danger" Confirmed={wait}>
            {() => 'Afwijzen'}
          </ConfirmButton>
          <Button kind="secondary">{() => 'Een knop met een tekst over twee regels'}</Button>
        </div>
        <div class="gallery-line">
          <WB_IconCircle aria-label="Bericht schrijven" IconClicked={tapped}>
            {edit}
          </WB_IconCircle>
          <WB_IconCircle IsOnline={false}>{edit}</WB_IconCircle>
          <WB_IconCircle IconColor="var(--color-tertiary)" ExtendedClass="icon-circle-color-tertiary-light">
            {edit}
          </WB_IconCircle>
          <WB_IconCircle_WithoutLink ExtendedClass="icon-circle-filled">{edit}</WB_IconCircle_WithoutLink>
          <WB_IconNoCircle aria-label="Bewerken" IconClicked={tapped}>
            {edit}
          </WB_IconNoCircle>
          <MenuIcon_Create Create={tapped} />
          <WB_ShowAppPackageVersion />
        </div>
      </>
    )}
  </GallerySection>
);
