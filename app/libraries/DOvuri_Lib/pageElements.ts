// Small steps on the elements of the present page. Where nothing else is said, a missing element is an error.
import { logError } from '#app/platform';
import { closeMessage, showMessage } from '#app/platform/screens/messages';
import { isElementInViewport, isTypeUndefined } from './DOM_Functions';

function found(element: Element | null | undefined): HTMLElement {
  if (!isTypeUndefined(element)) throw new Error('there is no such element in the page');
  return element as HTMLElement;
}
/** A screen that is leaving stands before the new one for a moment, with the same names in it. */
const present = (elements: Iterable<Element>) =>
  [...elements].filter((element) => !element.closest('.screen:not(.active-screen)'));
const matching = (selector: string): HTMLElement | undefined =>
  present(document.querySelectorAll(selector))[0] as HTMLElement;
export const elementById = (ElementId: string) => matching(`[id="${CSS.escape(ElementId)}"]`);
const elementOf = (ElementId: string) => found(elementById(ElementId));

interface InClass {
  ClassName: string;
  /** Counts from 0, in the order of the page. */
  Position: number;
}
const elementIn = ({ ClassName, Position }: InClass) =>
  found(present(document.getElementsByClassName(ClassName))[Position]);

export const JS_Blur = (ElementId: string): void => elementOf(ElementId).blur();
export const JS_SetFocus = (ElementId: string): void => elementOf(ElementId).focus();
/** Does nothing when no element fits. */
export const JS_SetFocusByQuerySelector = (QuerySelector: string): void => matching(QuerySelector)?.focus();

export const JS_ClickOnElementIdByClassName = (which: InClass): void => elementIn(which).click();
export function JS_GetElementIdByClassName(which: InClass & { GetFirstChildId: boolean }): string {
  const element = elementIn(which);
  return which.GetFirstChildId ? found(element.firstElementChild).id : element.id;
}

/** False also when there is no such element. */
export function JS_IsElementInViewport(ElementId: string): boolean {
  const element = elementById(ElementId);
  return isTypeUndefined(element) && isElementInViewport(element);
}

interface Scroll {
  /** Milliseconds. */
  Delay: number;
  ElementId: string;
  AlignToTop: boolean;
  /** A JSON object with "block" and "inline"; it wins over `AlignToTop` when it is not empty. */
  ScrollIntoViewOptions: string;
}
/** Returns at once. The element is looked up when the time is over, and nothing happens when it has gone. */
export function JS_ScrollIntoView({ Delay, ElementId, AlignToTop, ScrollIntoViewOptions }: Scroll): void {
  setTimeout(() => {
    const element = elementById(ElementId);
    if (!isTypeUndefined(element)) return;
    try {
      element.scrollIntoView(ScrollIntoViewOptions ? JSON.parse(ScrollIntoViewOptions) : AlignToTop);
    } catch (error) {
      logError('JS_ScrollIntoView', error);
    }
  }, Delay);
}

/** Makes the element as high as the bars that the browser draws around the page. */
export function JS_CalcScreenHeight(ElementId: string): void {
  elementOf(ElementId).style.height = `${window.outerHeight - window.innerHeight}px`;
}
export function JS_ZeroHeight(ElementId: string): void {
  elementOf(ElementId).style.height = '0px';
}

/** Hides an element while an input has the focus, and leaves it to the page's styles again afterwards. */
export function JS_ToggleElementDisplayOnFocusOrBlur(of: { IsFocus: boolean; WidgetId: string }): void {
  elementOf(of.WidgetId).style.display = of.IsFocus ? 'none' : '';
}

interface Feedback {
  Message: string;
  /** 0 info, 1 success, 2 warning, 3 error. */
  FeedbackMessageTypeId: number;
  /** Without effect: messages are always shown as text. */
  EncodeHTML: boolean;
  ExtraCssClasses: string;
  CloseOnClick: boolean;
  SecondsToClose: number;
}
/** After the time it closes whatever message shows then, also a later one. */
export function JS_ShowFeedbackMessageWithTimeout(feedback: Feedback): void {
  const milliseconds = feedback.SecondsToClose * 1000;
  showMessage(feedback.Message, feedback.FeedbackMessageTypeId, {
    extraClasses: feedback.ExtraCssClasses,
    closeOnClick: feedback.CloseOnClick,
    milliseconds,
  });
  setTimeout(closeMessage, milliseconds);
}
