// Timed transactions and log records. Whoever measures something goes on at once; sending comes later.
import { logError } from '#app/platform';
import type { MonitoringTraceRec } from './records';
import * as server from './serverActions';

const sendDelay = 2000;

/** Nobody waits for these, and what fails is lost. */
function sendLater(name: string, send: () => Promise<unknown>): void {
  setTimeout(() => send().catch((error) => logError(name, error)), sendDelay);
}

export const GetTimestamp = (): number => Date.now();
/** The start of a piece of work, for `CloseTransaction`. */
export const OpenTransaction = GetTimestamp;

export interface ClosedTransaction {
  /** What `OpenTransaction` answered. */
  StartInMillis: number;
  GlobalTypeId: number;
  /** The screen, block or action that was measured. */
  Action: string;
  ExternalApp: number;
  Message: string;
  FlowTypeId: number;
  AuxJSON: string;
}
export function CloseTransaction({ StartInMillis, ...described }: ClosedTransaction): void {
  const Latency = GetTimestamp() - StartInMillis;
  sendLater('CloseTransaction', () => server.CloseTransactionAsync({ Latency, ...described }));
}

export const GetEnvironment = async (): Promise<string> => (await server.GetEnvironment({})).Environment;

export const TODELETE_SendTraceLogToElasticAsync = async (
  StructureTraceParent: MonitoringTraceRec[] = [],
): Promise<void> => void (await server.SendTraceLogToElastic({ StructureTraceParent }));

export const TODELETE_SendTraceLogToElastic = (StructureTraceParent: MonitoringTraceRec[]): void =>
  sendLater('SendTraceLogToElastic', () => TODELETE_SendTraceLogToElasticAsync(StructureTraceParent));
