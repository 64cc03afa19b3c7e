// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CommunicationFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { showConfirm } from '#app/platform/phone/dialogs';
import { addScreens, navigateTo } from '#app/platform/screens/navigation';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { InitCloudMessaging, RegisterDevice } from './device';
import { FirebaseCloudMessaging } from './FirebaseCloudMessaging';
import { OpenNotification } from './notifications';
import { GetDevicePlatform } from './platform';
import { GetBadgeNumber, LogEvent, NotSupported_SetDefaults, SetScreenName } from './pluginActions';

// Replaces navigateTo alone; addScreens and screenAt stay real, so the test also covers which
// links count as screens.
vi.mock('#app/platform/screens/navigation', async (original) => ({
  ...(await original<object>()),
  navigateTo: vi.fn(),
}));
// Answers the second button, 'Annuleren'. ShowSettingsPopup looks for 1, so the phone's settings
// are not opened.
vi.mock('#app/platform/phone/dialogs', () => ({ showConfirm: vi.fn(async () => 2) }));
vi.mock('#app/platform/phone/buildInfo', () => ({ hardwareId: async () => ({ value: 'phone' }) }));

type Answered = (value?: unknown) => void;
/** The plug-in on the page. */
const phone = {
  token: null as string | null,
  isEnabled: true,
  // Holds the callback that the app handed over last; calling it plays the user opening a
  // notification.
  open: (_data: object) => {},
  listeners: 0,
  asked: 0,
  events: [] as unknown[],
};
/**
 * Each operation takes a callback for success, and getBadgeNumber shows the one for failure behind
 * it.
 */
const plugin = {
  // Null stands for a token that is not there yet, which keeps waitForToken asking.
  getToken: (answered: Answered) => answered(phone.token),
  hasPermission: (answered: Answered) => answered({ isEnabled: phone.isEnabled }),
  // Counts the question but leaves isEnabled alone, which plays a user who refuses.
  requestPermission(answered: Answered) {
    phone.asked++;
    answered();
  },
  onNotificationOpen(opened: Answered) {
    phone.listeners++;
    phone.open = opened;
  },
  logEvent(name: string, parameters: object, answered: Answered) {
    phone.events.push([name, parameters]);
    answered();
  },
  setScreenName: (name: string, answered: Answered) => answered(phone.events.push(name)),
  getBadgeNumber: (_answered: Answered, failed: Answered) => failed('geen teken'),
  setDefaults: vi.fn(),
};

let isOffline = false;
const registered: object[] = [];
beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  addScreens({ address: '/Velaro/PostDetail', flow: 'FeedFlow', load: vi.fn() });
  useTransport(async (_method, path, body = '') => {
    if (isOffline) throw new CommunicationFailure('no connection');
    // Keeps the inputs of registrations alone, though every call gets the same successful answer.
    if (path.endsWith('/ActionRegisterDevice')) registered.push(JSON.parse(body).inputs);
    return { status: 200, text: JSON.stringify({ outputs: { Response: { Success: true } } }) };
  });
});
beforeEach(() => {
  vi.stubGlobal('OlderPush', plugin);
  // Fakes setTimeout alone, so the waits of a second and of 50 ms pass at the test's command.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  phone.events = [];
  // Emptied in place, as the array is a constant. The token and isEnabled of the phone are not
  // reset and carry over to the next test.
  registered.length = 0;
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('all screens wait for one token, which is asked for each second', async () => {
  const asking = vi.spyOn(plugin, 'getToken');
  const registrations = Promise.all([RegisterDevice(), RegisterDevice()]);
  // One timer for two registrations: the second joins the wait of the first.
  await vi.waitFor(() => expect(vi.getTimerCount()).toBe(1));
  await vi.advanceTimersByTimeAsync(2000);
  expect(registered).toEqual([]);
  phone.token = 'token';
  await vi.advanceTimersByTimeAsync(1000);
  const [{ General_Response, RegistrationId, HasPermission }] = await registrations;
  expect({ General_Response, RegistrationId, HasPermission }).toMatchObject({
    General_Response: { Success: true },
    RegistrationId: 'token',
    HasPermission: true,
  });
  // Asked at one, two and three seconds, and the third time there was a token. Two separate waits
  // would have made it six.
  expect(asking).toHaveBeenCalledTimes(3);
  // The token is shared, the registration is not: each call sends its own.
  expect(registered).toHaveLength(2);
  expect(registered[0]).toMatchObject({
    ApplicationId: 'Velaro',
    RegistrationId: 'token',
    DevicePlatform: 3,
  });

  // The token is remembered by now, so the failure comes from the server call, and RegisterDevice
  // puts it in its response instead of throwing. Later tests also register at once thanks to that
  // token, so this test has to come first.
  isOffline = true;
  expect((await RegisterDevice()).General_Response).toMatchObject({
    Success: false,
    ErrorMessage: 'no connection',
  });
  isOffline = false;
});

test('an opened notification goes to the block on screen, or opens the screen that it names', async () => {
  const events = ['NewNotification', 'ErrorEvent'];
  const former = showBlock(FirebaseCloudMessaging, { events });
  await vi.waitFor(() => expect(phone.listeners).toBe(1));
  former.end();
  // Opened while no block listens: it has to wait and reach the next block, once, and not the one
  // that ended.
  phone.open({ title: 'Tussendoor' });
  const block = showBlock(FirebaseCloudMessaging, { events });
  await vi.waitFor(() => expect(block.raised).toHaveLength(1));

  const data = { title: 'Hoi', body: 'Een bericht', message: 'x', sound: 'x', badge: 1, StoreId: 3 };
  const click_action = '/Velaro/PostDetail?PostId=3';
  // Tapped from the background with a known screen, so this one navigates and raises nothing.
  phone.open({ ...data, click_action, tap: 'background' });
  expect(navigateTo).toHaveBeenCalledWith(click_action, {}, expect.anything());
  // The same link without a tap from the background goes to the block instead.
  phone.open({ ...data, click_action, tap: false });
  // From the background, but the address is no screen of the app, so the block gets this one too.
  phone.open({ ...data, click_action: 'https://elders.test/', tap: 'background' });
  // The three are 'Tussendoor', the one without a tap and the one with the foreign address; index
  // 1 below is therefore the second.
  await vi.waitFor(() => expect(block.raised).toHaveLength(3));
  expect(navigateTo).toHaveBeenCalledTimes(1);
  // The message, sound and badge are left out of the pairs, and the number 3 has become text.
  expect(block.raised[1]).toEqual([
    'NewNotification',
    {
      Title: 'Hoi',
      Body: 'Een bericht',
      Deeplink: click_action,
      AppInBackground: false,
      DataKeyValues: [{ Key: 'StoreId', Value: '3' }],
    },
  ]);
  expect(former.raised).toEqual([]);
  // Two blocks have listened by now, yet the plug-in was given a callback once.
  expect(phone.listeners).toBe(1);
  block.end();

  // Nothing is opened within the 50 ms, so the answer holds neither a notification nor an error.
  const waiting = OpenNotification();
  await vi.advanceTimersByTimeAsync(50);
  expect(await waiting).toMatchObject({ HasNotification: false, HasError: false });

  vi.stubGlobal('OlderPush', undefined);
  const without = showBlock(FirebaseCloudMessaging, { events });
  await vi.waitFor(() => expect(without.raised).toEqual([['ErrorEvent', expect.any(String)]]));
});

test('the user is asked for notifications once, and pointed to the settings once', async () => {
  phone.isEnabled = false;
  // The first run asks, notes that it did and shows the popup; the second finds the note and stops
  // before both. Registration succeeds either way, as it does not depend on the permission.
  for (const _ of [1, 2])
    expect(await InitCloudMessaging()).toMatchObject({
      PermissionGranted: false,
      General_Response: { Success: true },
    });
  expect(phone.asked).toBe(1);
  expect(showConfirm).toHaveBeenCalledTimes(1);
  phone.isEnabled = true;
  // The permission is looked up before the note, so one granted later in the phone's settings
  // still counts.
  expect((await InitCloudMessaging()).PermissionGranted).toBe(true);
});

// The second pair has no key and drops out; 'palm' replaces 'varen' under 'plant'.
test('an event carries its whole pairs, and the later one of two with the same key', async () => {
  await LogEvent({
    EventName: 'kijk',
    Parameter1_Key: 'plant',
    Parameter1_Value: 'varen',
    Parameter2_Value: 'zonder sleutel',
    Parameter3_Key: 'plant',
    Parameter3_Value: 'palm',
  });
  // Called without a name, SetScreenName takes the last part of the page's address.
  history.replaceState(null, '', '/Velaro/FeedList');
  await SetScreenName();
  expect(phone.events).toEqual([['kijk', { plant: 'palm' }], 'FeedList']);
});

test('an operation that fails or is missing is an answer; defaults that are no JSON are not', async () => {
  expect(await GetBadgeNumber()).toEqual({ IsSuccess: false, Error: 'geen teken', BadgeNumber: 0 });
  vi.stubGlobal('OlderPush', undefined);
  expect(await LogEvent({ EventName: 'kijk' })).toMatchObject({ IsSuccess: false });
  // Bad JSON rejects even with the plug-in gone, whereas the missing plug-in gave LogEvent an
  // ordinary answer.
  await expect(NotSupported_SetDefaults('{')).rejects.toThrow();
  expect(plugin.setDefaults).not.toHaveBeenCalled();
});

// Just the listed spellings count: 'iOS' gives 1 but 'IOS' gives 3, the same as an empty name, so
// comparing without regard to case would change the result.
test.each([
  ['android', 0],
  ['Android', 0],
  ['ios', 1],
  ['iOS', 1],
  ['IOS', 3],
  ['', 3],
])('the platform "%s" has number %i', (name, id) => {
  vi.stubGlobal('Capacitor', { getPlatform: () => name });
  expect(GetDevicePlatform()).toBe(id);
});
