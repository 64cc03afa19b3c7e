import { MessageKind, showMessage } from '#app/platform/screens/messages';
import { runtimeText } from '#app/platform/screens/runtimeTexts';
import { takeInUpgrade } from '#app/platform/screens/upgrade';

/** A radio button or a tick always has a value. */
const fields = '.screen input:not([type=radio], [type=checkbox]), .screen textarea';
const isWriting = () =>
  [...document.querySelectorAll<HTMLInputElement>(fields)].some(
    ({ value, defaultValue }) => value !== defaultValue,
  );

/** The app's files have a new version, complete on this phone. Not taken in now, the next start does it. */
export const offerUpgrade = () =>
  showMessage(runtimeText(isWriting() ? 'UpgradeRequiredDataLoss' : 'UpgradeRequired'), MessageKind.info, {
    milliseconds: 30_000,
    onTap: takeInUpgrade,
    isAside: true, // whoever reads that unsaved work gets lost first saves it
  });
