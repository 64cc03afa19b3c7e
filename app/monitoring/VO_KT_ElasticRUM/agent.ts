// The browser agent, which measures page loads and long tasks by itself, and what the app can tell it. Until it has
// been started these operations do nothing.
import type { AgentConfigOptions, ApmBase } from '@elastic/apm-rum';
import { passInAddress } from '#app/platform/calls/accessHeaders';
import { APM_SettingsRec } from './records';
import { DecryptText_Cache } from './serverActions';

let agent: ApmBase | undefined;
export const CheckElastic = (): boolean => agent !== undefined;

/** The monitoring key comes with the build. */
export const CONST_Secret_Cache = (): string => import.meta.env?.VITE_MONITORING_KEY ?? '';

/** Signed addresses, passes and what people search for stay on the phone. */
const withoutSecrets = <T>(payload: T): T =>
  JSON.parse(
    JSON.stringify(payload, (name, value) =>
      ['url', 'referer'].includes(name) ? String(value).replace(/[?#].*/s, '') : value,
    ).replaceAll(passInAddress, '/'),
  );

/** `MonitoringRUM` holds the enciphered settings. */
export async function Elastic_Initialize(MonitoringRUM: string): Promise<void> {
  const Secret = CONST_Secret_Cache();
  if (!Secret) return;
  const { PlainText } = await DecryptText_Cache({ CipherText: MonitoringRUM, Secret });
  const settings = APM_SettingsRec.read(JSON.parse(PlainText));
  const options: AgentConfigOptions & { monitorLongtasks: boolean } = {
    serviceName: settings.ServiceName,
    serverUrl: settings.ServerURL,
    serviceVersion: settings.ServiceVersion,
    pageLoadTransactionName: 'Velaro',
    environment: settings.EnvironmentName,
    monitorLongtasks: true,
    eventsLimit: 500,
    breakdownMetrics: false,
    logLevel: 'warn',
    ignoreTransactions: [/VO_KT_/], // monitoring itself
    // an error that nobody treated may quote what somebody wrote
    disableInstrumentations: ['error', 'eventtarget', 'click'],
  };
  const { apm } = await import('@elastic/apm-rum');
  apm.addFilter(withoutSecrets);
  agent = apm.init(options);
}

/** What was started and not yet ended, by the moment of its start. */
type Started = Map<number, { end(): void } | undefined>;
const transactions: Started = new Map();
const spans: Started = new Map();

function start(started: Started, begun: { end(): void } | undefined): number {
  const id = Date.now();
  if (agent) started.set(id, begun);
  return id;
}
function end(started: Started, id: number): void {
  started.get(id)?.end();
  started.delete(id);
}

interface NewTransaction {
  TransactionName: string;
  TransactionType: string;
  /** The agent may end it by itself, once nothing is going on any more. */
  IsManage: boolean;
}
export const Elastic_StartTransaction = ({
  TransactionName,
  TransactionType,
  IsManage,
}: NewTransaction): number =>
  start(transactions, agent?.startTransaction(TransactionName, TransactionType, { managed: IsManage }));
export const Elastic_EndTransaction = (TransactionId: number): void => end(transactions, TransactionId);

export const Elastic_StartCustomSpan = ({ SpanName, SpanType }: { SpanName: string; SpanType: string }) =>
  start(spans, agent?.startSpan(SpanName, SpanType));
export const Elastic_EndCustomSpan = (SpanId: number): void => end(spans, SpanId);

export const Elastic_SetUserContext = (user: { Id: string | number; Username: string; Email: string }) =>
  agent?.setUserContext({ id: user.Id, username: user.Username, email: user.Email });
/** `Context` is the text of a JSON object. */
export const Elastic_SetCustomContext = (Context: string): void =>
  agent?.setCustomContext(JSON.parse(Context));
export const Elastic_CaptureError = (Error: string): void => agent?.captureError(Error);
