// @vitest-environment happy-dom
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { now, nullDateTime } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { tellArrival, tellSynced } from '../../Chatting_MCS/arrivals';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { LocalConversationMarker, LocalConversationMessage } from '../../Chatting_MCS/tables';
import { messagesWith } from './queries';
import { WB_ConversationSearch } from './WB_ConversationSearch';

afterEach(() => vi.useRealTimers());
beforeAll(async () => {
  // The search block logs at each keystroke; this keeps that out of the test output.
  vi.spyOn(console, 'debug').mockReturnValue();
  store.connect((await openMemory()).engine.run);
  // Gives each message its id and its time: the third one has id "3" and was made at three
  // seconds, so a later one is newer.
  let count = 0;
  const said = (Message: string, more = {}) =>
    LocalConversationMessage.rec({
      ...{ Id: String(++count), ConversationId: 1, Message, CreatedOn: new Date(count * 1000).toISOString() },
      ...{ MessageTypeId: MessageType.text, MessageStatusId: MessageStatus.sent, ...more },
    });
  // Three of these hold "bank" but are in another conversation, deleted or automatic, so no search
  // here may find them. The 120 lamps go past the limit of 100.
  await LocalConversationMessage.createOrUpdateAll([
    ...['Één bank', '50% korting', 'maat [a-z]*?', 'Straße 🙂'].map((words) => said(words)),
    said('een bank elders', { ConversationId: 2 }),
    said('bank is verwijderd', { MessageStatusId: MessageStatus.delete }),
    said('Daan heeft de groep “bank” genoemd', { MessageTypeId: MessageType.automatic }),
    ...Array.from({ length: 120 }, (_, i) => said(`<i>Lamp</i> (${i + 1})`)),
  ]);
});

// Signs with a meaning in a pattern, such as %, _, [ and *, have to be found as plain signs. The
// capital of "ß" is two letters, "SS", and so is not used as another form of it.
test.each([
  ['BANK', ['Één bank']],
  ['éÉn', ['Één bank']],
  ['0%', ['50% korting']],
  ['_o', []],
  ['[a-z]', ['maat [a-z]*?']],
  ['*?', ['maat [a-z]*?']],
  ['ßE 🙂', ['Straße 🙂']],
  ["'--", []],
])('"%s" finds %j', async (term, found) => {
  expect((await messagesWith(term, 1, 10)).map((hit) => hit.Message)).toEqual(found);
});

test('it searches once the typing pauses, and shows ten more at a time up to a hundred', async () => {
  vi.useFakeTimers();
  const search = showBlock(WB_ConversationSearch, { inputs: { LocalConversationId: 1 } });
  const hits = () => search.place.querySelectorAll('.row').length;
  async function type(value: string, pause: number) {
    Object.assign(search.find<HTMLInputElement>('input')!, { value }).dispatchEvent(new Event('input'));
    await vi.advanceTimersByTimeAsync(pause);
  }
  // After 600 ms the search does run, but one letter is too short. "la" is replaced after 400 ms,
  // and 499 ms later the last term has not been searched either.
  await type('l', 600);
  await type('la', 400);
  await type('</i> (', 499);
  expect(hits()).toBe(0);
  // With fake timers, waitFor moves the clock on itself, which brings the last millisecond.
  await vi.waitFor(() => expect(hits()).toBe(10));
  // The newest lamp comes first, and its tags are seen as text.
  expect(search.find('.row p')?.textContent).toBe('<i>Lamp</i> (120)');
  expect(search.find('mark')?.textContent).toBe('</i> (');

  for (let shown = 20; shown <= 100; shown += 10) {
    await search.tap('.load-more');
    await vi.waitFor(() => expect(hits()).toBe(shown));
  }
  // Twenty lamps are left, but at a hundred no more are offered.
  expect(search.find('.load-more')).toBeNull();
  await type('kast', 500);
  await vi.waitFor(() => expect(search.place.textContent).toContain('Geen zoekrultaten'));

  // a new phone, whose older messages come behind it
  const here = { Id: 1, CompleteUntil: nullDateTime, NewestFrom: now(), NewestUntil: now() };
  await LocalConversationMarker.createOrUpdate(here);
  // With the marker incomplete, "kast" has no hits yet, so the skeleton takes the place of "Geen
  // zoekrultaten".
  tellSynced(1);
  await vi.waitFor(() => expect(search.find('.skeleton')).toBeTruthy());
  // A copy of message 1 already has the right conversation, type and status; only its id and text
  // are changed.
  const [older] = await LocalConversationMessage.rows((q) => q.where('Id', '=', '1'));
  const come = { ...older, Id: 'older', Message: 'De kast' };
  await LocalConversationMessage.create(come);
  tellSynced(1);
  await vi.waitFor(() => expect(hits()).toBe(1));
  const gone = { ...come, MessageStatusId: MessageStatus.delete };
  // Stored first and told after, since the search reads the store again when it hears of the
  // arrival.
  await LocalConversationMessage.createOrUpdate(gone);
  tellArrival([gone]);
  await vi.waitFor(() => expect(search.place.textContent).not.toContain('De kast'));
  search.end();
});
