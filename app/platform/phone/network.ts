// Whether the phone has a network, at this moment and when it changes.

import { shallowRef } from 'vue';
import { isNative } from './platform';
import { Network } from './plugins';

type Listener = (isOnline: boolean) => void;
const listeners = new Set<Listener>();
const online = shallowRef(true);
let watching = false;
let changedAt = -Infinity;

function changed(now: boolean, at = performance.now()) {
  if (now === online.value) return;
  online.value = now;
  changedAt = at;
  for (const listener of [...listeners]) listener(now);
}

function watch() {
  watching = true;
  online.value = navigator.onLine ?? true;
  // some web views always claim to be online
  if (isNative()) askPhone().catch(askPage);
  else askPage();
}

async function askPhone() {
  await Network.addListener('networkStatusChange', ({ connected }) => changed(connected));
  changed((await Network.getStatus()).connected, -Infinity);
}

function askPage() {
  addEventListener('online', () => changed(true));
  addEventListener('offline', () => changed(false));
}

/** A view that asks is drawn again when the answer changes. */
export function isOnline(): boolean {
  if (typeof addEventListener === 'undefined') return true;
  if (!watching) watch();
  return online.value;
}

/** As long as a phone has no network while it goes from Wi-Fi to mobile. */
const longestGap = 4000;
/** Waits for a network that has only just gone. Answers whether it has come back. */
export async function networkReturns(): Promise<boolean> {
  const left = changedAt + longestGap - performance.now();
  if (isOnline() || left <= 0) return false;
  await new Promise<unknown>((done) => {
    const stop = onNetworkChange(done);
    setTimeout(() => done(stop()), left);
  });
  return isOnline();
}

/** Told once for every change; answers how to stop listening. */
export function onNetworkChange(listener: Listener): () => void {
  isOnline();
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
