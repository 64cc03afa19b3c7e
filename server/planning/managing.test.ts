// A manager's own screen, while time goes by.
import '../core/testingPage';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { startTestServer } from '../core/testing';
import { demoUsers, makeDemoUsers } from '../users/demo';
import '../features';
import { makeDemoPlanning } from './demo';
import { ShiftRequest } from './tables';

// The mock renders the content slot before the bottom one. The test below reads its texts in
// document order, so the segments have to come ahead of the badge.
vi.mock('#app/home/Velaro/Common/Layout', () => ({
  Layout: (_: object, { slots }: { slots: Record<string, () => unknown> }) =>
    ['content', 'bottom'].map((place) => slots[place]()),
}));

const server = startTestServer();
afterAll(server.close);
beforeAll(async () => {
  await makeDemoUsers();
  await makeDemoPlanning();
});

test('a request that expires at the manager counts as handled, and leaves her badge', async () => {
  const { app } = await server.person(demoUsers.jamila, async () => ({
    ...(await import('#app/home/Velaro/background/counters')),
    ...(await import('#app/home/Velaro/entry/stores')),
    ...(await import('#app/home/Velaro/PlanningShiftRequestFlow/ShiftRequest_ManagerToHandle')),
    ...(await import('#app/platform/blocks/testing')),
    ...(await import('#app/sync/Velaro_MSync/stores')),
  }));
  await app.SyncWrapper_UserStore();
  await app.Client_SetStoreVariables();
  await app.Sync_PlanningCounter();
  const shows = async (expected: string[]) => {
    const { place, end } = app.showBlock(app.ShiftRequest_ManagerToHandle);
    onTestFinished(end);
    // textContent joins a label and its count, so "Te behandelen1" is the segment with one request
    // in it. The last text is the badge of the third item in the bottom bar.
    const counted = '.segment, .bottom-bar-item:nth-child(3) .badge';
    const texts = () => [...place.querySelectorAll(counted)].map((one) => one.textContent);
    await vi.waitFor(() => expect(texts()).toEqual(expected));
  };
  await shows(['Te behandelen1', 'Behandeld4', '2']);
  const waiting = await ShiftRequest.first((q) =>
    q.where('ShiftRequestStatusId', '=', ShiftRequestStatus.sentToManager),
  );
  // Without fake timers this changes only the date, so the polling of waitFor goes on. At the
  // start of the shift the request moves over: the first segment loses its 1, the second goes from
  // 4 to 5 and the badge from 2 to 1.
  vi.setSystemTime(waiting!.StartDateTime);
  onTestFinished(() => void vi.useRealTimers());
  await shows(['Te behandelen', 'Behandeld5', '1']);
});
