// The loader of the page: everything in it with the class "Loading", whoever drew it.

function setDisplay(display: string) {
  for (const element of document.querySelectorAll<HTMLElement>('.Loading')) element.style.display = display;
}
export const LoadingShow = (): void => setDisplay('block');
export const LoadingHide = (): void => setDisplay('none');
