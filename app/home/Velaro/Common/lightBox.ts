/** Presses the close button of the open full-screen image viewer. */
export const LightBox_Close = (): void =>
  document.querySelector<HTMLElement>('.van-image-preview__close-icon')?.click();
