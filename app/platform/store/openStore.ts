// Connects the phone's store to its worker.
import { endFirstVisit } from './firstVisit';
import type { StatementResult } from './sql/database';
import { store } from './store';
import { ask, open, whenHandedOver } from './thread';

export async function openStore(): Promise<void> {
  whenHandedOver(store.disconnect);
  await open();
  store.connect((run) => ask({ run }) as Promise<StatementResult[]>);
  endFirstVisit();
}
