// New versions of the app's own files. In a browser a service worker keeps them on the phone and fetches the next
// version behind the present one; an installed app carries its files itself and needs none of this.
import { logError } from '../log';

type Progress = (completed: number, total: number) => unknown;
const watching = new Set<Progress>();
/** Told while the files of a new version come in; answers how to stop listening. */
export function onUpgradeProgress(listener: Progress): () => void {
  watching.add(listener);
  return () => void watching.delete(listener);
}

let offer: () => unknown = () => {};
/** What to do when a new version is complete while the app is in use. */
export const whenUpgradeReady = (then: () => unknown) => {
  offer = then;
};

let registration: ServiceWorkerRegistration | undefined;
/** Whether this page came from the service worker: only then are other files a new version. */
let hasVersion = false;
let isAtStart = true;
let isComing = false;
let completed = () => {};
const complete = new Promise<void>((done) => {
  completed = done;
});

/** Has the service worker keep the files of this version and look for a newer one. */
export async function keepFiles(): Promise<void> {
  if (!import.meta.env.PROD || import.meta.env.VITE_PHONE || !navigator.serviceWorker) return;
  const { serviceWorker } = navigator;
  hasVersion = serviceWorker.controller !== null;
  serviceWorker.addEventListener('message', ({ data }) => {
    if (!hasVersion) return; // these are the files of the very version that is open
    isComing = true;
    for (const listener of [...watching]) listener(data.completed, data.total);
  });
  serviceWorker.addEventListener('controllerchange', () => {
    if (!serviceWorker.controller) return; // a full phone took it away: this is no other version
    if (hasVersion) location.reload();
    hasVersion = true;
  });
  serviceWorker.controller?.postMessage('is there a newer version?');
  try {
    // `register` ends only once a version is complete that the browser has begun to fetch by itself
    const found = await (hasVersion ? serviceWorker.ready : serviceWorker.register('/serviceWorker.js'));
    registration = found;
    const changed = ({ target }: Event) => (target as ServiceWorker).state === 'installed' && ready();
    const watch = () => hasVersion && found.installing?.addEventListener('statechange', changed);
    found.addEventListener('updatefound', watch);
    watch();
    if (hasVersion) await found.update();
  } catch (error) {
    logError('keepFiles', error); // offline: the next start asks again
  }
}

function ready() {
  completed();
  if (!isAtStart) offer();
}

/** Goes on in the new version: the page loads anew. */
export const takeInUpgrade = (): void => registration?.waiting?.postMessage('take over');

/**
 * Before the first screen a new version is taken in unasked; one that is coming in gets some seconds for it. Answers
 * whether the page is about to load anew.
 */
export async function upgradeAtStart(): Promise<boolean> {
  if (isComing) await Promise.race([complete, new Promise((resolve) => setTimeout(resolve, 4000))]);
  isAtStart = false;
  if (!hasVersion || !registration?.waiting) return false;
  takeInUpgrade();
  return true;
}
