// The offline-sync engine: runs named units of work one after another, keeps those that wait over a restart, and
// tries failed ones again. What a unit does, the app says.

import { logError } from '../log';
import { isOnline, onNetworkChange } from '../phone/network';
import { onResume } from '../phone/platform';
import { clientVariables } from '../records/clientVariables';
import { list, text } from '../records/records';

export interface SyncSettings {
  /** Sync when the phone comes online, when the app comes back to the foreground. */
  onOnline: boolean;
  onResume: boolean;
  /** Try a failed unit again, after so many seconds. */
  retry: boolean;
  retrySeconds: number;
  /** The unit that the engine starts by itself. */
  ownUnit: string;
}
export interface SyncListener {
  start?(unit: string): void;
  complete?(unit: string): void;
  error?(unit: string, message: string): void;
}

/** In their order; the first one may be running. */
const kept = clientVariables('sync', { Units: list(text) });
const failed = new Set<string>();
const listeners = new Set<SyncListener>();
let settings: SyncSettings;
let work: ((unit: string) => Promise<void>) | undefined;
let running: symbol | undefined;
let nextTry: ReturnType<typeof setTimeout> | undefined;

/** Brings the engine to life, with the work of a unit; units left from the last run go on. */
export function configureSync(workOfUnit: (unit: string) => Promise<void>, given: SyncSettings): void {
  settings = given;
  if (!work) {
    onNetworkChange((online) => online && settings.onOnline && wake());
    onResume(() => settings.onResume && wake());
  }
  work = workOfUnit;
  void runNext();
}

export const isSyncReady = (): boolean => work !== undefined;
/** Whether a unit runs: an event will tell of its end. */
export const isSyncing = (): boolean => running !== undefined;
/** Whether a unit that failed waits for its next try. */
export const isPostponed = (unit: string): boolean => failed.has(unit);

/** Asks for a unit and returns at once; events tell what becomes of it. */
export function startSync(unit: string, discardPending = false): void {
  const [first, ...waiting] = kept.Units;
  const current = running ? [first] : [];
  const others = discardPending ? [] : running ? waiting : kept.Units;
  kept.Units = [...current, ...others.filter((other) => other !== unit), unit];
  failed.delete(unit);
  void runNext();
}

/** Forgets all units. One under way is no longer heard of: its user has signed out. */
export function stopSync(): void {
  clearTimeout(nextTry);
  running = undefined;
  failed.clear();
  kept.Units = [];
}

/** Answers how to stop listening. */
export function onSync(listener: SyncListener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** What waits may be less than what was missed meanwhile. */
function wake() {
  failed.clear();
  if (kept.Units.includes(settings.ownUnit)) void runNext();
  else startSync(settings.ownUnit);
}

async function runNext(): Promise<void> {
  await null; // whoever asked goes on first
  if (running || !work || !isOnline()) return;
  const unit = kept.Units.find((one) => !failed.has(one));
  if (unit === undefined) return;
  const run = Symbol(unit);
  running = run;
  kept.Units = [unit, ...kept.Units.filter((one) => one !== unit)];
  tell((listener) => listener.start?.(unit));
  let failure: unknown;
  try {
    await work(unit);
  } catch (error) {
    failure = error ?? new Error('failed');
  }
  if (running !== run) return;
  running = undefined;
  kept.Units = kept.Units.slice(1);
  if (failure) tryLater(unit, failure);
  else tell((listener) => listener.complete?.(unit));
  void runNext();
}

function tryLater(unit: string, failure: unknown) {
  logError('sync', failure);
  if (settings.retry && !kept.Units.includes(unit)) {
    failed.add(unit);
    kept.Units = [...kept.Units, unit];
    clearTimeout(nextTry);
    nextTry = setTimeout(() => {
      failed.clear();
      void runNext();
    }, settings.retrySeconds * 1000);
  }
  const message = failure instanceof Error ? failure.message : String(failure);
  tell((listener) => listener.error?.(unit, message));
}

/** A listener that fails must not hold up the engine. */
function tell(event: (listener: SyncListener) => void) {
  for (const listener of [...listeners]) {
    try {
      event(listener);
    } catch (error) {
      logError('sync listener', error);
    }
  }
}
