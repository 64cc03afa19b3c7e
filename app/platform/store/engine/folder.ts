export const poolName = 'velaro';

/** Where the store's files lie on the browser's private file system; fails where there are none. */
export const storeFolder = () =>
  navigator.storage.getDirectory().then((all) => all.getDirectoryHandle(`.${poolName}`));
