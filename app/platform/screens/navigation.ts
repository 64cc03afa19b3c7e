// Screens have an address, "/Velaro/FeedList", and typed parameters in its query. Each visit builds them anew.
import { type Component, onScopeDispose, shallowReactive, watch } from 'vue';
import {
  createRouter,
  createWebHistory,
  isNavigationFailure,
  NavigationFailureType,
  type RouteLocationNormalized,
} from 'vue-router';
import { CommunicationFailure } from '../failures';
import { log, logError } from '../log';
import { showConfirm } from '../phone/dialogs';
import { closeCovers, isCovered, isNative, onCoversChange, pressBackKey } from '../phone/platform';
import { type Field, WireError } from '../records/records';
import { closeOldMessage } from './messages';
import { Transition } from './transitions';
import { present, unhandled } from './unhandled';

export { Transition };

export interface Screen {
  /** "/Velaro/FeedList" */
  address: string;
  /** Whose handler traces what a screen's handlers do not treat. */
  flow: string;
  load: () => Promise<Component>;
}

const screens = new Map<string, Screen>();
export const addScreens = (...added: Screen[]) => {
  for (const screen of added) screens.set(screen.address, screen);
};
/** Loads a screen before it is asked for. What fails here is told when it is opened. */
export const loadAhead = async (address: string): Promise<void> =>
  void (await screenAt(address)
    ?.load()
    .catch(() => {}));
export const screenAt = (address: string): Screen | undefined => screens.get(addressOnly(address));
const addressOnly = (address: string) => address.replace(/[?#].*/, '');

type Guard = (address: string, isFromHistory: boolean) => string | undefined | Promise<string | undefined>;
let guard: Guard = () => undefined;
/** The home module decides what may open: another address to open instead, or undefined. */
export const guardScreens = (decide: Guard) => {
  guard = decide;
};

export const visit = shallowReactive({
  /** Counts the visits: a new number is a new screen. */
  number: 0,
  transition: Transition.none,
  fromHistory: false,
  frameFirst: false,
  screen: undefined as Screen | undefined,
  query: {} as Record<string, string>,
});

/** What the app asked for and is still under way; without it the user goes back or forward in the browser. */
let asked: (NavigateOptions & { isForward?: boolean }) | undefined;

export const router = createRouter({
  history: createWebHistory(),
  routes: [{ path: '/:address(.*)*', component: { render: () => null } }],
});
// the user's Back is none of what the app asked for, also when that still waits for an answer
router.options.history.listen(() => {
  if (asked?.isForward) asked = undefined;
});

let fitting = Promise.resolve();
/**
 * Back leaves the app from the first screen after a start: no entry lies before it. While something is to be closed
 * there first, a spare one is there for Back to take; it goes with what was open, so that the next Back is not for nothing.
 */
function fitHistory() {
  fitting = fitting.then(async () => {
    const { history } = router.options;
    const { state, location } = history;
    if (isNative()) return;
    if (mustStay()) {
      if (state.back === null) history.push(location, { isSpare: true });
    } else if (state.isSpare) {
      await new Promise((gone) => {
        addEventListener('popstate', gone, { once: true });
        setTimeout(gone, 1000); // nobody waits for a browser that has forgotten the entry before
        history.go(-1, false);
      });
      history.replace(location); // it may have changed meanwhile
    }
  });
}
onCoversChange(fitHistory);
router.beforeResolve(() => fitting);

const isInHistory = () => !asked?.isForward && visit.number > 0;

/** Of the present screen alone: they hold on to what it showed. */
const reasonsToStay: (() => boolean)[] = [];
/**
 * For a screen that asks before it is left, or that has something open to close first: while that is due, the
 * browser's own Back reaches it as the phone's Back key does.
 */
export function takeBackAsKey(isDue = () => true): void {
  reasonsToStay.push(isDue);
  watch(isDue, fitHistory, { immediate: true });
}
const mustStay = () => isCovered() || reasonsToStay.some((isDue) => isDue());

interface Work {
  /** Whether something would be lost now. */
  isUnsaved: () => boolean;
  /**
   * Asks the user, and answers whether what was asked for may open. Without it the screen's own ways out are free, and
   * only what comes from outside asks.
   */
  mayLeave?: () => Promise<boolean>;
}
const works = new Set<Work>();
/** For a block that holds what the user made: as long as it stands, whatever would take its place waits for the user. */
export function holdWork(work: Work) {
  works.add(work);
  onScopeDispose(() => works.delete(work));
}
const unsavedWork = () => [...works].find(({ isUnsaved }) => isUnsaved());
export const hasUnsavedWork = () => unsavedWork() !== undefined;
// closing the page or loading it anew asks in the browser's own words
globalThis.addEventListener?.('beforeunload', (event) => {
  if (hasUnsavedWork()) event.preventDefault();
});

router.beforeEach(async (to, from) => {
  if (!asked && mustStay()) {
    // the router first goes forward again, which would close a sheet
    addEventListener('popstate', () => setTimeout(pressBackKey), { once: true });
    return false;
  }
  if (!screens.has(to.path)) {
    if (to.path !== '/') log('navigation', 'an unknown screen was asked for');
    return startAddress && to.path !== startAddress ? startAddress : false;
  }
  const instead = await guard(to.fullPath, isInHistory());
  // sent back to where the user is, such as the sign-in: that screen stays as it is
  if (instead === from.fullPath && addressOnly(instead) !== to.path) return false;
  if (instead !== undefined && addressOnly(instead) !== to.path) return instead;
  await loadScreen(to.path);
  const work = unsavedWork();
  if (work) return work.mayLeave ? work.mayLeave() : !asked?.isFromOutside || mayBeLost();
});

const mayBeLost = async () =>
  (await showConfirm('Wat je hier hebt gemaakt, is dan weg.', {
    title: 'Weggaan?',
    buttons: ['Weggaan', 'Blijven'],
  })) === 1;

/** Before the address changes, so that a screen that cannot be loaded leaves the present one in its place. */
async function loadScreen(path: string) {
  try {
    await screens.get(path)!.load();
  } catch (error) {
    logError('navigation', error);
    throw new CommunicationFailure('the screen could not be loaded');
  }
}

// whoever navigates hears of a failure; going back and forward in the browser has nobody to tell
router.onError((error) => void (asked?.isForward || unhandled(error)));

router.afterEach((to: RouteLocationNormalized, _from, failure) => {
  if (failure) {
    // one that was overtaken leaves this to the newer one
    if (!isNavigationFailure(failure, NavigationFailureType.cancelled)) asked = undefined;
    return;
  }
  closeCovers();
  reasonsToStay.length = 0;
  fitHistory(); // a page that was loaded anew, or left, with something open still has its spare entry
  const query: Record<string, string> = {};
  for (const [name, value] of Object.entries(to.query))
    query[name] = String(Array.isArray(value) ? value[0] : (value ?? ''));
  const screen = screens.get(to.path);
  Object.assign(visit, {
    number: visit.number + 1,
    transition: asked?.transition ?? Transition.slideFromLeft,
    fromHistory: isInHistory(),
    frameFirst: asked?.frameFirst ?? false,
    screen,
    query,
  });
  present.flow = screen?.flow ?? '';
  asked = undefined;
});

let startAddress = '';
/** Where an unknown address leads. */
export const startAt = (address: string) => {
  startAddress = address;
};

type Parameters = Record<string, string | number | boolean>;

/** "/Velaro/PostDetail?PostId=3" from an address and its parameters. */
export function addressOf(address: string, parameters: Parameters = {}): string {
  const query = new URLSearchParams(Object.entries(parameters).map(([name, value]) => [name, String(value)]));
  return query.size ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address;
}

/** What a form has saved, or the chosen tab, stands in the screen's address: who comes back, or reloads, finds it. */
export function keepInAddress(parameters: Parameters): void {
  for (const [name, value] of Object.entries(parameters)) visit.query[name] = String(value);
  router.options.history.replace(addressOf(visit.screen!.address, visit.query));
}

interface NavigateOptions {
  transition?: number;
  /** Takes the place of the present screen in the history. */
  replace?: boolean;
  /** The screen's header and bar answer the tap, and its content follows one picture later. */
  frameFirst?: boolean;
  /** A tapped notification, or a link in another app: what the user was doing here is easily forgotten. */
  isFromOutside?: boolean;
}

/** Opens a known screen; an unknown address opens nothing and answers false. */
export async function navigateTo(
  address: string,
  parameters: Parameters = {},
  options: NavigateOptions = {},
) {
  if (!screenAt(address)) {
    log('navigation', 'an unknown screen was asked for');
    return false;
  }
  // it would seem to be about the screen that opens now
  if (options.isFromOutside) closeOldMessage();
  const mine = { ...options, transition: options.transition ?? Transition.slideFromRight, isForward: true };
  asked = mine;
  const { path, query } = router.resolve(addressOf(address, parameters));
  try {
    await router.push({ path, query, replace: options.replace, force: true });
  } catch (error) {
    if (asked === mine) asked = undefined;
    throw error;
  }
  return true;
}

export function navigateBack(transition: number = Transition.slideFromLeft) {
  asked = { transition };
  router.go(history.state?.isSpare ? -2 : -1); // the spare entry is of the same screen
}
export function navigateForward(transition: number = Transition.slideFromRight) {
  asked = { transition };
  router.forward();
}
/** Whether the present screen was reached by going back. */
export const navigatedFromHistory = () => visit.fromHistory;

/** A screen's parameter from the text in its address; text that does not fit gives the default. */
export function readParameter<T>(field: Field<T>, value: string | undefined): T {
  if (value === undefined) return field.make();
  const number = field.column === 'integer' || field.column === 'decimal' || field.column === 'reference';
  try {
    return field.read(
      number ? Number(value) : field.column === 'boolean' ? /^(true|1)$/i.test(value) : value,
    );
  } catch (error) {
    if (error instanceof WireError) return field.make();
    throw error;
  }
}
