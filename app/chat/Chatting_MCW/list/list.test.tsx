// @vitest-environment happy-dom
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { CloseTransaction } from '#app/monitoring/VO_KT_Logs_BL/transactions';
import { joinDateTime, now, nullDateTime } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LastSynchronisationDateTime_CreateOrUpdate } from '#app/sync/Velaro_MSync/markers';
import { SyncSource } from '#app/sync/Velaro_MSync/staticLists';
import { LocalConversation } from '../../Chatting_MCS/tables';
import { Format_ConversationDateTime } from './dates';
import { WB_ConversationList } from './WB_ConversationList';

// The automatic mock makes CloseTransaction do nothing but record its calls, which the first test
// reads back as the logged timings.
vi.mock('#app/monitoring/VO_KT_Logs_BL/transactions');
afterEach(() => vi.useRealTimers());

/**
 * Calls back the observer that was constructed last, as if the end of the list had scrolled into
 * view; the test decides when that happens.
 */
let reachEnd = () => {};
vi.stubGlobal(
  'IntersectionObserver',
  class {
    constructor(seen: (entries: object[]) => void) {
      reachEnd = () => seen([{ isIntersecting: true }]);
    }
    observe() {}
    disconnect() {}
  },
);

beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  // The time of the last message is Id seconds after the epoch, so a higher Id is a newer
  // conversation and Groep 25 must head the list of store 1.
  const row = (Id: number, Name: string, more = {}) =>
    LocalConversation.rec({
      Id,
      Name,
      StoreId: 1,
      IsActive: true,
      LastMessageDateTime: new Date(Id * 1000).toISOString(),
      ...more,
    });
  // Store 1 gets 1 + 24 = 25 active rows, one full page of 20 and a rest of 5. Rows 30 and 31 are
  // newer than all of these, so they would stand on top if the filter on store or on IsActive
  // failed.
  await LocalConversation.createOrUpdateAll([
    row(1, 'Özlem <b>Kaya</b>'),
    ...Array.from({ length: 24 }, (_, i) => row(i + 2, `Groep ${i + 2}`)),
    row(30, 'Özlem in Zeist', { StoreId: 2 }),
    row(31, 'Özlem, verwijderd', { IsActive: false }),
  ]);
});

test("the store's conversations come newest first and page by page; a search is undone each time the host asks", async () => {
  const list = showBlock(WB_ConversationList, { inputs: { StoreId: 1 }, events: ['SearchKeywordChange'] });
  const names = () => [...list.place.querySelectorAll('.row-title')].map((title) => title.textContent);
  await expect.poll(names).toHaveLength(20);
  expect(names()[0]).toBe('Groep 25');
  // The second page is added to the first: 20 titles become 25.
  reachEnd();
  await expect.poll(names).toHaveLength(25);

  const type = (value: string) =>
    Object.assign(list.find<HTMLInputElement>('input')!, { value }).dispatchEvent(new Event('input'));
  for (const [keyword, shown] of [
    ['öZ', 'Özlem <b>Kaya</b>'],
    ['ozlem ', 'Özlem <b>Kaya</b>'],
    ['%', 'Niets gevonden'],
  ]) {
    // Back to false first, so that the true further on is a change again in each round.
    list.given.ResetSearchKeyword = false;
    type(keyword);
    // Until the search has been applied there are still 20 titles, the expression is false and the
    // poll tries again; otherwise the full list, which also holds the first name, could pass too
    // early. The keyword % finds nothing, so it counts as a plain character and not as a wildcard.
    await expect.poll(() => names().length < 2 && list.place.textContent).toContain(shown);
    list.given.ResetSearchKeyword = true;
    await expect.poll(names).toHaveLength(20);
  }
  // Each of the three keywords raises the event twice, true when it is typed and false when the
  // host has it reset.
  expect(list.raised.map(([, IsFilled]) => IsFilled)).toEqual([true, false, true, false, true, false]);
  const timings = vi.mocked(CloseTransaction).mock.calls.map(([{ AuxJSON }]) => JSON.parse(AuxJSON));
  // An array must match in length too, so the second page and the searches may log nothing.
  expect(timings).toMatchObject([{ StoreId: 1, AmountConversations: 20, IsFirstLoad: true }]);
  list.end();
});

test('a new phone says that its conversations have still to come, or could not be fetched, and not that there are none', async () => {
  const list = showBlock(WB_ConversationList, { inputs: { StoreId: 3 }, events: ['Retry'] });
  const shown = () => list.place.textContent;
  await expect.poll(() => list.find('.skeleton')).toBeTruthy();
  list.given.HasFailed = true;
  await expect.poll(shown).toContain('Laden is niet gelukt');
  list.find('button.button')!.click();
  expect(list.raised).toEqual([['Retry']]);
  // Store 3 has no conversations in either state; this marker of a finished sync is what turns
  // "still to come" into "empty". Refresh then makes the block look again.
  await LastSynchronisationDateTime_CreateOrUpdate({
    SyncSourceId: SyncSource.chatMeta,
    LastSyncDateTime: now(),
  });
  list.given.Refresh = 1;
  await expect.poll(shown).toContain('Dit schap is leeg');
  list.end();
});

test.each([
  [joinDateTime('2026-03-05', '00:01'), '00:01'],
  [joinDateTime('2026-03-04', '23:59'), 'Gisteren'],
  [joinDateTime('2026-03-03', '12:00'), 'Di'],
  [joinDateTime('2026-02-27', '00:00'), 'Vr'],
  [joinDateTime('2026-02-26', '23:59'), '26-02-2026'],
  [nullDateTime, ''],
])('on Thursday 5 March %s is "%s"', (moment, label) => {
  // Month 2 is March, as months count from 0. Friday 27 February at 00:00 is the oldest moment
  // that still gets a weekday, and one minute earlier gives the full date.
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 9) });
  expect(Format_ConversationDateTime(moment)).toBe(label);
});
