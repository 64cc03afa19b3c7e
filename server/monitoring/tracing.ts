// The requests of phones as transactions. A phone says that one begins and that one is done, not which one.
import { randomBytes } from 'node:crypto';
import { EndTransactionExt, StartTransactionExt } from '#app/monitoring/VO_KT_ElasticAPM/serverActions';
import { isAgentRunning, report, type Transaction } from './agent';
import { serveAnyone } from './serve';

interface Open extends Omit<Transaction, 'duration'> {
  sessionId: string;
  since: number;
}
/** In the order of their start. */
let open: Open[] = [];
/** No request lasts this long: the word that it is done was lost. */
const longest = 120_000;

/** The app has started anew: what its last run left open never ends. */
export const forgetOpen = (sessionId: string) => {
  open = open.filter((one) => one.sessionId !== sessionId);
};

/** The published form in which traces are handed on. */
const traceOf = ({ trace_id, id }: Open) => `00-${trace_id}-${id}-01`;
const parentIn = (trace: string) => /^00-([0-9a-f]{32})-([0-9a-f]{16})-\d\d$/.exec(trace)?.slice(1);

serveAnyone(StartTransactionExt, (inputs, { sessionId }) => {
  if (!isAgentRunning()) return {};
  open = open.filter(({ since }) => performance.now() - since < longest);
  // until a phone hears of its first trace it begins others, which belong to that one too
  const first = sessionId ? open.find((one) => one.sessionId === sessionId && !one.parent_id) : undefined;
  const parent = parentIn(inputs.ElasticApmTraceParentId) ?? (first && [first.trace_id, first.id]);
  const begun: Open = {
    id: randomBytes(8).toString('hex'),
    trace_id: parent?.[0] ?? randomBytes(16).toString('hex'),
    parent_id: parent?.[1],
    name: inputs.TransactionName.slice(0, 1024),
    type: inputs.TransactionType.slice(0, 1024),
    timestamp: Date.now() * 1000,
    sessionId,
    since: performance.now(),
  };
  open.push(begun);
  return { TraceId: traceOf(begun) };
});

serveAnyone(EndTransactionExt, ({ ElasticApmTraceParentId: trace }, { sessionId }) => {
  const place = open.findIndex((one) => one.sessionId === sessionId && (!trace || traceOf(one) === trace));
  if (place < 0) return {};
  const [{ sessionId: _, since, ...transaction }] = open.splice(place, 1);
  report({ ...transaction, duration: performance.now() - since });
  return {};
});
