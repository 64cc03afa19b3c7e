// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { nextTick } from 'vue';
import { FeedViewType } from '#app/feed/Feed_MCS/staticLists';
import { WrapperClient_UpdateMyLeaveRequest_New } from '#app/planning/Planning_MCS/requestActions';
import { LeaveRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { CommunicationFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { noConnection } from '#app/platform/failures';
import { signInPlugin } from '#app/platform/phone/signIn/plugin';
import { messageShown } from '#app/platform/screens/messages';
import { hasUnsavedWork, navigateTo } from '#app/platform/screens/navigation';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { endLeftSession, Logout_Run } from '../entry/logout';
import { SelectStoreBlock } from '../FeedFlow/SelectStoreBlock';
import { LeaveRequestCheck } from '../PlanningLeaveRequestFlow/LeaveRequestCheck';
import { beginLogout } from '../signedIn';
import { variables } from '../variables';
import { LoginAzure } from './LoginAzure';
import { PasswordResetAzure } from './PasswordResetAzure';
import { PushNotificationBroker } from './PushNotificationBroker';
import { percentageOf } from './Splash_Custom';
import { WB_CheckAzureADSession } from './WB_CheckAzureADSession';

// Stands in for the page frame: it draws the content and, if there is one, the bottom. The header
// and the frame's own events stay out of these tests, so a handler that only the frame would call
// is not reached here.
vi.mock('./Layout', () => ({
  Layout: (_: object, { slots }: { slots: Record<string, () => unknown> }) => [
    slots.content(),
    slots.bottom?.(),
  ],
}));
// Only navigateTo is replaced. The rest of the module stays real, so hasUnsavedWork still answers
// from what the screens have reported.
vi.mock('#app/platform/screens/navigation', async (original) => ({
  ...(await original<object>()),
  navigateTo: vi.fn(),
}));
vi.mock('../entry/logout', () => ({ endLeftSession: vi.fn(), Logout_Run: vi.fn() }));
/**
 * Hoisted because vi.mock factories run ahead of the ordinary statements of this module. The mock
 * reads this object at each call, not once, so a test can change isAvailable or answer halfway and
 * the next check sees it.
 */
const pinning = vi.hoisted(() => ({ isAvailable: false, answer: { code: '0', message: '' } }));
vi.mock('#app/platform/phone/certificatePinning', () => ({
  isPinningAvailable: () => pinning.isAvailable,
  checkCertificate: async () => pinning.answer,
}));

// One database in memory serves all tests, and its rows outlive the test that wrote them. A test
// that needs certain stores has to put them there itself, as stores() does.
beforeAll(async () => store.connect((await openMemory()).engine.run));
beforeEach(() => localStorage.clear());

// Fractions are cut off, not rounded: 2 of 3 is 66.67 and shows 66. The row 29 of 100 guards the
// order of the sum, since 29 / 100 * 100 comes to just under 29 in floating point and would be cut
// to 28. The last row keeps a division by zero from showing NaN.
test.each([
  [29, 100, 29],
  [2, 3, 66],
  [3, 3, 100],
  [0, 5, 0],
  [0, 0, 0],
])('%i of %i files is %i%', (completed, total, shown) => expect(percentageOf(completed, total)).toBe(shown));

test('the sign-in screen tries to end the former session until the server has heard it', async () => {
  vi.useFakeTimers();
  // The first two tries fail, and each one after that succeeds. Ten minutes of fake time leave
  // ample room for a fourth try, so a count of exactly three proves that the screen stops once it
  // has heard true.
  vi.mocked(endLeftSession).mockResolvedValueOnce(false).mockResolvedValueOnce(false).mockResolvedValue(true);
  const screen = showBlock(LoginAzure);
  await vi.advanceTimersByTimeAsync(600_000);
  expect(endLeftSession).toHaveBeenCalledTimes(3);
  screen.end();
  vi.useRealTimers();
});

// The last column is how often the interactive sign-in may open. Both rows start without any
// account on the phone; they differ only in whether a logout begins while the screen is waiting.
test.each([
  ['whose sign-in has run out is asked for the password', false, 1],
  ['logs out is not, while the screen waits for the server', true, 0],
])('who %s', async (_case, isLeaving, windows) => {
  vi.useFakeTimers();
  useTransport(async () => ({ status: 200, text: '{"outputs":{}}' }));
  const error = { ErrorCode: '', ErrorMessage: '' };
  vi.spyOn(signInPlugin, 'initialise').mockResolvedValue({ error });
  vi.spyOn(signInPlugin, 'accounts').mockResolvedValue({ result: [], error });
  // Spying again on a method that is already spied on gives the same spy, so the calls are cleared
  // to keep the first row's window out of the second row's count.
  const ask = vi.spyOn(signInPlugin, 'interactive').mockResolvedValue({ error }).mockClear();
  const block = showBlock(WB_CheckAzureADSession);
  // After 600 ms the window must not have opened yet, or the second row could not end at zero. The
  // logout falls in that gap, and the 2000 ms that follow are when the first row's window opens.
  await vi.advanceTimersByTimeAsync(600);
  if (isLeaving) await beginLogout().catch(() => {}); // there are no files here for its mark
  await vi.advanceTimersByTimeAsync(2000);
  expect(ask).toHaveBeenCalledTimes(windows);
  block.end();
  vi.useRealTimers();
});

test('the sixth press tests the certificate, and so does the twelfth', async () => {
  const screen = showBlock(PasswordResetAzure);
  // Returns as soon as any message stands, and an older one counts too. That is why the checks
  // further down wait for their own text instead of trusting what press returns.
  const press = async (times: number) => {
    for (let i = 0; i < times; i++) await screen.tap('.entry-step');
    await vi.waitFor(() => expect(messageShown()).not.toBe(''));
    return messageShown();
  };
  // The presses add up over the whole test: 1 here, 6 after the next call, 11 after the one that
  // still shows the old message although pinning is now available, then 12 and finally 18. A test
  // of the certificate falls on 6, 12 and 18.
  await screen.tap('.entry-step');
  expect(messageShown()).toBe('');
  expect(await press(5)).toBe('SSL pinning not available!');
  pinning.isAvailable = true;
  expect(await press(5)).toBe('SSL pinning not available!');
  await press(1);
  await vi.waitFor(() => expect(messageShown()).toBe('SSL pinning check certificate succes!'));
  pinning.answer = { code: 'failed', message: 'no pin fits' };
  await press(6);
  await vi.waitFor(() =>
    expect(messageShown()).toBe(
      'SSL pinning check certificate failed!ErrorCode=failed; ErrorMessage=no pin fits',
    ),
  );
  screen.end();
});

/**
 * Fills the table with just these stores, of which only store 1 is in session, and shows the
 * choice once it has a row for each. Without ids the table is emptied and the wait for rows ends
 * at once, so the caller must wait for whatever follows.
 */
async function stores(...ids: number[]) {
  await LocalUserStore.replaceAll(
    ids.map((id) =>
      LocalUserStoreRec({ Id: id, StoreId: id, StoreName: `Winkel ${id}`, IsInSession: id === 1 }),
    ),
  );
  const block = showBlock(SelectStoreBlock, { events: ['StoreChange', 'Cancel'] });
  await vi.waitFor(() => expect(block.place.querySelectorAll('.row')).toHaveLength(ids.length));
  return block;
}

test('a tap on the present store changes nothing, one on another makes it the store in session', async () => {
  variables.SelectedStoreID = 1;
  const block = await stores(1, 2, 3);
  const here = () => [...block.place.querySelectorAll('.row-content')].map((line) => line.textContent);
  expect(here()).toEqual(['je werkt nu hier', '', '']);
  block.given.IsFirstChoice = true; // the server's choice is not yet the user's
  await vi.waitFor(() => expect(here()).toEqual(['', '', '']));
  // The first row is store 1, the one already selected. Even as a first choice it raises Cancel
  // and no StoreChange.
  await block.tap('.row');
  await vi.waitFor(() => expect(block.raised).toEqual([['Cancel']]));
  expect(variables.SelectedStoreID).toBe(1);
  // Index 1 is the row of store 2. The raised events pile up, so the earlier Cancel is still
  // expected in front.
  block.place.querySelectorAll<HTMLElement>('.row')[1].click();
  await vi.waitFor(() => expect(block.raised).toEqual([['Cancel'], ['StoreChange']]));
  expect(variables).toMatchObject({ SelectedStoreID: 2, SelectedStoreName: 'Winkel 2', TotalUserStores: 3 });
  // The array must match in length too, so this also proves that store 1 has lost its mark.
  expect(await LocalUserStore.rows((q) => q.where('IsInSession', '=', true))).toMatchObject([{ StoreId: 2 }]);
  block.end();
});

// The second column is the server's list of stores that share the post, the third the store that
// must be selected afterwards. Store 1 is in [1, 2] and stays; it is not in [3, 2], so store 3
// takes over; an empty list gives nothing to switch to, and store 1 stays.
test.each([
  ['here', [1, 2], 1],
  ['in another store of the user', [3, 2], 3],
  ['nowhere any more', [], 1],
])('the post of a notification that is shared %s', async (_case, StoreIdList, inSession) => {
  variables.SelectedStoreID = 1;
  // The block is shown only to have the table filled, and is taken down before the broker starts.
  (await stores(1, 2, 3)).end();
  useTransport(async () => ({ status: 200, text: JSON.stringify({ outputs: { StoreIdList } }) }));
  const broker = showBlock(PushNotificationBroker, { inputs: { PostId: 9 } });
  const post = ['/Velaro/PostDetail', { PostId: 9, IsNotify: 1 }, expect.anything()];
  await vi.waitFor(() => expect(navigateTo).toHaveBeenLastCalledWith(...post));
  expect(variables.SelectedStoreID).toBe(inSession);
  // Without this the wait for the second broker would be met by the first one's call.
  vi.mocked(navigateTo).mockClear();
  broker.end();

  // one that waits to be placed: its page would look as if it were
  const waiting = showBlock(PushNotificationBroker, { inputs: { PostId: 9, IsWaiting: true } });
  await vi.waitFor(() => expect(navigateTo).toHaveBeenCalled());
  const list = ['/Velaro/FeedList', { FeedTypeViewId: FeedViewType.communicationFeed }, expect.anything()];
  // A waiting post leads to the feed list when some store shares it. With an empty list the broker
  // still opens the post itself, as it does for one that is not waiting.
  expect(vi.mocked(navigateTo).mock.lastCall).toEqual(StoreIdList.length ? list : post);
  vi.mocked(navigateTo).mockClear();
  waiting.end();
});

test('without stores the user is signed out', async () => {
  const block = await stores();
  await vi.waitFor(() => expect(Logout_Run).toHaveBeenCalled());
  // Gives Vue a tick to finish pending updates before the block goes.
  await nextTick();
  block.end();
});

test.each([
  ['waits to be checked', LeaveRequestStatus.draft, true],
  ['was sent', LeaveRequestStatus.submitted, false],
])('a leave request that %s: whether a tapped notification asks first', async (_case, Id, isUnsent) => {
  const outputs = { LeaveRequestStatusRec: { Id }, Result: true };
  useTransport(async () => ({ status: 200, text: JSON.stringify({ outputs }) }));
  const check = showBlock(LeaveRequestCheck);
  // The two values are checked as a pair, because hasUnsavedWork could also be false simply
  // because the request has not been drawn yet.
  await vi.waitFor(() =>
    expect([check.find('.section') !== null, hasUnsavedWork()]).toEqual([true, isUnsent]),
  );
  check.end();
});

// The second column is the status the server holds after the sending call, although the phone
// hears only a failure in both rows.
test.each([
  ['arrived', LeaveRequestStatus.submitted, false],
  ['got lost too', LeaveRequestStatus.draft, true],
])(
  'a leave request whose answer got lost, and that %s: whether it can still be sent',
  async (_case, after, isUnsent) => {
    // Plays the server's memory: a sending call changes it before the connection fails, and every
    // other call reads it. So the screen can find out afterwards whether the request arrived.
    let Id = LeaveRequestStatus.draft;
    let timesSent = 0;
    useTransport(async (_method, path) => {
      if (path === WrapperClient_UpdateMyLeaveRequest_New.endpoint) {
        Id = after;
        timesSent += 1;
        throw new CommunicationFailure(noConnection);
      }
      const outputs = { LeaveRequestStatusRec: { Id }, Result: true };
      return { status: 200, text: JSON.stringify({ outputs }) };
    });
    const { find, tap, failures, end } = showBlock(LeaveRequestCheck);
    await vi.waitFor(() => expect(hasUnsavedWork()).toBe(true));
    await tap('.button-main');
    await vi.waitFor(() => expect([failures.length, find('.button-main') !== null]).toEqual([1, isUnsent]));
    // One tap makes two sending calls but reports a single failure. If the status has become
    // submitted, the button and the unsaved work are gone; if it is still draft, both remain.
    expect([timesSent, hasUnsavedWork()]).toEqual([2, isUnsent]);
    end();
  },
);
