// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { nextTick } from 'vue';
import { joinDutchDateTime } from '#app/libraries/DOvuri_Lib/dates';
import { CommunicationFailure, noConnection, ServerFailure } from '#app/platform';
import { readAgain } from '#app/platform/blocks/readAgain';
import { showBlock } from '#app/platform/blocks/testing';
import type { ServerAction } from '#app/platform/calls/serverActions';
import { useTransport } from '#app/platform/calls/serverCall';
import { closeMessage, messageShown } from '#app/platform/screens/messages';
import { hasUnsavedWork, visit } from '#app/platform/screens/navigation';
import { ShiftRequestRec } from '../../Planning_MCS/records';
import {
  Wrapper_ShiftRequestReadNotification,
  Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser,
} from '../../Planning_MCS/requestActions';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '../../Planning_MCS/staticLists';
import { WB_ShiftRequestAddCollega } from './create/WB_ShiftRequestAddCollega';
import { WB_ShiftRequestCheckDetail } from './create/WB_ShiftRequestCheckDetail';
import { WB_ShiftRequestCreate } from './create/WB_ShiftRequestCreate';
import { sendAnswer } from './detail/answerBlock';
import { WB_ShiftRequestDetail } from './detail/WB_ShiftRequestDetail';
import { WB_ShiftTakeOverRequest_Availability } from './detail/WB_ShiftTakeOverRequest_Availability';
import { WB_ShiftRequestInboxAvailable } from './inbox/WB_ShiftRequestInboxAvailable';
import { WB_ShiftRequestInboxInbox } from './inbox/WB_ShiftRequestInboxInbox';
import { WB_ShiftRequestDetailManagerUserSelect } from './manager/WB_ShiftRequestDetailManagerUserSelect';
import { WB_ShiftRequestSendToManagerLastCheck } from './own/WB_ShiftRequestSendToManagerLastCheck';
import * as actions from './serverActions';

/**
 * Names just the two inputs that answers here read by type; the transport hands over whatever the
 * request body held, so other inputs need a cast, as the search test does.
 */
type Answer = (inputs: { MaxRecords: number; ShiftRequestUserStatusId: number }) => object;

/** A server that knows these answers; it tells which actions were called. */
function answering(...answers: [Pick<ServerAction, 'endpoint' | 'actionName'>, Answer][]) {
  // The caller gets this same array back before a call is made, and it fills up as the blocks
  // fetch.
  const called: string[] = [];
  useTransport(async (_method, path, body) => {
    // An endpoint without an answer is no error: it gets status 200 with empty outputs and is left
    // out of the record. A block under test may therefore fetch more than the test cares about.
    const [action, answer] = answers.find(([{ endpoint }]) => endpoint === path) ?? [];
    // Recorded before the answer runs, so a call whose answer throws counts as well. The throw
    // then rejects the transport's promise, which is how these tests let a line drop.
    if (action) called.push(action.actionName);
    return {
      status: 200,
      text: JSON.stringify({ outputs: answer?.(JSON.parse(body ?? '{}').inputs) ?? {} }),
    };
  });
  return called;
}

// The message and the stubbed globals outlive a test, so they are cleared here to keep them out of
// the next one.
afterEach(() => {
  closeMessage();
  vi.unstubAllGlobals();
});

/** Answers what brings the reader to the end of every list. */
function withScrolling() {
  // Keyed by the mark at the end of a list, so a mark that is observed again has its newest
  // callback only.
  const ends = new Map<Element, () => unknown>();
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(private seen: (entries: object[]) => unknown) {}
      /**
       * Observing only stores the callback; nothing counts as seen until the test scrolls.
       */
      observe = (mark: Element) => ends.set(mark, () => this.seen([{ isIntersecting: true }]));
      disconnect() {}
    },
  );
  // Disconnecting forgets nothing, so marks that were taken off the page are skipped here. The
  // promise waits for every page that was asked for and rejects when one of them fails, which lets
  // a test await a lost page.
  return () => Promise.all([...ends].map(([mark, reach]) => mark.isConnected && reach()));
}

test('both lists of a tab grow at their end, and every row has its applicant’s photo', async () => {
  const scrollDown = withScrolling();
  // All rows have the same applicant, but only the first brings the photo. A picture in every row
  // proves that the others borrow it.
  const rows = (count: number) =>
    Array.from({ length: count }, (_, i) => ({
      ShiftRequestId: i + 1,
      CreatedBy: 3,
      UserName: 'Daan',
      UserAvatar: i ? '' : 'AQID',
    }));
  // The lists grow in different ways: the pending one is asked for more records each time and runs
  // out at 30, while the other gets its 45 rows in one go and merely draws more of them.
  const called = answering(
    [
      actions.Available_GetPendingShiftRequests,
      ({ MaxRecords }) => ({ PendingShiftRequestStrList: rows(Math.min(MaxRecords, 30)) }),
    ],
    [actions.Available_GetShiftRequests, () => ({ ShiftRequestStrList: rows(45) })],
  );
  const { place, end } = showBlock(WB_ShiftRequestInboxAvailable);
  const drawn = () =>
    [...place.querySelectorAll('section')].map((one) => one.querySelectorAll('.row img').length);
  // Drawn rows per list after each scroll: the first goes from 20 to 30 and stays there, the
  // second from 20 to 40 to 45.
  for (const expected of [
    [20, 20],
    [30, 40],
    [30, 45],
  ]) {
    await vi.waitFor(() => expect(drawn()).toEqual(expected));
    // Not awaited, as the next round waits for the rows themselves.
    void scrollDown();
  }
  // One call for three steps: the second list grew from rows it already had.
  expect(called.filter((name) => name === 'GetShiftRequests')).toHaveLength(1);
  end();
});

test('where a page got lost, the end of the list offers it again, and the next one follows', async () => {
  const scrollDown = withScrolling();
  let hasLine = true;
  answering([
    actions.Inbox_GetRows,
    ({ MaxRecords }) => {
      if (!hasLine) throw new CommunicationFailure('time-out');
      // Returns as many rows as were asked for, so this list never runs out and each page adds 20.
      return { Rows: Array.from({ length: MaxRecords }, (_, i) => ({ ShiftRequestId: i + 1 })) };
    },
  ]);
  const { place, find, tap, end } = showBlock(WB_ShiftRequestInboxInbox);
  const hasRows = (count: number) =>
    vi.waitFor(() => expect(place.querySelectorAll('.request-row')).toHaveLength(count));
  await hasRows(20);
  hasLine = false;
  // The failed fetch comes back through the observer's callback, so the scroll itself rejects.
  await expect(scrollDown()).rejects.toThrow('time-out');
  hasLine = true;
  // The selector wants the failure after the section, so the button stands below the rows that did
  // arrive.
  await tap('section ~ .failed button');
  // The retry brings the page that got lost, from 20 to 40, and the scroll after it goes on to 60
  // without skipping any.
  await hasRows(40);
  await scrollDown();
  await hasRows(60);
  hasLine = false;
  await expect(scrollDown()).rejects.toThrow('time-out');
  // a search that gets lost too says so above the rows, which are still those of before
  Object.assign(find('input')!, { value: 'Daan' }).dispatchEvent(new Event('input'));
  // The order in the selector is turned round here: a section that follows the failure means the
  // failure stands above the list.
  await vi.waitFor(() => expect(find('.failed ~ section')).not.toBeNull());
  end();
});

test('a search filters both lists of a tab, also when the first got lost and is asked for again', async () => {
  let hasLine = true;
  type Search = { SearchKeyword?: string };
  // Without a keyword the empty string matches both names, so the two lists start with 2 rows
  // each, 4 together.
  const named = ({ SearchKeyword }: Search) =>
    ['Daan', 'Emre']
      .filter((UserName) => UserName.includes(SearchKeyword ?? ''))
      .map((UserName) => ({ UserName }));
  answering(
    [
      actions.Available_GetPendingShiftRequests,
      (inputs) => {
        if (!hasLine) throw new CommunicationFailure('time-out');
        return { PendingShiftRequestStrList: named(inputs as Search) };
      },
    ],
    [actions.Available_GetShiftRequests, (inputs) => ({ ShiftRequestStrList: named(inputs as Search) })],
  );
  const { place, find, tap, end } = showBlock(WB_ShiftRequestInboxAvailable);
  const rows = () => place.querySelectorAll('.request-row').length;
  await vi.waitFor(() => expect(rows()).toBe(4));
  hasLine = false;
  // From here the pending list fails while the other one can still answer.
  Object.assign(find('input')!, { value: 'Daan' }).dispatchEvent(new Event('input'));
  await vi.waitFor(() => expect(find('.failed')).not.toBeNull());
  hasLine = true;
  await tap('.failed button');
  // One Daan per list makes 2. A list that missed the keyword, in the search or in the retry,
  // would make it 3. Rows and failure are compared together, so both must be right at the same
  // moment.
  await vi.waitFor(() => expect([rows(), find('.failed')]).toEqual([2, null]));
  end();
});

test('two applicants of one name do not share a photo', async () => {
  // Row 3 has no photo of its own but shares applicant 3 with row 1; row 2 has the same name but
  // is applicant 4. Photos matched by name would give row 2 a picture too.
  const Rows = [
    { ShiftRequestId: 1, CreatedBy: 3, UserName: 'Daan', UserAvatar: 'AQID' },
    { ShiftRequestId: 2, CreatedBy: 4, UserName: 'Daan' },
    { ShiftRequestId: 3, CreatedBy: 3, UserName: 'Daan' },
  ];
  answering([actions.Inbox_GetRows, () => ({ Rows })]);
  const { place, end } = showBlock(WB_ShiftRequestInboxInbox);
  const havePhotos = () =>
    [...place.querySelectorAll('.request-row')].map((row) => !!row.querySelector('img'));
  await vi.waitFor(() => expect(havePhotos()).toEqual([true, false, true]));
  end();
});

test('a stored night shift names the day of its end, and keeps it until a date is picked', async () => {
  const at = joinDutchDateTime;
  // Crosses midnight and the turn of the year, so an end put on the start's day would be off by a
  // whole day.
  const night = { StartDateTime: at('2036-12-31', '22:00'), EndDateTime: at('2037-01-01', '02:00') };
  const { place, find, raised, end } = showBlock(WB_ShiftRequestCreate, {
    inputs: { ShiftRequestRec: ShiftRequestRec(night) },
    events: ['ShiftRequestChange'],
  });
  // Types into a field and returns the record of the latest event; an entry in raised is the
  // event's name followed by its arguments.
  async function endAfter(field: string, value: string) {
    Object.assign(find(field)!, { value }).dispatchEvent(new Event('input'));
    await nextTick();
    return raised.at(-1)?.[1];
  }
  expect(place.textContent).toContain('Tot Do 01-01-2037');
  // Only the time changes, so the end must stay on 1 January and not fall back to 31 December.
  expect(await endAfter('#Input_EndTime', '03:00')).toMatchObject({ EndDateTime: at('2037-01-01', '03:00') });
  // The picked date replaces the day of the end, while the 03:00 typed before it still stands.
  expect(await endAfter('[type=date]', '2037-01-05')).toMatchObject({
    EndDateTime: at('2037-01-05', '03:00'),
  });
  end();
});

test('a remark counts as unsent work, saved or not, until it is empty again', async () => {
  const form = showBlock(WB_ShiftRequestCreate, {
    inputs: { ShiftRequestRec: ShiftRequestRec({ Description: 'Feest' }) },
  });
  // Read while the form is on the screen, and compared only after it has ended, so a failing
  // expectation leaves no form behind for later tests.
  const unsent = [hasUnsavedWork()];
  for (const Description of ['', 'Toch wel']) {
    // The host hands over a new record, and the tick lets it reach the form before the question is
    // asked.
    form.given.ShiftRequestRec = ShiftRequestRec({ Description });
    await nextTick();
    unsent.push(hasUnsavedWork());
  }
  form.end();
  expect(unsent).toEqual([true, false, true]);
});

test.each([
  ['colleagues are chosen for', WB_ShiftRequestAddCollega, actions.AddCollega_GetCollegas],
  ['is checked', WB_ShiftRequestCheckDetail, actions.CheckDetail_GetShiftRequestById],
])('a request that %s counts as unsent work until it is sent', async (_, block, fetch) => {
  let isSent = false;
  const called = answering([
    fetch,
    () => {
      // The server's refusal is what tells a block that the request is gone; no flag in the app
      // does.
      if (isSent) throw new ServerFailure('forbidden', 'Je hebt dit verzoek al verstuurd.');
      return {};
    },
  ]);
  const unsent: boolean[] = [];
  // The loop assigns the outer variable itself, so the answer above sees each value: first a
  // request that is open, then one that was sent.
  for (isSent of [false, true]) {
    const { place, end } = showBlock(block);
    // Until the fetch has settled there is no refusal yet, and even a sent request would still
    // count as unsent.
    await vi.waitFor(() => expect(place.querySelector('.skeleton')).toBeNull());
    unsent.push(hasUnsavedWork());
    end();
  }
  // The refused call counts too, so 2 means that each showing fetched exactly once.
  expect([unsent, called.length]).toEqual([[true, false], 2]);
});

test('who comes back on a dead line can still answer a colleague', async () => {
  let hasLine = true;
  const called = answering([
    actions.Availability_GetShiftRequestById,
    () => {
      if (!hasLine) throw new CommunicationFailure('time-out');
      const { pending: ShiftRequestUserStatusId } = ShiftRequestUserStatus;
      const { sentToColleagues: ShiftRequestStatusId } = ShiftRequestStatus;
      return { ShiftTakeoverRequestStrDetailsStr: { ShiftRequestUserStatusId, ShiftRequestStatusId } };
    },
  ]);
  // Far enough ahead that the shift has not begun, whenever the test runs.
  const inputs = { ShiftRequestStartDateTime: '2999-01-01T09:00:00.000Z' };
  const { place, end } = showBlock(WB_ShiftTakeOverRequest_Availability, { inputs });
  const buttons = () => [...place.querySelectorAll('button')].map((one) => one.textContent);
  await vi.waitFor(() => expect(buttons()).toEqual(['Niet beschikbaar', 'Beschikbaar']));
  hasLine = false;
  readAgain();
  // The call is recorded before it fails, so this alone does not mean that the block knows of the
  // failure.
  await vi.waitFor(() => expect(called).toHaveLength(2));
  // Lets the rejection work its way through the block. Without this pause the buttons would be
  // compared before the failure could have removed them.
  await new Promise((done) => setTimeout(done));
  expect(buttons()).toEqual(['Niet beschikbaar', 'Beschikbaar']);
  end();
});

test('an answer that arrived counts on the screen too when only the word of it got lost', async () => {
  // Plays the server's stored state, which both answers below share.
  let answer: number = ShiftRequestUserStatus.pending;
  answering(
    [
      actions.Availability_GetShiftRequestById,
      () => ({
        ShiftTakeoverRequestStrDetailsStr: {
          ShiftRequestUserStatusId: answer,
          ShiftRequestStatusId: ShiftRequestStatus.sentToColleagues,
        },
      }),
    ],
    [
      Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser,
      () => {
        // Stored first and thrown after: the server took the answer, and only its reply got lost.
        answer = ShiftRequestUserStatus.accepted;
        throw new CommunicationFailure('time-out');
      },
    ],
  );
  const inputs = { ShiftRequestStartDateTime: '2999-01-01T09:00:00.000Z' };
  const { place, tap, failures, end } = showBlock(WB_ShiftTakeOverRequest_Availability, { inputs });
  await vi.waitFor(() => expect(place.textContent).toBe('Niet beschikbaarBeschikbaar'));
  await tap('.button-main');
  // The block can know this only by reading the request again, since the update itself ended in a
  // failure.
  await vi.waitFor(() => expect(place.textContent).toContain('Beschikbaar voor overname'));
  // The lost reply is still reported, once, although the screen is right by then.
  expect(failures).toHaveLength(1);
  end();
});

test('who changes their mind is taken at the last answer, also when the line drops the first one', async () => {
  const { accepted, rejected } = ShiftRequestUserStatus;
  const arrived: number[] = [];
  const update = ({ ShiftRequestUserStatusId }: Parameters<Answer>[0]) => {
    // The new length of the array is 1 for the first arrival only, so that one is noted and then
    // dropped.
    if (arrived.push(ShiftRequestUserStatusId) === 1) throw new CommunicationFailure(noConnection);
    return {};
  };
  answering([Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser, update]);
  // Both are sent without waiting in between, as by two quick taps.
  await Promise.all([sendAnswer(1, accepted), sendAnswer(1, rejected)]);
  // The dropped answer is repeated before the second one goes out. Were it repeated afterwards,
  // accepted would be the last to arrive and win over the user's final choice.
  expect(arrived).toEqual([accepted, accepted, rejected]);
});

test('a manager’s choice stays until that colleague is not available any more', async () => {
  // The answer reads this variable at each call, so assigning it changes what the next fetch
  // finds.
  let Rows = [3, 4].map((UserId) => ({ UserId, UserName: `Collega ${UserId}` }));
  answering([actions.ManagerUserSelect_GetRows, () => ({ Rows })]);
  const { given, place, tap, raised, end } = showBlock(WB_ShiftRequestDetailManagerUserSelect, {
    inputs: { Refresh: 0 },
    events: ['SelectionChanged'],
  });
  const shown = () => [...place.querySelectorAll('input')].map(({ checked }) => checked);
  await vi.waitFor(() => expect(shown()).toEqual([false, false]));
  await tap('.person-row input');
  Rows = [...Rows, { UserId: 5, UserName: 'Collega 5' }];
  given.Refresh = 1;
  // The refresh brought a third colleague and kept the tick on the first.
  await vi.waitFor(() => expect(shown()).toEqual([true, false, false]));
  // Takes out colleague 3, the chosen one, so the choice has to lapse.
  Rows = Rows.slice(1);
  readAgain();
  await vi.waitFor(() => expect(shown()).toEqual([false, false]));
  // The refresh that kept the choice raised nothing; the one that lost it reports user 0, which
  // means nobody.
  expect(raised).toEqual([
    ['SelectionChanged', true, 3, false],
    ['SelectionChanged', false, 0, false],
  ]);
  end();
});

test('a request that has ended meanwhile can no longer go to a manager', async () => {
  let isOver = false;
  const { accepted: ShiftRequestUserStatusId } = ShiftRequestUserStatus;
  // This count stays 2 throughout, so a later 0 can come only from the refused last check.
  const ShiftRequestUserCounterByStatusList = [{ ShiftRequestUserStatusId, NumberOfUsers: 2 }];
  answering(
    [actions.Replies_GetNumberOfUsers, () => ({ ShiftRequestUserCounterByStatusList })],
    [
      actions.LastCheck_GetLastCheck,
      () => {
        if (isOver) throw new ServerFailure('forbidden', 'Je hebt dit verzoek al ingetrokken.');
        return {};
      },
    ],
  );
  const { raised, end } = showBlock(WB_ShiftRequestSendToManagerLastCheck, {
    events: ['Event_NumberAvailable'],
  });
  await vi.waitFor(() => expect(raised).toEqual([['Event_NumberAvailable', 2]]));
  isOver = true;
  readAgain();
  await vi.waitFor(() => expect(raised.at(-1)).toEqual(['Event_NumberAvailable', 0]));
  end();
});

test('the screen also hears of a request that is read when the user has left it, and a list shows it so', async () => {
  let HasUnreadNotifications = true;
  // Runs as the server's answer: the block ends and the visit moves on before the reply gets back.
  // It may name end, declared further down, because it is not called until that block has been
  // shown.
  function leave() {
    end();
    visit.number += 1;
    HasUnreadNotifications = false;
    return { Result: true };
  }
  answering(
    [actions.Inbox_GetRows, () => ({ Rows: [{ ShiftRequestId: 1, HasUnreadNotifications }] })],
    [actions.Detail_GetShiftRequestById, () => ({ CreatedBy: 5, IsShiftTakeOverAvailable: true })],
    [Wrapper_ShiftRequestReadNotification, leave],
  );
  const list = showBlock(WB_ShiftRequestInboxInbox);
  await vi.waitFor(() => expect(list.find('.request-unread')).not.toBeNull());
  const { raised, end } = showBlock(WB_ShiftRequestDetail, { events: ['Event_ShiftRequestStatus'] });
  // The event arrives although its block has already ended.
  await vi.waitFor(() => expect(raised).toHaveLength(1));
  // Nothing here asks the list to read again, so marking the request as read must have set that
  // off.
  await vi.waitFor(() => expect(list.find('.request-unread')).toBeNull());
  list.end();
});

// A missing mark plays a dropped line. The empty event name stands for no event, and the empty
// message for none shown. In the last case the mark is never asked for, as the block stops before
// it.
test.each([
  ['read', true, { Result: true }, 'Event_ShiftRequestStatus', ''],
  ['not known to be read', true, undefined, 'Event_ShiftRequestStatus', ''],
  ['not marked as read', true, { Result: false, ErrorMessage: 'Dat lukt niet.' }, '', 'Dat lukt niet.'],
  ['handled in another app', false, { Result: true }, 'Event_NotSupported', ''],
])('the screen hears of a request that is %s', async (_, IsShiftTakeOverAvailable, mark, event, message) => {
  answering(
    [actions.Detail_GetShiftRequestById, () => ({ CreatedBy: 5, IsShiftTakeOverAvailable })],
    [
      Wrapper_ShiftRequestReadNotification,
      () => {
        if (!mark) throw new CommunicationFailure('time-out');
        return mark;
      },
    ],
  );
  const { raised, failures, end } = showBlock(WB_ShiftRequestDetail, {
    events: ['Event_ShiftRequestStatus', 'Event_NotSupported'],
  });
  // The names are joined, so a second event would make the comparison fail as well.
  await vi.waitFor(() =>
    expect([raised.map(([name]) => name).join(), messageShown()]).toEqual([event, message]),
  );
  // Even the dropped line is kept quiet: the user did not ask for the marking.
  expect(failures).toEqual([]);
  end();
});
