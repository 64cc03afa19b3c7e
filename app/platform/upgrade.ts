// New versions of the app's own files. In a browser a service worker keeps them on the phone and fetches the next
// version behind the present one; an installed app carries its files itself and needs none of this.
import { clientVariables } from './clientVariables';
import { logError } from './log';
import { boolean } from './records';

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

const kept = clientVariables('upgrade', { IsNew: boolean });
/** Whether this is the first start of a version that was taken in; true once. */
export function isUpgraded(): boolean {
  const { IsNew } = kept;
  kept.IsNew = false;
  return IsNew;
}

let registration: ServiceWorkerRegistration | undefined;
/** Ends when the version that comes in is complete, or cannot be had now. */
let coming: Promise<void> | undefined;
let isAtStart = true;

/** Has the service worker keep the files of this version and look for a newer one. */
export async function keepFiles(): Promise<void> {
  if (!import.meta.env.PROD || import.meta.env.VITE_PHONE || !navigator.serviceWorker) return;
  const { serviceWorker } = navigator;
  let hasVersion = serviceWorker.controller !== null;
  serviceWorker.addEventListener('message', ({ data: { completed, total } }) => {
    if (hasVersion) for (const listener of [...watching]) listener(completed, total);
  });
  serviceWorker.addEventListener('controllerchange', () => {
    if (hasVersion) location.reload();
    hasVersion = true; // the first worker keeps the very version that is open
  });
  try {
    registration = await serviceWorker.register('/serviceWorker.js');
    registration.addEventListener('updatefound', follow);
    follow();
    if (hasVersion) await registration.update();
  } catch (error) {
    logError('keepFiles', error); // offline: the next start asks again
  }
}

function follow() {
  const worker = registration?.installing;
  if (!worker || !navigator.serviceWorker.controller) return;
  coming = new Promise((done) => {
    worker.addEventListener('statechange', () => {
      done();
      if (worker.state === 'installed' && !isAtStart) offer();
    });
  });
}

/** Goes on in the new version: the page loads anew. */
export function takeInUpgrade(): void {
  kept.IsNew = true;
  registration?.waiting?.postMessage('take over');
}

/**
 * Before the first screen a new version is taken in unasked; one that is coming in gets some seconds for it. Answers
 * whether the page is about to load anew.
 */
export async function upgradeAtStart(patience = 4000): Promise<boolean> {
  await Promise.race([coming, new Promise((resolve) => setTimeout(resolve, coming ? patience : 0))]);
  isAtStart = false;
  if (!registration?.waiting) return false;
  takeInUpgrade();
  return true;
}
