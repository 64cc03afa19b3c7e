// Times every request of the web view as a transaction of the application server's agent. The server is told when a
// request begins and when it is done; the request itself never waits for that.
import { caught, logError, trace } from '#app/platform';
import { passInAddress } from '#app/platform/calls/accessHeaders';
import { EndTransactionExt, Initialize_Server, StartTransactionExt } from './serverActions';
import { variables } from './variables';

interface Service {
  ServiceName: string;
  ServiceVersion: string;
}

/** Monitoring that fails is written down; only the runtime's own failures go on to the caller. */
async function logged<T>(name: string, call: () => Promise<T>): Promise<T | undefined> {
  try {
    return await call();
  } catch (error) {
    trace(name, 'failed');
    logError(name, caught(error));
  }
}

export async function StartTransaction(
  transaction: Service & { TransactionName: string; TransactionType: string },
): Promise<void> {
  const ElasticApmTraceParentId = variables.ElasticParentTraceId;
  const answer = await logged('StartTransaction', () =>
    StartTransactionExt({ ...transaction, ElasticApmTraceParentId }),
  );
  variables.ElasticParentTraceId ||= answer?.TraceId ?? '';
}

export const EndTransaction = async (ParentTraceId = ''): Promise<void> =>
  void (await logged('EndTransaction', () => EndTransactionExt({ ElasticApmTraceParentId: ParentTraceId })));

/** The calls of monitoring itself and of the runtime. */
const skipped = ['Transaction', 'rum/events', 'moduleservices', 'ElasticRUM'];

/** After the work at hand: telling the server takes longer than the caller of a request should lose. */
const soon = (tell: () => Promise<void>) =>
  setTimeout(() => tell().catch((error) => logError('request tracing', error)));

/** Installs the hook; it stays for as long as the page lives. */
export function traceRequests(service: Service): void {
  const addresses = new WeakMap<XMLHttpRequest, string>();
  const { open } = XMLHttpRequest.prototype;

  function follow(this: XMLHttpRequest) {
    const address = addresses.get(this)!;
    if (skipped.some((part) => address.includes(part))) return;
    if (this.readyState === XMLHttpRequest.DONE) soon(EndTransaction);
    if (this.readyState !== XMLHttpRequest.OPENED) return;
    // what follows the path may be a signature, and what stands before it a pass
    const TransactionName = address.replace(/[?#].*/s, '').replace(passInAddress, '/');
    soon(() => StartTransaction({ ...service, TransactionName, TransactionType: 'xhr_server' }));
  }
  XMLHttpRequest.prototype.open = function (this: XMLHttpRequest, ...given: unknown[]) {
    // a request object can be opened again, for another address
    if (!addresses.has(this)) this.addEventListener('readystatechange', follow);
    addresses.set(this, String(given[1]));
    return Reflect.apply(open, this, given);
  };
}

interface ServerMonitoring {
  MonitoringAPM: string;
  APMTransaction_Enabled?: boolean;
}
/** Starts the server's agent, once for each start of the app. */
export async function InitializeServer({
  MonitoringAPM,
  APMTransaction_Enabled = true,
}: ServerMonitoring): Promise<void> {
  variables.ElasticParentTraceId = '';
  const { Success, ...service } = await Initialize_Server({ MonitoringAPM });
  if (Success && APMTransaction_Enabled) traceRequests(service);
}
