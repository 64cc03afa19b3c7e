// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { messageShown, showMessage } from '#app/platform/screens/messages';
import * as page from './pageElements';

// Scrolling and closing messages wait on timers, hence the fake clock. The page is built anew each
// time, because tests move the focus, change styles and remove elements.
beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = `
    <input id="naam"><div id="leeg"></div>
    <p class="rij" id="een"><b id="kind"></b></p><p class="rij" id="twee"></p>`;
});
afterEach(() => void vi.useRealTimers());
const element = (id: string) => document.getElementById(id)!;

test('an input gets and loses the focus', () => {
  page.JS_SetFocus('naam');
  expect(document.activeElement?.id).toBe('naam');
  page.JS_Blur('naam');
  expect(document.activeElement?.id).not.toBe('naam');
  // A selector that finds nothing is passed over silently, whereas an unknown id makes JS_SetFocus
  // throw.
  page.JS_SetFocusByQuerySelector('[data-id=weg]');
  page.JS_SetFocusByQuerySelector('#naam');
  expect(document.activeElement?.id).toBe('naam');
});

test('elements are found by class and place', () => {
  // Positions count from 0, so 1 is the second row. With GetFirstChildId the answer is the id of
  // the row's first child, here `kind` inside `een`.
  const idOf = (Position: number, GetFirstChildId = false) =>
    page.JS_GetElementIdByClassName({ ClassName: 'rij', Position, GetFirstChildId });
  expect([idOf(1), idOf(0, true)]).toEqual(['twee', 'kind']);
  // There are two rows, so position 2 lies past the end; the next line fails because `twee` has no
  // child element.
  expect(() => idOf(2)).toThrow();
  expect(() => idOf(1, true)).toThrow();
  const clicked = vi.fn();
  element('twee').addEventListener('click', clicked);
  page.JS_ClickOnElementIdByClassName({ ClassName: 'rij', Position: 1 });
  expect(clicked).toHaveBeenCalledOnce();
});

test('a missing element is an error, save where callers look first', () => {
  for (const act of [page.JS_Blur, page.JS_SetFocus, page.JS_CalcScreenHeight, page.JS_ZeroHeight])
    expect(() => act('weg')).toThrow();
  expect(() => page.JS_ToggleElementDisplayOnFocusOrBlur({ IsFocus: true, WidgetId: 'weg' })).toThrow();
  // This one answers false instead of throwing: an element that is not there is not in view.
  expect(page.JS_IsElementInViewport('weg')).toBe(false);
});

test('an element below the keyboard or above the page is not in view', () => {
  // The test environment does no layout, so the rectangle is supplied by hand.
  const at = (top: number, height = 40) => {
    element('leeg').getBoundingClientRect = () => new DOMRect(0, top, 100, height);
    return page.JS_IsElementInViewport('leeg');
  };
  // The visible height is 500. An element at 460.4 ends at 500.4, within the one pixel of
  // tolerance; at 480 it ends at 520 and is out, and at -20 it starts above the view.
  vi.stubGlobal('visualViewport', { offsetLeft: 0, offsetTop: 0, width: 390, height: 500 });
  expect([at(0), at(460.4), at(480), at(-20)]).toEqual([true, true, false, false]);
  vi.unstubAllGlobals();
});

test('hiding gives way to the page its own styles again', () => {
  // The inline value is not remembered: showing the element again empties it, so that the style
  // sheet decides and `flex` does not return.
  element('leeg').style.display = 'flex';
  page.JS_ToggleElementDisplayOnFocusOrBlur({ IsFocus: true, WidgetId: 'leeg' });
  expect(element('leeg').style.display).toBe('none');
  page.JS_ToggleElementDisplayOnFocusOrBlur({ IsFocus: false, WidgetId: 'leeg' });
  expect(element('leeg').style.display).toBe('');
});

test('scrolling waits, prefers its options and forgives an element that has gone', () => {
  const scrolled = vi.fn();
  element('een').scrollIntoView = scrolled;
  const scroll = (ElementId: string, ScrollIntoViewOptions: string) =>
    page.JS_ScrollIntoView({ Delay: 200, ElementId, AlignToTop: true, ScrollIntoViewOptions });
  // These three calls lead to two scrolls: parsed options take the place of AlignToTop, and the
  // other scroll passes its true.
  scroll('een', '{"block":"end"}');
  scroll('een', '');
  scroll('een', 'end');
  scroll('twee', '');
  // Removed after its scroll was planned but before the delay is over; an error in the timer would
  // surface when the clock is advanced.
  element('twee').remove();
  expect(scrolled).not.toHaveBeenCalled();
  vi.advanceTimersByTime(200);
  expect(scrolled.mock.calls).toEqual([[{ block: 'end' }], [true]]);
});

test('a message closes after its own time, and takes a later one with it', () => {
  const show = (SecondsToClose: number) =>
    page.JS_ShowFeedbackMessageWithTimeout({
      Message: 'Bewaard',
      FeedbackMessageTypeId: 1,
      EncodeHTML: true,
      ExtraCssClasses: '',
      CloseOnClick: true,
      SecondsToClose,
    });
  show(10);
  vi.advanceTimersByTime(9900);
  expect(messageShown()).toBe('Bewaard');
  // Shown 9.9 seconds into the ten of the first message. The timer of that first one still runs
  // and closes whatever message is there when it ends.
  showMessage('Later', 0);
  vi.advanceTimersByTime(100);
  expect(messageShown()).toBe('');
});

test('while screens change, the helpers find the new one', () => {
  const screen = (name: string, classes: string) =>
    `<div class="${classes}"><p class="note" id="${name}"></p><input id="field" name="${name}"></div>`;
  // During a transition both screens are in the document and share ids and classes. The old one
  // comes first, so a plain search by id would find its field; the helpers must prefer the active
  // screen.
  document.body.innerHTML = screen('old', 'screen') + screen('new', 'screen active-screen');
  page.JS_SetFocus('field');
  expect(document.activeElement?.getAttribute('name')).toBe('new');
  expect(page.JS_GetElementIdByClassName({ ClassName: 'note', Position: 0, GetFirstChildId: false })).toBe(
    'new',
  );
});
