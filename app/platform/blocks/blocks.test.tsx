// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { defineComponent, nextTick, reactive, ref, toRef } from 'vue';
import {
  boolean,
  CommunicationFailure,
  integer,
  list,
  type RecordOf,
  record,
  ServerFailure,
  text,
} from '../index';
import { event, inputs, useBlock, useSource } from './blocks';
import { bound } from './bound';
import { readAgain } from './readAgain';
import { showBlock } from './testing';

/**
 * A plain attribute and a list, so that a copy which shares the inner list would show.
 */
const WishRec = record('WishRec', { Name: text, Days: list(integer) });
type WishRec = RecordOf<typeof WishRec>;

/**
 * The common log of a test: handlers write to it and the order is compared.
 */
const steps: string[] = [];
beforeEach(() => {
  steps.length = 0;
  // Timers run only when a test moves the clock, so the milliseconds below are exact.
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());
/**
 * Lets promises that are ready go on, and timers that are due now, without moving the clock.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

test('a block lives in a fixed order, and nothing comes after its end', async () => {
  const Block = defineComponent({
    props: { ...inputs({ StoreId: integer }), Read: event<[string]>() },
    setup(props) {
      const { own, raise, later } = useBlock(props, {
        async OnInitialize() {
          // Set before the await, so in time for the first fetch, which does not wait for the rest
          // of this handler.
          MaxRecords = 20;
          await settled;
          steps.push('initialized late');
        },
        OnReady: () => steps.push(`ready ${document.querySelectorAll('#block').length}`),
        OnRender: () => steps.push('drawn'),
        async OnParametersChanged() {
          steps.push(`changed to ${own.StoreId}`);
          await Rows.refresh();
        },
        // Counts the element to prove that it is still in the page.
        OnDestroy: () => steps.push(`ends ${document.querySelectorAll('#block').length}`),
      });
      // Declared below its use in OnInitialize, which runs after setup has ended.
      const settled = new Promise<void>((resolve) => later(resolve, 5));
      let MaxRecords = 0;
      const fetch = async () => {
        steps.push(`fetch ${MaxRecords} of ${own.StoreId}`);
        // Long enough to let the block end while an answer is on its way.
        await new Promise((resolve) => setTimeout(resolve, 10));
        return [own.StoreId];
      };
      const Rows = useSource([], fetch, {
        after(): unknown {
          steps.push('fetched');
          // Due 10 ms after the answer, so a block can also end with a timer pending.
          later(() => steps.push('later'), 10);
          return raise(props.Read, `store ${Rows.data[0]}`);
        },
      });
      // Draws the input and not the rows, so an arriving answer adds no "drawn".
      return () => <p>{own.StoreId}</p>;
    },
  });
  // The id is no declared input, so it lands on the paragraph, where the handlers look for it.
  const shown = showBlock(Block, { inputs: { StoreId: 1, id: 'block' }, events: ['Read'] });
  expect(steps.splice(0)).toEqual(['fetch 20 of 1', 'ready 1', 'drawn']);
  await vi.advanceTimersByTimeAsync(20);
  // At 5 ms the initializing ends, at 10 the answer comes, and at 20 the timer that the answer set
  // goes off.
  expect(steps.splice(0)).toEqual(['initialized late', 'fetched', 'later']);
  shown.given.StoreId = 2;
  await settle();
  // The handler runs before the drawing, and the drawing does not wait for the fetch.
  expect(steps.splice(0)).toEqual(['changed to 2', 'fetch 20 of 2', 'drawn']);
  // The answer for store 2 arrives and sets a timer for 10 ms later.
  await vi.advanceTimersByTimeAsync(10);
  shown.given.StoreId = 3;
  await settle();
  // At this point that timer is pending and the fetch for store 3 is under way.
  steps.length = 0;
  shown.end();
  await vi.advanceTimersByTimeAsync(100);
  // The timer was cleared, and the answer for store 3 came to a block that had gone, so neither
  // left a step.
  expect(steps).toEqual(['ends 1']);
  expect(shown.raised).toEqual([
    ['Read', 'store 1'],
    ['Read', 'store 2'],
  ]);
});

test('inputs and events carry values: each side changes only its own', async () => {
  const Form = defineComponent({
    props: { ...inputs({ Wish: WishRec, Save: boolean }), Changed: event<[WishRec]>() },
    setup(props) {
      const { own, raise } = useBlock(props, {
        OnParametersChanged() {
          steps.push(`${own.Wish.Name} ${own.Wish.Days} ${own.Save}`);
        },
      });
      // Changes the block's own copy in place; the host's record must not notice.
      const add = () => own.Wish.Days.push(7);
      return () => (
        <>
          <button type="button" class="add" onClick={add}>
            {own.Wish.Days.length}
          </button>
          <button type="button" class="tell" onClick={() => raise(props.Changed, own.Wish)} />
        </>
      );
    },
  });
  const kept: WishRec[] = [];
  const host = reactive({ Wish: WishRec({ Name: 'vrij' }), Save: false });
  const form = showBlock(() => <Form {...host} Changed={(wish) => void kept.push(wish)} />);

  await form.tap('.add');
  await form.tap('.tell');
  await form.tap('.add');
  // The block went on to two days, the event kept the one day of its moment, and the host still
  // has none.
  expect([form.find('.add')?.textContent, kept[0].Days, host.Wish.Days]).toEqual(['2', [7], []]);

  host.Wish = WishRec({ Name: 'vrij' }); // the same to the host, whatever the block made of it
  await nextTick();
  // The new record equals the one given last, so no handler runs and the block keeps its two days.
  expect(steps).toEqual([]);
  // Two changes in one tick, one of them inside the record, lead to one call of the handler.
  host.Wish.Days.push(1);
  host.Save = true;
  await nextTick();
  host.Save = false;
  // Without a tick between them, off and on again would cancel out unseen.
  await nextTick();
  host.Save = true;
  await nextTick();
  expect(steps).toEqual(['vrij 1 true', 'vrij 1 false', 'vrij 1 true']);
  // The host's changed list replaced the block's two sevens by its single day.
  expect(form.find('.add')?.textContent).toBe('1');
});

/** A block with a source whose answers the test gives one by one. */
function showSource(after: () => unknown = () => {}) {
  // One entry for each fetch in the order of asking, so a test can answer them when it likes.
  const asked: { answer(rows: number[]): void; fail(error: Error): void }[] = [];
  // Filled in setup, which has run by the time showBlock returns.
  let source!: ReturnType<typeof useSource<number[]>>;
  const shown = showBlock(
    defineComponent(() => {
      // Registers the end of the block's life; without it the source would still fetch after
      // end().
      useBlock({});
      const fetch = () => new Promise<number[]>((answer, fail) => asked.push({ answer, fail }));
      // On demand, so that asked[0] belongs to the test's first refresh.
      source = useSource([], fetch, { after, onDemand: true });
      return () => `${source.data}${source.isLoading ? ' loading' : ''}${source.error ? ' failed' : ''}`;
    }),
  );
  return { ...shown, source, asked, text: () => shown.place.textContent };
}

test('only the latest answer lands, and whoever was overtaken goes on with it', async () => {
  const after = vi.fn();
  const { source, asked, text } = showSource(after);
  // The second refresh begins at once and overtakes the first.
  const both = [source.refresh(), source.refresh()].map((refresh, i) =>
    refresh.then(() => steps.push(`${i} goes on with ${source.data}`)),
  );
  asked[0].answer([1]);
  await settle();
  // The first answer was dropped: nobody went on, nothing counts as fetched and the block still
  // loads.
  expect([steps, source.isFetched, text()]).toEqual([[], false, ' loading']);
  asked[1].answer([2]);
  await Promise.all(both);
  // Sorted, because it does not matter which of the two goes on first.
  expect(steps.sort()).toEqual(['0 goes on with 2', '1 goes on with 2']);
  // The overtaken fetch returns before its after-handler.
  expect(after).toHaveBeenCalledTimes(1);
  source.data.push(3);
  await nextTick();
  expect(text()).toBe('2,3');
  // Data put in place of the old must be followed as well, also when they change inside later.
  source.data = [4];
  source.data.push(5);
  await nextTick();
  expect(text()).toBe('4,5');
});

test('a failed fetch keeps the data and tells whoever asked; a failure after the fetch is not one of the fetch', async () => {
  let unread = false;
  const { source, asked, text, end } = showSource(() => {
    steps.push('after');
    if (unread) throw new Error('not marked as read');
  });
  const first = source.refresh();
  asked[0].answer([1]);
  await first;
  const second = source.refresh();
  asked[1].fail(new Error('offline'));
  await expect(second).rejects.toThrow('offline');
  // The after-handler ran for the first answer alone, and that answer is still shown beside the
  // failure.
  expect([steps, text()]).toEqual([['after'], '1 failed']);
  unread = true;
  const third = source.refresh();
  asked[2].answer([2]);
  await expect(third).rejects.toThrow('not marked as read');
  // The answer had landed and cleared the error before the after-handler threw, so the source
  // itself shows no failure.
  expect(text()).toBe('2');
  end();
  await source.refresh();
  // A refresh after the end resolves without asking.
  expect(asked).toHaveLength(3);
});

test('a live source follows the server quietly, and what did not come is asked for again', async () => {
  // Makes an answer that throws; the async fetch that calls it turns this into a rejection.
  const fail = (error: Error) => () => {
    throw error;
  };
  const timeOut = new CommunicationFailure('time-out');
  let answer: () => object = fail(timeOut);
  // The error at every drawing, so that one shown for just a moment is found too.
  const drawn: unknown[] = [];
  const Block = defineComponent({
    setup(props) {
      useBlock(props);
      const Line = useSource({ line: '' }, async () => answer() as { line: string }, { live: true });
      return () => {
        drawn.push(Line.error);
        return (
          <button type="button" onClick={Line.refresh}>
            {Line.data.line}
          </button>
        );
      };
    },
  });
  const { find, failures, tap, end } = showBlock(Block);
  // Gives the signal to read again, lets the answer land and tells what the button shows then.
  const after = async (of?: 'synced') => {
    readAgain(of);
    await settle();
    return find('button')!.textContent;
  };
  await settle();
  // With no data to fall back on, a time-out is both reported and shown.
  expect([failures.splice(0), drawn.at(-1)]).toEqual([[timeOut], timeOut]);
  answer = () => ({ line: 'old' });
  expect(await after('synced')).toBe('old');
  answer = () => ({ line: 'new' });
  // This source is not marked as synced, so a sync alone does not make it fetch while it lacks
  // nothing; the plain signal does.
  expect([await after('synced'), await after()]).toEqual(['old', 'new']);
  answer = fail(timeOut);
  drawn.length = 0;
  // Nobody asked for this fetch and there are data, so its failure stays silent.
  expect([await after(), failures]).toEqual(['new', []]);
  expect(drawn.filter(Boolean)).toEqual([]);
  answer = () => ({ line: 'newest' });
  // Now a sync does lead to a fetch, because the last one failed.
  expect(await after('synced')).toBe('newest');
  let giveUp = () => {};
  // An answer that stays away until the test lets it fail.
  answer = () => new Promise((_, fails) => (giveUp = () => fails(timeOut)));
  await after();
  answer = () => ({ line: 'here' });
  expect(await after('synced')).toBe('newest'); // its call may still arrive
  giveUp(); // it hung while the sync got through
  await settle();
  // The sync was remembered: once the hanging call failed, the source asked again.
  expect(find('button')!.textContent).toBe('here');
  answer = fail(timeOut); // in a dead spot of which nobody hears: no sync follows
  await after();
  answer = () => ({ line: 'whole' });
  // No signal is given here; the passing of time alone brings the next attempt.
  await vi.advanceTimersByTimeAsync(5000);
  expect(find('button')!.textContent).toBe('whole');
  answer = fail(timeOut);
  void tap(); // what the user asks for is not quiet, also when the phone comes back meanwhile
  // The quiet fetch overtook the one the user waits for and took over its duty to report.
  expect([await after(), failures.splice(0), drawn.at(-1)]).toEqual(['whole', [timeOut], timeOut]);
  const refusal = new ServerFailure('forbidden', 'Dit mag je niet meer zien.');
  answer = fail(refusal);
  await after();
  // A refusal by the server is reported and shown even when nobody asked and there are data.
  expect([failures, drawn.at(-1)]).toEqual([[refusal], refusal]);
  end();
  answer = fail(new Error('nobody is there'));
  readAgain();
  await vi.advanceTimersByTimeAsync(60_000);
  // Neither the signal nor a whole minute makes an ended block fetch and fail again.
  expect(failures).toHaveLength(1);
});

test('a host calls what a block in it offers, for as long as it is there', async () => {
  const Inner = defineComponent({
    setup(_, { expose }) {
      expose({ read: (id: number) => steps.push(`read ${id}`) });
      return () => <p />;
    },
  });
  // The inner block hangs in a slot of another one, so the ref has to work through that as well.
  const Frame = defineComponent((_, { slots }) => () => <div>{slots.content?.()}</div>);
  const isOpen = ref(true);
  const Offered = ref<{ read(id: number): void }>();
  showBlock(() => <Frame>{{ content: () => isOpen.value && <Inner ref={Offered} /> }}</Frame>);
  Offered.value?.read(1);
  isOpen.value = false;
  await nextTick();
  // Vue empties the ref when the inner block goes, so this call does nothing.
  Offered.value?.read(2);
  expect(steps).toEqual(['read 1']);
});

test('a failure reaches the hosts from wherever a handler ran', async () => {
  const Failing = defineComponent({
    props: { Told: event() },
    setup(props) {
      // Waits first, so the failure comes as a rejected promise after the handler has returned and
      // not as a direct throw.
      const fail = async (where: string): Promise<never> => {
        await null;
        throw new Error(where);
      };
      const { raise, later } = useBlock(props, {
        OnInitialize: () => fail('start'),
        OnReady() {
          later(() => fail('timer'));
        },
      });
      useSource<string[]>([], () => fail('fetch'));
      return () => <button type="button" onClick={() => raise(props.Told)} />;
    },
  });
  // The host's own handler fails too; raise waits for it, so the failure comes back through the
  // click.
  const { failures, tap } = showBlock(() => <Failing Told={() => Promise.reject(new Error('host'))} />);
  await settle();
  await tap();
  await settle();
  // Sorted, since the test is about all four arriving and not about their order.
  expect(failures.map((error) => (error as Error).message).sort()).toEqual([
    'fetch',
    'host',
    'start',
    'timer',
  ]);
});

test('a widget writes its variable before its handler runs, and follows it back', async () => {
  const form = reactive({ Title: 'a', IsOn: true });
  // Logs the new value beside what the form holds at that moment, then switches IsOn back on.
  const refuse = (value: unknown) => {
    steps.push(`${value} ${form.Title} ${form.IsOn}`);
    form.IsOn = true;
  };
  const { find } = showBlock(() => (
    <>
      <input type="search" {...bound(toRef(form, 'Title'), refuse)} />
      <input type="checkbox" {...bound(toRef(form, 'IsOn'), refuse)} />
    </>
  ));
  const widget = (type: string) => find<HTMLInputElement>(`[type=${type}]`)!;
  widget('search').value = 'ab';
  widget('search').dispatchEvent(new Event('input'));
  widget('checkbox').click();
  await nextTick();
  // The click had unticked the box; as the handler put the variable back, the box must follow.
  expect(widget('checkbox').checked).toBe(true);
  // The form already holds "ab" and false when the handler is called.
  expect(steps).toEqual(['ab ab true', 'false ab false']);
  form.Title = '';
  await nextTick();
  // A change made in code reaches the widget without calling the handler, so there are still two
  // steps.
  expect([widget('search').value, steps.length]).toEqual(['', 2]);
});
