/** Brings a panel and its backdrop into the state asked for; the look animates the change. */
export function startSlideAnimation(
  parentElementId: string,
  elementBackDropId: string,
  elementPopupId: string,
  isOpen: boolean,
  isFullPage: boolean,
) {
  const [parent, backdrop, panel] = [parentElementId, elementBackDropId, elementPopupId].map((id) =>
    document.getElementById(id),
  );
  if (!parent || !backdrop || !panel) return; // gone with its screen
  // what lies behind a closed panel stays in reach, and the other way round
  parent.inert = !isOpen;
  backdrop.classList.toggle('open', isOpen);
  panel.classList.toggle('full-page', isFullPage);
  panel.classList.toggle('open', isOpen);
}
