// What else the older push plug-in offers, one action for each of its operations. Without the plug-in every action
// answers `IsSuccess` false.
import { askOlderPush, type OlderPushPlugin } from '#app/platform/phone/olderPush';

/** An action that passes its inputs to one operation and names the value that comes back. */
const passing =
  <I extends unknown[], O extends keyof OlderPushPlugin, A extends object>(
    operation: O,
    pass: (...inputs: I) => Parameters<OlderPushPlugin[O]>,
    read: (value: ReturnType<OlderPushPlugin[O]> | undefined) => A = () => ({}) as A,
  ) =>
  async (...inputs: I): Promise<{ IsSuccess: boolean; Error: string } & A> => {
    const { code, message, value } = await askOlderPush(operation, ...pass(...inputs));
    return { IsSuccess: code === '0', Error: message, ...read(value) };
  };
const nothing = (): [] => [];
const one = <T>(input: T): [T] => [input];

export const ClearAllNotifications = passing('clearAllNotifications', nothing);
export const GetBadgeNumber = passing('getBadgeNumber', nothing, (badge = 0) => ({ BadgeNumber: badge }));
export const SetBadgeNumber = passing('setBadgeNumber', one<number>);
export const SubscribeTopic = passing('subscribe', one<string>);
export const UnsubscribeTopic = passing('unsubscribe', one<string>);

/** Without a name it is that of the screen in the page's address. */
export const SetScreenName = passing('setScreenName', (ScreenName?: string) => [
  ScreenName || location.pathname.split('/').at(-1)!,
]);
export const SetUserId = passing('setUserId', one<string>);
export const SetUserProperty = passing(
  'setUserProperty',
  (property: { PropertyName: string; PropertyValue: string }) => [
    property.PropertyName,
    property.PropertyValue,
  ],
);
export const SetAnalyticsCollectionEnabled = passing('setAnalyticsCollectionEnabled', one<boolean>);

type Five = 1 | 2 | 3 | 4 | 5;
type Event = { EventName: string } & { [K in `Parameter${Five}_${'Key' | 'Value'}`]?: string };

/** A pair counts when it has both a key and a value; of two with the same key the later one. */
export const LogEvent = passing('logEvent', (event: Event) => {
  const parameters: Record<string, string> = {};
  for (const n of [1, 2, 3, 4, 5] as const) {
    const [key, value] = [event[`Parameter${n}_Key`], event[`Parameter${n}_Value`]];
    if (key && value) parameters[key] = value;
  }
  return [event.EventName, parameters];
});

export const NotSupported_ActivateFetchedConfigurations = passing('activateFetched', nothing, (answer) => ({
  IsActivated: answer === 'true',
}));
/** Without a number of seconds the plug-in's own holds. */
export const NotSupported_FetchRemoteConfigurations = passing('fetch', (CacheExpirationSeconds?: number) =>
  CacheExpirationSeconds === undefined ? [] : [CacheExpirationSeconds],
);
export const NotSupported_GetInfo = passing('getInfo', nothing, (info) => ({
  LastFetchStatus: info?.lastFetchStatus ?? 0,
  FetchTimeMillis: info?.fetchTimeMillis ?? 0,
  IsDeveloperModeEnabled: info?.configSettings.developerModeEnabled ?? false,
}));
export const NotSupported_GetValue = passing('getValue', one<string>, (value = '') => ({ Value: value }));
/** The defaults are a JSON object as text; text that is none fails before the plug-in is asked. */
export const NotSupported_SetDefaults = passing('setDefaults', (RemoteConfigString: string) => [
  JSON.parse(RemoteConfigString),
]);

export const NotSupported_StartTrace = passing('startTrace', one<string>);
export const NotSupported_StopTrace = passing('stopTrace', one<string>);
export const NotSupported_ddTraceAttribute = passing(
  'addTraceAttribute',
  (attribute: { TraceName: string; Attribute: string; Value: string }) => [
    attribute.TraceName,
    attribute.Attribute,
    attribute.Value,
  ],
);
export const NotSupported_IncrementCounter = passing(
  'incrementCounter',
  (counter: { TraceName: string; CounterName: string }) => [counter.TraceName, counter.CounterName],
);
export const NotSupported_SetPerformanceCollectionEnabled = passing(
  'setPerformanceCollectionEnabled',
  one<boolean>,
);
export const NotSupported_LogError = passing('logError', one<string>);
export const NotSupported_SetCrashlyticsUserId = passing('setCrashlyticsUserId', one<string>);
/** A test of the crash reports. */
export const NotSupported_ForceCrash = passing('forceCrash', nothing);

/** Whether a value is there and not empty. */
export const FunctionExists = (Function: unknown): boolean => Boolean(Function);
