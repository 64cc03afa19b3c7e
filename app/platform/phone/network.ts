// Whether the phone has a network, at this moment and when it changes.

import { shallowRef } from 'vue';
import { isNative } from './platform';
import { Network } from './plugins';

type Listener = (isOnline: boolean) => void;
const listeners = new Set<Listener>();
const online = shallowRef(true);
let watching = false;

function changed(now: boolean) {
  if (now === online.value) return;
  online.value = now;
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
  changed((await Network.getStatus()).connected);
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

/** Told once for every change; answers how to stop listening. */
export function onNetworkChange(listener: Listener): () => void {
  isOnline();
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
