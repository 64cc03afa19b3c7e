/*
 * Runs the monitoring of phone and server together: app modules call the real server actions, and
 * a receiver on this machine keeps what the agent delivers. The environment is set before the
 * server's modules are imported, because they read it while loading. Along the way it checks how
 * traces hang together, which sealed settings open, what is stored of a log, and that a silent or
 * absent receiver holds nobody up. The tests share one server and one receiver, so their order
 * matters: counts run on from test to test, and the last one closes the receiver.
 */
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { applicationKey } from '#app/platform/calls/application';
import { createServer } from '../core/http';
import { startTestServer } from '../core/testing';
import { startReceiver } from './testing';

/**
 * It has to listen before anything else happens, since its port is known only then and goes into
 * APM_SERVER_URL.
 */
const receiver = await startReceiver();
/**
 * Ten characters, ten times: exactly the 100 that settings.ts demands, with each permitted sign in
 * it. A shorter key would make that import throw.
 */
const key = 'aB3#$%&*=@'.repeat(10);
// The slash at the end is there to be taken off: agentSettings strips it, and a test below expects
// the bare address.
vi.stubEnv('APM_SERVER_URL', `${receiver.address}/`);
vi.stubEnv('APM_SECRET_TOKEN', 'token-of-the-agent');
vi.stubEnv('VITE_MONITORING_KEY', key);
/**
 * Imported only now. With an import at the top, settings.ts would have read the environment before
 * the stubs were in place, and nothing would be monitored.
 */
const { MonitoringEntry } = await import('./logs');
await import('./start');
await import('../directory/signIn');
const { demonstration } = await import('../demo');

const server = startTestServer();
for (const make of demonstration) await make();
afterAll(async () => {
  await server.close();
  await receiver.close();
});
// Also runs after a test that failed halfway. With the clock still faked, the real pauses of the
// last test would never end.
afterEach(() => {
  vi.useRealTimers();
});

/** The web view's request object, as far as a hook sees it. */
class Request extends EventTarget {
  static OPENED = 1;
  static DONE = 4;
  readyState = 0;
  given: unknown[] = [];
  open(...given: unknown[]) {
    this.given = given;
    this.enter(1);
  }
  /**
   * The state is set before the event goes out, because listeners read readyState when they hear
   * of it.
   */
  enter(state: number) {
    this.readyState = state;
    this.dispatchEvent(new Event('readystatechange'));
  }
}

function phone(userId: number) {
  // A new subclass for each phone: what is changed on the class or its own prototype does not
  // reach the next phone.
  vi.stubGlobal('XMLHttpRequest', class extends Request {});
  return server.person(userId, async () => ({
    ...(await import('#app/monitoring/VO_KT_APM_BL/start')),
    ...(await import('#app/monitoring/VO_KT_ElasticAPM/tracing')),
    ...(await import('#app/monitoring/VO_KT_ElasticAPM/serverActions')),
    ...(await import('#app/monitoring/VO_KT_ElasticRUM/serverActions')),
    ...(await import('#app/monitoring/VO_KT_Logs_BL/serverActions')),
    ...(await import('#app/monitoring/VO_KT_Logs_BL/transactions')),
    ...(await import('#app/platform/log')),
  }));
}
/**
 * Uses the global class that phone() puts in place, so a phone must have been started first.
 */
const opened = (...given: unknown[]) => {
  const request = new XMLHttpRequest() as unknown as Request;
  request.open(...given);
  return request;
};

test('the requests of one start of the app become one trace', async () => {
  const { app } = await phone(1);
  await app.Initialize_APM_RUM();

  // All five arguments must reach the real open unchanged, while the name of the transaction must
  // lose the query and the fragment, so that the secret in them is not reported.
  const given = ['POST', 'https://velaro/screenservices/Feed?sig=secret#place', true, 'user', 'word'];
  const first = opened(...given);
  expect(first.given).toEqual(given);
  // Four requests finish, but two transactions are expected: Feed and /a/transaction. The session
  // address and the logging call itself must leave none.
  const others = ['/a/transaction', '/moduleservices/session', '/VO_KT_Logs_BL/ActionCloseTransactionAsync'];
  for (const request of [first, ...others.map((address) => opened('GET', address))]) request.enter(4);
  // The agent gathers for a second before it sends, so the wait is given ten seconds.
  await vi.waitFor(() => expect(receiver.transactions()).toHaveLength(2), 10_000);

  // the same object, opened again for another address
  first.open('GET', 'https://velaro/pass/a1.2.b-c_/later');
  first.enter(4);
  await vi.waitFor(() => expect(receiver.transactions()).toHaveLength(3), 10_000);

  // The agent keeps the order in which transactions ended, so the first is the one without a
  // parent, and the others must carry its trace and its id.
  const [parent, ...children] = receiver.transactions();
  expect(parent).toMatchObject({ name: 'https://velaro/screenservices/Feed', type: 'xhr_server' });
  expect(parent.parent_id).toBeUndefined();
  expect(children.map(({ name }) => name)).toEqual(['/a/transaction', 'https://velaro/later']);
  for (const { trace_id, parent_id } of children)
    expect([trace_id, parent_id]).toEqual([parent.trace_id, parent.id]);
  expect(receiver.requests[0]).toMatchObject({
    path: '/intake/v2/events',
    authorization: 'Bearer token-of-the-agent',
  });
});

test('settings open only with their own key, and only for this application', async () => {
  const { app } = await phone(0);
  const { MonitoringAPM, MonitoringRUM } = await app.APM_RUM_Settings();
  const { PlainText } = await app.DecryptText_Cache({ CipherText: MonitoringRUM, Secret: key });
  expect(JSON.parse(PlainText)).toMatchObject({ ServerURL: receiver.address, ServiceName: 'Velaro' });
  expect(PlainText).not.toContain('token-of-the-agent');
  // This text is sealed with the server's own key, so even the right key of the browser does not
  // open it.
  await expect(app.DecryptText_Cache({ CipherText: MonitoringAPM, Secret: key })).rejects.toThrow();

  expect(await app.Initialize_Server({ MonitoringAPM })).toMatchObject({ Success: true });
  // An empty text, one sealed with the other key, and one with a changed end: unseal gives
  // undefined for each, and the answer keeps Success at false.
  for (const forged of ['', MonitoringRUM, `${MonitoringAPM.slice(0, -4)}AAAA`])
    expect(await app.Initialize_Server({ MonitoringAPM: forged })).toMatchObject({ Success: false });

  const { APM_RUM_Settings } = await import('#app/monitoring/VO_KT_APM_BL/serverActions');
  expect(await APM_RUM_Settings({ AppKey: applicationKey })).toMatchObject({ RUM_Enabled: true });
  // One wrong character in the application key gives the same empty answer as a server without
  // monitoring.
  expect(await APM_RUM_Settings({ AppKey: applicationKey.replace(/^./, 'x') })).toEqual({
    ...{ APM_Enabled: false, RUM_Enabled: false, APMTransaction_Enabled: false },
    ...{ MonitoringAPM: '', MonitoringRUM: '' },
  });
});

test('a closed transaction is stored with its latency and the user of the session', async () => {
  const { app, offline } = await phone(1);
  // Only these two are faked, so the latency is exactly the 350 ms that pass below, while the rest
  // of the call runs on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] });
  const StartInMillis = app.OpenTransaction();
  vi.advanceTimersByTime(350);
  const closed = { GlobalTypeId: 1, FlowTypeId: 3, ExternalApp: 1, Message: '', AuxJSON: '{"UserId":"7"}' };
  app.CloseTransaction({ ...closed, StartInMillis, Action: 'WB_ConversationList' });
  // The log leaves two seconds after the transaction closed: at 1999 ms there is no row yet, and
  // one millisecond later it is sent.
  vi.advanceTimersByTime(1999);
  expect(await MonitoringEntry.count()).toBe(0);
  vi.advanceTimersByTime(1);
  await vi.waitFor(async () => expect(await MonitoringEntry.count()).toBe(1));
  // UserId is 1, from the session. The 7 inside AuxJSON is only text and must not become the row's
  // user.
  expect(await MonitoringEntry.first()).toMatchObject({
    ...{ UserId: 1, Duration: 350, Action: 'WB_ConversationList', AuxJSON: '{"UserId":"7"}' },
    ...{ GlobalType: 'conversationList', Flow: 'planningOverview', ExternalApp: 'velaro' },
    ...{ Environment: 'DEVELOPMENT', ApplicationName: 'Velaro' },
  });

  offline(true);
  app.CloseTransaction({ ...closed, StartInMillis, Action: 'lost' });
  vi.advanceTimersByTime(2000);
  // Offline the log is lost, but closing the transaction does not throw; the failure is found in
  // the phone's own log.
  await vi.waitFor(() => expect(app.logEntries().at(-1)?.source).toBe('CloseTransaction'));
  offline(false);
  // 20,000 characters go past the 16,000 that serveAnyone accepts.
  await expect(
    app.CreateGlobalLogAsync({ ...closed, Action: 'x', Message: 'x'.repeat(20_000) }),
  ).rejects.toMatchObject({ code: 'too-large' });
  // Still the one row from before: neither the lost log nor the refused one was stored.
  expect(await MonitoringEntry.count()).toBe(1);
});

test('monitoring that calls too often is refused, and takes nothing from other calls', async () => {
  const { GetEnvironment } = await import('#app/monitoring/VO_KT_Logs_BL/serverActions');
  // One call is allowed of each kind, so the second call to monitoring is already too many.
  const http = createServer({ inSession: 1, without: 1 });
  const payload = { version: GetEnvironment.version };
  const statuses: number[] = [];
  for (const url of [GetEnvironment.endpoint, GetEnvironment.endpoint, 'screenservices/unknown']) {
    const reply = await http.inject({
      method: 'POST',
      url: `/${url}`,
      payload,
      headers: { 'x-velaro': '1' },
    });
    statuses.push(reply.statusCode);
  }
  // The third address does not exist. It gets 404 and not 429, which shows that the monitoring
  // calls did not use up its share.
  expect(statuses).toEqual([200, 429, 404]);
});

test('nobody waits for a monitoring server that hangs, or misses one that is gone', async () => {
  const { app, offline } = await phone(1);
  await app.Initialize_APM_RUM();
  const since = Date.now();
  const named = { ServiceName: '', ServiceVersion: '', TransactionName: 'x', TransactionType: 'y' };
  const measure = async () => {
    await app.StartTransaction(named);
    await app.EndTransaction();
  };
  receiver.fallSilent();
  await measure();
  // Longer than the second for which the agent gathers, so its request is under way and unanswered
  // when the next calls come.
  await new Promise((done) => setTimeout(done, 1200)); // the agent is waiting for its answer now
  await measure();
  await receiver.close();
  await new Promise((done) => setTimeout(done, 1200));
  await measure();
  // The pauses take 2.4 seconds. A call that waited for the silent receiver would hang until the
  // agent gives up after ten, well past this limit.
  expect(Date.now() - since).toBeLessThan(8000);
  expect(app.logEntries()).toEqual([]);

  offline(true);
  // Neither step may throw, or the test would end here. Each leaves one error in the phone's log
  // instead.
  await measure();
  const failures = app.logEntries().filter(({ kind }) => kind === 'error');
  expect(failures.map(({ source }) => source)).toEqual(['StartTransaction', 'EndTransaction']);
});
