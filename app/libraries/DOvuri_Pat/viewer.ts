/** Whether the full-screen image viewer is open: it stays in the page after closing, hidden. */
export const LightBox_CheckIfOpen = (): boolean =>
  [...document.querySelectorAll<HTMLElement>('.van-image-preview')].some(
    (viewer) => viewer.style.display !== 'none',
  );
