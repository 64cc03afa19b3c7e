// Pictures over the whole screen, to zoom in on and to swipe through.
import { nextTick } from 'vue';
import { closeOnBack } from '../platform/phone/platform';
import { visit } from '../platform/screens/navigation';

/** Vant names none of its parts. */
const forScreenReaders = [
  ['', 'aria-label', 'Vergrote foto'],
  ['__overlay', 'aria-label', 'Sluiten'],
  ['__close-icon', 'aria-label', 'Sluiten'],
  ['__swipe', 'aria-hidden', 'true'],
];

/** There is one, also after a double tap. */
let viewer: { close(): void } | undefined;
const closeViewer = () => viewer?.close();

export async function openLightbox(images: string[], { startPosition = 0, maxZoom = 3 } = {}): Promise<void> {
  const { number } = visit;
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style'),
  ]);
  if (number !== visit.number) return; // the user has gone elsewhere
  viewer = showImagePreview({
    images,
    startPosition,
    maxZoom,
    closeable: true,
    loop: false,
    showIndex: images.length > 1,
    closeOnPopstate: false,
    onClose: closeOnBack(closeViewer),
  });
  await nextTick();
  for (const [part, attribute, value] of forScreenReaders)
    document.querySelector(`.van-image-preview${part}`)?.setAttribute(attribute, value);
}
