// @vitest-environment happy-dom
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { createApp, defineComponent, nextTick, onUnmounted, ref } from 'vue';
import { inputs, useBlock } from '../blocks/blocks';
import { boolean, dateTime, longInteger, nullDateTime, startingAt, text, UserException } from '../index';
import { clearLog, logEntries } from '../log';
import { showConfirm } from '../phone/dialogs';
import { closeOnBack, onBackKey } from '../phone/platform';
import { App } from './App';
import { messageShown, showSuccess } from './messages';
import {
  addressOf,
  addScreens,
  guardScreens,
  holdWork,
  keepInAddress,
  navigateBack,
  navigatedFromHistory,
  navigateTo,
  router,
  Transition,
  takeBackAsKey,
  visit,
} from './navigation';
import { handleUnhandled, unhandled } from './unhandled';

const steps: string[] = [];
beforeEach(() => {
  steps.length = 0;
});

/**
 * Shows its parameters as JSON for `shown` to read. Initialising adds one to PostId, so 7 in the
 * address reads as 8, and a screen that was not built anew would give itself away.
 */
const Detail = defineComponent({
  props: inputs({
    PostId: longInteger,
    IsDraft: startingAt(boolean, true),
    Title: text,
    CreatedOn: dateTime,
  }),
  setup(props) {
    const { own } = useBlock(props, {
      OnInitialize() {
        own.PostId += 1;
        steps.push(navigatedFromHistory() ? 'back' : 'opened');
      },
    });
    onUnmounted(() => steps.push('gone'));
    const save = async () => {
      throw new UserException('Feed_MCW.PostApprovalException', 'Al geplaatst.');
    };
    return () => (
      <button type="button" onClick={save}>
        {JSON.stringify(own)}
      </button>
    );
  },
});

const form = { isUnsaved: false, mayLeave: vi.fn<() => Promise<boolean>>() };
// Vitest lifts this above the imports, so the navigation module gets the mock too and each test
// chooses the button that is "tapped".
vi.mock('../phone/dialogs', () => ({ showConfirm: vi.fn() }));
/**
 * The work is registered in setup because it is dropped with the component's scope. Both tests and
 * guard look at `form` at the moment of asking.
 */
const Form = defineComponent(() => {
  holdWork({ isUnsaved: () => form.isUnsaved, mayLeave: form.mayLeave });
  return () => 'form';
});
/** What is written in it may be dropped, and it can be closed. */
const isNoteOpen = ref(true);
/**
 * Without `mayLeave` the app's own navigation passes freely, and only a request from outside leads
 * to the confirm dialog.
 */
const Note = defineComponent(() => {
  holdWork({ isUnsaved: () => true });
  return () => 'note';
});

/**
 * One app and one browser history serve all tests here: each starts on the screen, and with the
 * guard, that the one before it left behind.
 */
const app = createApp(App);
beforeAll(() => {
  addScreens(
    { address: '/Velaro/List', flow: 'ListFlow', load: async () => defineComponent(() => () => 'list') },
    { address: '/Velaro/PostDetail', flow: 'FeedFlow', load: async () => Detail },
    { address: '/Velaro/Form', flow: 'FeedFlow', load: async () => Form },
    {
      address: '/Velaro/Notes',
      flow: 'FeedFlow',
      load: async () => defineComponent(() => () => isNoteOpen.value && <Note />),
    },
  );
  // Vue hands over what a click handler rejects with, which is how the exception from `save` gets
  // to `unhandled`.
  app.config.errorHandler = unhandled;
  app.use(router).mount(document.body.appendChild(document.createElement('div')));
});
afterAll(() => app.unmount());

/**
 * A leaving screen loses this class at once but may stay in the document for its transition, so
 * this finds just the present one.
 */
const active = () => document.querySelectorAll('.active-screen');
const shown = () => JSON.parse(active()[0].textContent!);
const defaults = { PostId: 1, IsDraft: true, Title: '', CreatedOn: nullDateTime };

test('on the first screen after a start Back reaches what is open there, and nothing of that stays behind', async () => {
  await navigateTo('/Velaro/List');
  const isOpen = ref(true);
  // The first entry has nothing before it, so a spare entry of the same address is pushed, and its
  // `back` is the list itself.
  takeBackAsKey(() => isOpen.value);
  await vi.waitFor(() => expect(history.state.back).toBe('/Velaro/List'));
  const pressed = new Promise<void>((heard) => onBackKey(heard));
  history.back();
  await pressed;
  expect(history.state.back).toBe('/Velaro/List');
  // With nothing left to close, the watcher steps back off the spare entry, and `back` is null
  // again as it was after the start.
  isOpen.value = false;
  await vi.waitFor(() => expect(history.state.back).toBe(null));
});

test('a screen gets typed parameters from its address, and each visit a screen of its own', async () => {
  await navigateTo('/Velaro/PostDetail');
  await vi.waitFor(() => expect(shown()).toEqual(defaults));

  const CreatedOn = '2026-12-24T09:00:00.000Z';
  const previous = active()[0];
  // The address already has a query, so the other parameters are joined with "&"; the "&" and "="
  // inside Title must be escaped to arrive as one value.
  await navigateTo('/Velaro/PostDetail?PostId=7', { IsDraft: false, Title: 'a&b=c', CreatedOn });
  await vi.waitFor(() => expect(shown()).toEqual({ PostId: 8, IsDraft: false, Title: 'a&b=c', CreatedOn }));
  expect([active().length, previous.classList.contains('screen'), (previous as HTMLElement).inert]).toEqual([
    1,
    true,
    true,
  ]);

  // "zeven" becomes NaN and "gisteren" fails the date pattern; both give the field's default, and
  // PostId shows 0 + 1.
  await navigateTo('/Velaro/PostDetail', { PostId: 'zeven', CreatedOn: 'gisteren' });
  await vi.waitFor(() => expect(shown()).toEqual(defaults));
  // The very same address again: only because the push is forced does this count as a visit, the
  // fourth one, which removes the third screen.
  await navigateTo('/Velaro/PostDetail', { PostId: 'zeven', CreatedOn: 'gisteren' });
  await vi.waitFor(() => expect(steps.filter((step) => step === 'gone')).toHaveLength(3));
  expect(await navigateTo('/Velaro/Nowhere')).toBe(false);
  expect(steps.filter((step) => step === 'opened')).toHaveLength(4);
});

test('an address that was reloaded keeps the question marks in its values', async () => {
  const Title = '/Velaro/List?Tab=2&Year=?';
  await navigateTo(addressOf('/Velaro/PostDetail', { Title }));
  await vi.waitFor(() => expect(shown().Title).toBe(Title));
  // The router's own spelling leaves question marks inside a value as they are, so only the first
  // one may be taken as the start of the query.
  await navigateTo(router.currentRoute.value.fullPath);
  // The old screen shows the same Title, so the second opening has to be awaited before the text
  // proves anything.
  await vi.waitFor(() => expect(steps.filter((step) => step === 'opened')).toHaveLength(2));
  await vi.waitFor(() => expect(shown().Title).toBe(Title));
});

test('going back finds what a form has kept in its address, or is a key press while something is due', async () => {
  await navigateTo('/Velaro/PostDetail', { PostId: 0, Title: 'Kerst' });
  await vi.waitFor(() => expect(shown().PostId).toBe(1));
  keepInAddress({ PostId: 41 });
  // The second call must not lose the 41 of the first: both are merged into the query of the
  // present visit.
  keepInAddress({ IsDraft: false });
  takeBackAsKey(); // ends with its screen
  await navigateTo('/Velaro/List');
  await vi.waitFor(() => expect(active()[0].textContent).toBe('list'));

  let isOpen = true;
  // One reason that is due is enough to hold Back, whatever the others answer. `isOpen` is not
  // reactive, but the reasons are asked afresh at each navigation.
  takeBackAsKey(() => isOpen);
  takeBackAsKey(() => false);
  const pressed = new Promise<void>((heard) => onBackKey(heard));
  history.back();
  await pressed;
  expect(active()[0].textContent).toBe('list');
  isOpen = false;
  // the screen has nothing to close, but a sheet lies over it
  await new Promise<void>((closed) => {
    const leave = closeOnBack(() => {
      leave();
      closed();
    });
    history.back();
  });
  expect(active()[0].textContent).toBe('list');
  // Nothing is due any more, so this one really goes back. The address holds 41, and initialising
  // makes it 42.
  history.back();
  await vi.waitFor(() => expect(shown()).toMatchObject({ PostId: 42, Title: 'Kerst', IsDraft: false }));
});

test('a message outlives its screen, and a screen and its guard know that somebody came back to it', async () => {
  const guard = vi.fn();
  // The mock answers undefined, which lets every known screen open. Its second argument tells
  // whether the visit comes from the history.
  guardScreens(guard);
  showSuccess('Opgeslagen');
  await navigateTo('/Velaro/List', {}, { transition: Transition.none });
  await vi.waitFor(() => expect(active()[0].textContent).toBe('list'));
  expect(messageShown()).toBe('Opgeslagen');
  expect(guard).toHaveBeenLastCalledWith('/Velaro/List', false);
  navigateBack();
  await vi.waitFor(() => expect(steps).toContain('back'));
  expect(guard.mock.lastCall![1]).toBe(true);
});

test('unsaved work is asked before anything takes its place, and what was asked for opens in sight when it may', async () => {
  await navigateTo('/Velaro/Form');
  await vi.waitFor(() => expect(active()[0].textContent).toBe('form'));
  // `dispatchEvent` answers false once a listener has prevented the default, so true here means
  // that the browser would ask before closing.
  const closing = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }));
  expect(closing()).toBe(false);
  form.isUnsaved = true;
  expect(closing()).toBe(true);

  const closeSheet = vi.fn(() => leaveBackKey());
  const leaveBackKey = closeOnBack(closeSheet);
  // A refusal must leave everything as it was: screen, address and also the sheet, since covers
  // are closed only after a navigation has succeeded.
  form.mayLeave.mockResolvedValueOnce(false);
  await navigateTo('/Velaro/PostDetail', { PostId: 1 }, { transition: Transition.fade });
  expect([visit.screen?.address, location.pathname]).toEqual(['/Velaro/Form', '/Velaro/Form']);
  expect(closeSheet).not.toHaveBeenCalled();

  // The first request is kept waiting for its answer while a second one opens PostId 3. The late
  // yes must not bring the first back, so the screen shows 3 + 1.
  let answer = (_mayLeave: boolean) => {};
  form.mayLeave.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  form.mayLeave.mockResolvedValueOnce(true);
  const first = navigateTo('/Velaro/PostDetail', { PostId: 2 });
  // The refused attempt above was call one, so the second call means that the first of these two
  // requests has reached its question.
  await vi.waitFor(() => expect(form.mayLeave).toHaveBeenCalledTimes(2));
  await navigateTo('/Velaro/PostDetail', { PostId: 3 });
  answer(true);
  await first;
  await vi.waitFor(() => expect(shown().PostId).toBe(4));
  // `form.isUnsaved` is still true, but the form's work went with its scope, so nothing holds the
  // page any longer.
  expect([closing(), closeSheet.mock.calls.length]).toEqual([false, 1]);
});

test('what comes from outside waits also for work that its own screen may drop, until that has gone', async () => {
  const fromOutside = async () => {
    await navigateTo('/Velaro/PostDetail', {}, { isFromOutside: true });
    return [visit.screen?.address, vi.mocked(showConfirm).mock.calls.length];
  };
  async function open() {
    await navigateTo('/Velaro/Notes');
    await vi.waitFor(() => expect(active()[0].textContent).toBe(isNoteOpen.value ? 'note' : ''));
  }
  await open();
  // Buttons count from 1: 1 is "Weggaan" and 2 is "Blijven". Anything but 1 stays, also the 0 with
  // which the Back key closes the dialog below.
  vi.mocked(showConfirm).mockResolvedValueOnce(2);
  expect(await fromOutside()).toEqual(['/Velaro/Notes', 1]);
  const asked = new Promise<void>((isAsked) => {
    vi.mocked(showConfirm).mockImplementationOnce(async () => {
      isAsked();
      return new Promise((answer) => {
        const leaveBackKey = closeOnBack(() => {
          leaveBackKey();
          answer(0);
        });
      });
    });
  });
  // Not awaited yet, because the navigation cannot end before the question is answered.
  const tapped = fromOutside();
  await asked;
  // The user's Back cancels the mark of the app's own request; otherwise the guard would take it
  // for that navigation instead of a key press for the open dialog.
  history.back(); // answers the question
  expect([...(await tapped), location.pathname]).toEqual(['/Velaro/Notes', 2, '/Velaro/Notes']);
  vi.mocked(showConfirm).mockResolvedValueOnce(1);
  expect(await fromOutside()).toEqual(['/Velaro/PostDetail', 3]);

  await open();
  // The note is still unsaved, yet the app's own way out asks nothing.
  await navigateTo('/Velaro/List');
  expect(visit.screen?.address).toBe('/Velaro/List');
  await open();
  isNoteOpen.value = false;
  // The note's work is dropped when Vue removes the component, which happens only at the next
  // update. The count of questions then stays at 3.
  await nextTick();
  showSuccess('told of the notes');
  expect(await fromOutside()).toEqual(['/Velaro/PostDetail', 3]);
  expect(messageShown()).toBe('');
});

test('what no handler treats is traced under the flow of the screen and told once', async () => {
  const told = vi.fn();
  handleUnhandled(told);
  clearLog();
  await navigateTo('/Velaro/PostDetail');
  await vi.waitFor(() => expect(active()[0].textContent).toContain('PostId'));
  active()[0].querySelector('button')!.click();
  await vi.waitFor(() => expect(told).toHaveBeenCalled());
  const [[failure]] = told.mock.calls;
  // The same failure object comes in a second time and must be neither told nor logged again.
  await unhandled(failure); // from another handler that waited for the same
  expect(told).toHaveBeenCalledTimes(1);
  expect(logEntries()).toMatchObject([{ source: 'FeedFlow', message: 'Feed_MCW.PostApprovalException' }]);
});
