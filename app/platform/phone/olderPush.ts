// The older push and analytics plug-in, which some phones carry in place of the present one: an object on the page,
// whose operations answer through two callbacks after what they are given.
import { type Answer, answer, missing } from './answer';
import { newestListener } from './newestListener';

/** What each operation takes and answers. */
export interface OlderPushPlugin {
  /** Null until the push service has given one. */
  getToken(): string | null;
  getId(): string;
  hasPermission(): { isEnabled: boolean };
  requestPermission(): void;

  clearAllNotifications(): void;
  getBadgeNumber(): number;
  setBadgeNumber(badge: number): void;
  subscribe(topic: string): void;
  unsubscribe(topic: string): void;

  setScreenName(name: string): void;
  setUserId(id: string): void;
  setUserProperty(name: string, value: string): void;
  setAnalyticsCollectionEnabled(isEnabled: boolean): void;
  logEvent(name: string, parameters: Record<string, string>): void;

  activateFetched(): unknown;
  fetch(cacheExpirationSeconds?: number): void;
  getInfo(): {
    lastFetchStatus: number;
    fetchTimeMillis: number;
    configSettings: { developerModeEnabled: boolean };
  };
  getValue(key: string): string;
  setDefaults(defaults: object): void;

  startTrace(name: string): void;
  stopTrace(name: string): void;
  addTraceAttribute(trace: string, attribute: string, value: string): void;
  incrementCounter(trace: string, counter: string): void;
  setPerformanceCollectionEnabled(isEnabled: boolean): void;
  logError(error: string): void;
  setCrashlyticsUserId(id: string): void;
  forceCrash(): void;
}

type Operation = (...given: unknown[]) => void;
const plugin = () => (globalThis as { OlderPush?: Record<string, Operation | undefined> }).OlderPush;

export const isOlderPushAvailable = (): boolean => plugin() !== undefined;

const textOf = (error: unknown) => (typeof error === 'string' ? error : JSON.stringify(error));

function run(
  operation: string,
  given: unknown[],
  answered: (value: any) => void,
  failed: (e: Error) => void,
) {
  const run = plugin()?.[operation];
  if (!run) throw missing('De oudere dienst voor meldingen');
  run.call(plugin(), ...given, answered, (error: unknown) => failed(new Error(textOf(error))));
}

export const askOlderPush = <O extends keyof OlderPushPlugin>(
  operation: O,
  ...given: Parameters<OlderPushPlugin[O]>
): Promise<Answer<ReturnType<OlderPushPlugin[O]>>> =>
  answer(() => new Promise((resolve, reject) => run(operation, given, resolve, reject)));

/** The data of a notification that the user opened, or what went wrong. */
export type Opened = { data: object; error?: undefined } | { error: string; data?: undefined };
const opened = newestListener<Opened>();
let isListening = false;

/** Answers how to stop listening. The plug-in itself keeps one listener for the whole run. */
export function listenToOlderPush(listener: (happened: Opened) => void): () => void {
  if (!isListening)
    run(
      'onNotificationOpen',
      [],
      (data: object) => opened.tell({ data }),
      ({ message }) => opened.tell({ error: message }),
    );
  isListening = true;
  return opened.listen(listener);
}
