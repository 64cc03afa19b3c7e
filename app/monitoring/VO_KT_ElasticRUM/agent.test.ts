/*
 * Checks the wrapper around the browser agent against a fake package that writes its calls into
 * one shared list, `told`. The server is replaced at the transport, so the deciphering action
 * still runs and gets a chosen `PlainText`. The order of the tests matters: the agent lives in a
 * module variable, and the first test needs it unset before the second starts it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { useTransport } from '#app/platform/calls/serverCall';
import * as monitoring from './agent';

const told: unknown[][] = [];
const tell =
  (name: string, answer?: unknown) =>
  (...inputs: unknown[]) => {
    told.push([name, ...inputs]);
    return answer;
  };
/**
 * Options are noted only when given, so a span shows up with two arguments and a transaction with
 * three.
 */
const ending = (name: string) => (label: string, type: string, options?: object) => {
  tell(name)(label, type, ...(options ? [options] : []));
  return { end: tell(`end ${label}`) };
};
// The factory can use `tell` and `ending` although it is hoisted, because agent.ts loads the
// package only inside `Elastic_Initialize`.
vi.mock('@elastic/apm-rum', () => {
  const apm = {
    addFilter: tell('filter'),
    // `apm` has no value yet while this object is being built, hence the wrapping function. `init`
    // must answer it, as that answer becomes the agent.
    init: (options: object) => tell('init', apm)(options),
    startTransaction: ending('transaction'),
    startSpan: ending('span'),
    setUserContext: tell('user'),
    setCustomContext: tell('context'),
    captureError: tell('error'),
  };
  return { apm };
});

beforeEach(() => {
  told.length = 0;
});
const transaction = (TransactionName: string, IsManage = false) =>
  monitoring.Elastic_StartTransaction({ TransactionName, TransactionType: 'custom', IsManage });

test('without a key or a sound settings text the agent stays off, and nothing breaks', async () => {
  const transport = vi.fn(async () => ({ status: 200, text: '{"outputs":{"PlainText":""}}' }));
  useTransport(transport);
  await monitoring.Elastic_Initialize('sealed');
  expect(transport).not.toHaveBeenCalled();
  vi.stubEnv('VITE_MONITORING_KEY', 'key');
  // With a key the server is asked, and parsing its empty text throws before an agent is set. The
  // next test stubs no key itself but needs one.
  await expect(monitoring.Elastic_Initialize('sealed')).rejects.toThrow();

  expect(monitoring.CheckElastic()).toBe(false);
  const id = transaction('early');
  // Precision -4 allows a difference of less than 5000 ms.
  expect(id).toBeCloseTo(Date.now(), -4);
  monitoring.Elastic_EndTransaction(id);
  // Without an agent the optional call skips its arguments too, so the text is not even parsed;
  // once the agent runs, the same text throws.
  monitoring.Elastic_SetCustomContext('no JSON');
  monitoring.Elastic_CaptureError('early');
  expect(told).toEqual([]);
});

test('transactions and spans end once, by the moment of their start', async () => {
  const settings = {
    ServerURL: 'https://apm',
    ServiceName: 'Velaro',
    ServiceVersion: '1',
    EnvironmentName: 'T',
  };
  const PlainText = JSON.stringify(settings);
  useTransport(async () => ({ status: 200, text: JSON.stringify({ outputs: { PlainText } }) }));
  await monitoring.Elastic_Initialize('sealed');
  // Each `shift` takes the oldest entry, so this also proves that the filter was added before
  // `init`.
  const [, withoutSecrets] = told.shift() as [string, (payload: object) => object];
  const url = 'https://vora/pass/a1.2.b-c_/files/7/lamp.jpg';
  expect(withoutSecrets({ name: `GET ${url}`, context: { http: { url: `${url}?until=1` } } })).toEqual({
    name: 'GET https://vora/files/7/lamp.jpg',
    context: { http: { url: 'https://vora/files/7/lamp.jpg' } },
  });
  expect(told.shift()).toMatchObject([
    'init',
    { serverUrl: 'https://apm', serviceName: 'Velaro', environment: 'T', eventsLimit: 500 },
  ]);
  expect(monitoring.CheckElastic()).toBe(true);

  // The clock stands still, so both transactions get the same id and the later one takes the place
  // of the first, which is never ended. Spans have a map of their own, so the equal number does no
  // harm there.
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  const replaced = transaction('replaced', true);
  expect(transaction('kept')).toBe(replaced);
  const span = monitoring.Elastic_StartCustomSpan({ SpanName: 'span', SpanType: 'custom' });
  expect(span).toBe(replaced);
  // The second round finds nothing, because ending removes the id.
  for (const _ of ['once', 'twice']) {
    monitoring.Elastic_EndTransaction(replaced);
    monitoring.Elastic_EndCustomSpan(span);
  }
  expect(told).toEqual([
    ['transaction', 'replaced', 'custom', { managed: true }],
    ['transaction', 'kept', 'custom', { managed: false }],
    ['span', 'span', 'custom'],
    ['end kept'],
    ['end span'],
  ]);

  told.length = 0;
  monitoring.Elastic_SetUserContext({ Id: 7, Username: 'u', Email: 'e' });
  monitoring.Elastic_SetCustomContext('{"StoreId":3}');
  expect(() => monitoring.Elastic_SetCustomContext('no JSON')).toThrow(SyntaxError);
  expect(told).toEqual([
    ['user', { id: 7, username: 'u', email: 'e' }],
    ['context', { StoreId: 3 }],
  ]);
});
