// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { CommunicationFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { forgetSession, readSession } from '#app/platform/calls/session';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LocalAppVersionsRec } from '../MobileForceInstallManager_Ext/records';
import { LocalAppVersions } from '../MobileForceInstallManager_Ext/tables';
import { isNewer, Utils_SplitVersion } from '../MobileForceInstallManager_Ext/versionText';
import { CheckUpdates } from './CheckUpdates';
import { AppUpdate_Check, AppUpdate_IsIgnored, AppUpdate_SetIgnored } from './check';
import { AppUpdateIgnored } from './tables';

/** What the server knows; undefined: nothing arrives. */
let released: { version: string; isMandatory?: boolean }[] | undefined = [];
/**
 * Milliseconds before the server answers. At 0 no timer is set at all, so a test with fake timers
 * need not advance them.
 */
let delay = 0;
// One store in memory and one pretended server serve all tests; `released` and `delay` steer the
// answers.
beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  useTransport(async (_method, path) => {
    // Comes before the delay and the missing connection, so reading the session works in either
    // case.
    if (path.endsWith('session')) return { status: 200, text: JSON.stringify({ outputs: { UserId: 1 } }) };
    if (delay) await new Promise((resolve) => setTimeout(resolve, delay));
    if (!released) throw new CommunicationFailure('no connection');
    const RecentVersions = released.map(({ version, isMandatory = false }, i) => ({
      Id: i + 1,
      VersionNumber: version,
      VersionInteger: Utils_SplitVersion(version).Number,
      UserFlagMustInstallNewBuild: isMandatory,
    }));
    // 1.0.0 plays the installed version here: a released 1.0.0 alone makes nothing outdated.
    const newer = released.filter(({ version }) => isNewer(version, '1.0.0'));
    const MustUpdate = newer.some(({ isMandatory }) => isMandatory);
    const outputs = { IsOutdated: newer.length > 0, MustUpdate, RecentVersions };
    return { status: 200, text: JSON.stringify({ outputs }) };
  });
});
// The tables outlive a test, so a version known or set aside in one would change the outcome of
// the next.
beforeEach(async () => {
  released = [];
  delay = 0;
  await AppUpdateIgnored.deleteAll();
  await LocalAppVersions.deleteAll();
});
// Also after a failed test, which would otherwise leave its fake timers to the next one.
afterEach(() => vi.useRealTimers());

// The parts weigh 100, 10 and 1: 1.2.3 gives 100 + 20 + 3 = 123. A fourth part is dropped, and a
// part that does not start as a number counts as 0, so `x1.2.3` gives 23. Parts above 9 run over
// into the next weight: 1.10.0 gives 200, the same as 2.0.0.
test.each([
  ['1.2.3', 123],
  ['3', 300],
  ['', 0],
  ['1.2.3.4', 123],
  ['1.2.rc', 120],
  ['1..3', 103],
  ['x1.2.3', 23],
  ['-1.0.0', -100],
  ['1.10.0', 200],
])('"%s" is the number %i', (version, number) => expect(Utils_SplitVersion(version).Number).toBe(number));

test('the start asks about a newer version until it is set aside; the user, and one that is mandatory, always', async () => {
  expect(await AppUpdate_Check(false)).toEqual({ IsOutdated: false });
  released = [{ version: '1.0.0' }, { version: '1.10.0' }, { version: '1.9.0' }];
  expect(await AppUpdate_Check(false)).toEqual({ IsOutdated: true });
  await AppUpdate_SetIgnored({ VersionNumber: '0.1', VersionInteger: 10 });
  // Takes the place of number 10, hence one row is left and 10 is no longer ignored.
  await AppUpdate_SetIgnored({ VersionNumber: '1.10.0', VersionInteger: 200 });
  expect([await AppUpdateIgnored.count(), await AppUpdate_IsIgnored(10)]).toEqual([1, false]);
  expect(await AppUpdate_Check(false)).toEqual({ IsOutdated: false });
  expect(await AppUpdate_Check(true)).toEqual({ IsOutdated: true });
  // This is 1.9.0, while 1.10.0 stays set aside. A mandatory version among the newer ones is
  // enough for the start to skip the question of what was set aside.
  released[2].isMandatory = true;
  expect(await AppUpdate_Check(false)).toEqual({ IsOutdated: true });
});

test('a slow or missing connection does not hold up the start, and fails only whoever asks', async () => {
  // Gives the phone a version of its own to fall back on when the server is late.
  await LocalAppVersions.create(LocalAppVersionsRec({ Id: 1, VersionNumber: '2.0.0', VersionInteger: 200 }));
  vi.useFakeTimers();
  delay = 3000;
  const started = AppUpdate_Check(false);
  // Past the 1000 ms that a start waits, well before the answer at 3000: the result comes from the
  // phone's 2.0.0.
  await vi.advanceTimersByTimeAsync(1100);
  expect(await started).toEqual({ IsOutdated: true });
  delay = 0;
  released = undefined;
  // A failure is not a late answer: it ends in the `catch`, which says no although the phone still
  // knows 2.0.0.
  expect(await AppUpdate_Check(false)).toEqual({ IsOutdated: false });
  await expect(AppUpdate_Check(true)).rejects.toThrow(/Zonder verbinding/);
});

test('a user’s start waits for the server only when the phone knows of a version', async () => {
  // Sets the current user. Without one, every start waits for the server.
  await readSession();
  onTestFinished(forgetSession);
  vi.useFakeTimers();
  released = [{ version: '2.0.0' }];
  delay = 500;
  // The phone knows nothing yet, so the start goes on at once while the check continues behind it.
  expect(await AppUpdate_Check(false)).toEqual({ IsOutdated: false });
  // The first advance lets the previous check arrive and be stored. The second runs beside the new
  // start, which now waits; 500 ms is within its patience.
  const nextStart = async () => {
    await vi.advanceTimersByTimeAsync(delay);
    return (await Promise.all([AppUpdate_Check(false), vi.advanceTimersByTimeAsync(delay)]))[0];
  };
  expect(await nextStart()).toEqual({ IsOutdated: true });
  released = []; // withdrawn
  // The phone still knows 2.0.0, so the start waits, and the server's word then wins over it.
  expect(await nextStart()).toEqual({ IsOutdated: false });
});

test.each([
  [
    'a newer version',
    [{ version: '7.0.0', isMandatory: true }],
    ['CheckedUpdates', true, true, '7.0.0', 700],
  ],
  ['none', [], ['CheckedUpdates', false, false, '', 0]],
  ['no connection', undefined, ['ErrorOccurred', expect.stringMatching(/Zonder verbinding/)]],
])('the check reports after two seconds: %s', async (_case, known, event) => {
  released = known;
  // Only these two are replaced; everything else that depends on time goes on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const block = showBlock(CheckUpdates, { events: ['CheckedUpdates', 'ErrorOccurred'] });
  await vi.advanceTimersByTimeAsync(1999);
  // One millisecond early no version has been stored, so the check has not gone through yet.
  expect(await LocalAppVersions.count()).toBe(0);
  await vi.advanceTimersByTimeAsync(1);
  vi.useRealTimers();
  // The check still has to await the server and the store after the timer fires, so the event is
  // polled for. Comparing the whole list also proves that nothing else was raised.
  await vi.waitFor(() => expect(block.raised).toEqual([event]));
  block.end();
});

test('a check that the user leaves in time never runs', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  showBlock(CheckUpdates).end();
  // Ending the block has cleared the timer, rather than letting it fire into a block that is gone.
  expect(vi.getTimerCount()).toBe(0);
});

// The answer comes at 4000 ms. At 1100 the start has already gone on with no, as the phone knows
// no version; 3000 more brings the time to 4100, and by then `hold` has run once if the version is
// mandatory and otherwise not at all.
test.each([true, false])(
  'a late answer holds the user only for a mandatory version: %s',
  async (isMandatory) => {
    vi.useFakeTimers();
    released = [{ version: '2.0.0', isMandatory }];
    delay = 4000;
    const hold = vi.fn(async () => {});
    const started = AppUpdate_Check(false, hold);
    await vi.advanceTimersByTimeAsync(1100);
    expect(await started).toEqual({ IsOutdated: false });
    await vi.advanceTimersByTimeAsync(3000);
    expect(hold).toHaveBeenCalledTimes(isMandatory ? 1 : 0);
  },
);
