// Connects the phone's store to its worker.
import type { StatementResult } from './sql/database';
import { store } from './store';
import { ask, opened, whenHandedOver } from './thread';

export async function openStore(): Promise<void> {
  whenHandedOver(store.disconnect);
  await opened;
  store.connect((run) => ask({ run }) as Promise<StatementResult[]>);
}
