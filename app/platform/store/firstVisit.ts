// A browser that has nothing of the app yet. On a shop's line the store's engine and the files for later would keep
// the sign-in screen waiting for seconds: they come behind it, and until then the store is known to be empty.
import { isNative } from '../phone/platform';
import { storeFolder } from './engine/folder';

let isFirst = Promise.resolve(false);
/** Whether the store is still to be made. */
export const isFirstVisit = () => isFirst;

/** Called before anything else; a page that came from the phone's own files is no first visit. */
export function lookForStore(): Promise<boolean> {
  if (!isNative() && !navigator.serviceWorker?.controller)
    isFirst = Promise.resolve()
      .then(storeFolder)
      .then(
        () => false,
        // a full phone does not show the folder either: whoever was ever signed in here has one
        () => !localStorage.getItem('velaro.session'),
      );
  return isFirst;
}
export const endFirstVisit = () => {
  isFirst = Promise.resolve(false);
};
