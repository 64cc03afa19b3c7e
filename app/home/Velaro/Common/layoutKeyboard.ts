// Room for the on-screen keyboard of an iPhone, which lies over the page instead of making it smaller.
import { isElementInViewport } from '#app/libraries/DOvuri_Lib/DOM_Functions';
import { Platform_WhatIs } from '#app/libraries/DOvuri_Lib/platform';
import { Mobile_OperatingSystem } from '#app/libraries/DOvuri_Lib/staticLists';

interface Frame {
  header: HTMLElement | null;
  bottomkeyboard: HTMLElement | null;
}

const isLifted = (wish: boolean) => wish && Platform_WhatIs() === Mobile_OperatingSystem.iOS;

export function AddKeyboardHeightiOS({ header, bottomkeyboard }: Frame, wish: boolean, height: number) {
  if (!isLifted(wish)) return;
  if (bottomkeyboard && !isElementInViewport(bottomkeyboard)) bottomkeyboard.style.height = `${height}px`;
  if (header) header.style.marginTop = isElementInViewport(header) ? '0px' : `${height}px`;
}

export function ZeroHeight({ header, bottomkeyboard }: Frame, wish: boolean) {
  if (!isLifted(wish)) return;
  if (bottomkeyboard) bottomkeyboard.style.height = '0px';
  if (header) header.style.marginTop = '0px';
}

/** Keeps the end of a list in sight while the keyboard takes its room. */
export const AjustFocus = () =>
  setTimeout(() => {
    document.querySelector('[data-value$="bottomoflist"]')?.scrollIntoView(false);
  }, 300);
