// Pictures over the whole screen, to zoom in on and to swipe through.
import { nextTick } from 'vue';

/** Back closes it by pressing its close icon, so that icon is always there. */
export async function openLightbox(images: string[], { startPosition = 0, maxZoom = 3 } = {}): Promise<void> {
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style'),
  ]);
  showImagePreview({
    images,
    startPosition,
    maxZoom,
    closeable: true,
    loop: false,
    showIndex: images.length > 1,
  });
  await nextTick();
  const close = document.querySelector('.van-image-preview__close-icon');
  close?.setAttribute('aria-label', 'Sluiten');
}
