// Connects the phone's store to its worker.
import { endFirstVisit } from './firstVisit';
import { setPhoneFull } from './phoneFull';
import type { StatementResult } from './sql/database';
import { store } from './store';
import { ask, open, whenFull, whenHandedOver } from './thread';

export async function openStore(): Promise<void> {
  whenHandedOver(store.disconnect);
  whenFull(setPhoneFull);
  // If this fails, neither `connect` nor `endFirstVisit` is reached, so `isFirstVisit` keeps the
  // answer it had before.
  await open();
  store.connect((run) => ask({ run }) as Promise<StatementResult[]>);
  endFirstVisit();
}
