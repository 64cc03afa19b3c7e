/*
 * Follows one phone through refusal, permission, lost calls, a new token and a change of user, and
 * counts how often it registers with the server. The steps build on each other, because the
 * registration state lives in the module under test.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { useTransport } from '#app/platform/calls/serverCall';
import { CommunicationFailure } from '#app/platform/failures';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import * as push from './push';

/**
 * Hoisted, because the mock of the phone's push module is set up before the imports run and needs
 * this object by then.
 */
const phone = vi.hoisted(() => ({
  permission: 'denied',
  isStreaming: false,
  isPushAvailable: () => true,
  pushPermission: async () => ({ code: '0', value: phone.permission }),
  registerForPushes: async () => ({ code: '0', value: 'token' }),
  unregisterFromPushes: async () => ({ code: '0' }),
  hearPushesWhileOpen: async () => {
    phone.isStreaming = true;
  },
}));
vi.mock('#app/platform/phone/push', () => phone);
vi.mock('../signedIn', () => ({ isSignedIn: async () => true }));

let isOnline = true;
let registrations = 0;
beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  // With the question already asked, a refused permission simply gives false and no dialog is
  // tried.
  await push.SetAlreadyAskedPermissions();
  useTransport(async (_method, path) => {
    if (!isOnline) throw new CommunicationFailure('no connection');
    if (path.endsWith('ActionRegisterDevice')) registrations += 1;
    return { status: 200, text: '{"outputs":{}}' };
  });
});

test('a phone registers as soon as it can, once for each session', async () => {
  await push.CloudMessaging_Initialize();
  expect([registrations, phone.isStreaming]).toEqual([0, true]);
  phone.permission = 'granted';
  isOnline = false;
  await push.CloudMessaging_InitializeAgain();
  isOnline = true;
  // Two at once still register once: they run in turn, and the second finds the phone registered
  // by the first.
  await Promise.all([push.CloudMessaging_InitializeAgain(), push.CloudMessaging_InitializeAgain()]);
  expect(registrations).toBe(1);
  await push.CloudMessaging_InitializeAgain({ mustRegister: true });
  expect(registrations).toBe(2);
  isOnline = false;
  // The old registration is dropped before the call is tried, so its loss leaves the phone
  // unregistered and the next attempt makes the third.
  await push.CloudMessaging_InitializeAgain({ mustRegister: true }); // a new token, whose call gets lost
  isOnline = true;
  await push.CloudMessaging_InitializeAgain();
  expect(registrations).toBe(3);
  await push.CloudMessaging_UnregisterDevice();
  await push.CloudMessaging_Initialize(); // the next user
  expect(registrations).toBe(4);

  // A permission withdrawn later also drops the registration, so granting it again must register
  // anew.
  Object.assign(phone, { permission: 'denied', isStreaming: false });
  await push.CloudMessaging_InitializeAgain();
  expect(phone.isStreaming).toBe(true);
  phone.permission = 'granted';
  await push.CloudMessaging_InitializeAgain();
  expect(registrations).toBe(5); // which ends the stream
});
