// Whether the phone has a network, at this moment and when it changes.
import { shallowRef } from 'vue';
import { isNative } from './platform';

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
  if (isNative()) {
    // some web views always claim to be online
    import('@capacitor/network').then(async ({ Network }) => {
      await Network.addListener('networkStatusChange', ({ connected }) => changed(connected));
      changed((await Network.getStatus()).connected);
    });
    return;
  }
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
