// The server's agent: hands finished transactions to the monitoring server, some at a time. Nobody waits for it, and
// what cannot be delivered is dropped.
import type { APM_SettingsRec } from '#app/monitoring/VO_KT_APM_BL/records';
import { logFault } from '../core/log';

/** A transaction in the monitoring server's own form. */
export interface Transaction {
  id: string;
  trace_id: string;
  parent_id?: string;
  name: string;
  type: string;
  /** Microseconds. */
  timestamp: number;
  /** Milliseconds. */
  duration: number;
}

const sendEvery = 1000;
const mostWaiting = 2000;
let settings: APM_SettingsRec | undefined;
let waiting: Transaction[] = [];
let isReached = true;

/** Only the first call counts. */
export const startAgent = (given: APM_SettingsRec) => {
  settings ??= given;
};
export const isAgentRunning = () => settings !== undefined;

export function report(transaction: Transaction) {
  if (waiting.length === 0) setTimeout(send, sendEvery).unref();
  if (waiting.length < mostWaiting) waiting.push(transaction);
}

async function send() {
  const transactions = waiting;
  waiting = [];
  try {
    await deliver(transactions, settings!);
    isReached = true;
  } catch (error) {
    if (isReached) logFault('monitoring server', error); // once, however long it is gone
    isReached = false;
  }
}

async function deliver(transactions: Transaction[], to: APM_SettingsRec) {
  const service = {
    name: to.ServiceName,
    version: to.ServiceVersion,
    environment: to.EnvironmentName,
    language: { name: 'javascript' },
    agent: { name: 'velaro-server', version: to.ServiceVersion },
  };
  const events = transactions.map((one) => ({
    transaction: { ...one, sampled: true, span_count: { started: 0 } },
  }));
  const answer = await fetch(`${to.ServerURL}/intake/v2/events`, {
    method: 'POST',
    headers: {
      'content-type': 'application/x-ndjson',
      ...(to.SecretToken && { authorization: `Bearer ${to.SecretToken}` }),
    },
    body: [{ metadata: { service } }, ...events].map((line) => `${JSON.stringify(line)}\n`).join(''),
    signal: AbortSignal.timeout(10_000),
  });
  await answer.body?.cancel();
  if (!answer.ok) throw Object.assign(new Error('refused'), { code: `status ${answer.status}` });
}
