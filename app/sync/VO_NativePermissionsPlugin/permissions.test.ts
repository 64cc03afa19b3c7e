/*
 * Checks how the answers of the phone's push service become the results of the permission actions.
 * The push module is mocked, so each test sets the answer that the next calls get. One table runs
 * each answer through the three reading actions, and a separate test follows a request from asking
 * to registering. That last test goes in steps that build on each other: a mocked answer holds
 * until the next one replaces it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { pushPermission, registerForPushes, requestPushPermission } from '#app/platform/phone/push';
import {
  CheckNotificationsEnabled,
  GetNotificationAuthorizationStatus,
  GetRemoteNotificationTypes,
  RequestNotificationAuthorization,
} from './permissions';

vi.mock('#app/platform/phone/push');
/**
 * The three shapes of an answer: code '0' carries a value, 'failed' becomes an outcome without
 * success, and 'missing' makes the action throw.
 */
const answered = <const T>(value: T) => ({ code: '0', message: '', value }) as const;
const failed = { code: 'failed', message: 'kapot' } as const;
const missing = { code: 'missing', message: 'ontbreekt' } as const;
// Also wipes the recorded calls, on which the checks that something was not called depend.
beforeEach(() => void vi.resetAllMocks());

test.each([
  [answered('granted'), { Success: true, Status: 'GRANTED', ErrorMsg: '' }, true],
  [answered('denied'), { Success: true, Status: 'DENIED_ALWAYS', ErrorMsg: '' }, false],
  [answered('prompt'), { Success: true, Status: 'NOT_REQUESTED', ErrorMsg: '' }, false],
  [failed, { Success: false, Status: '', ErrorMsg: 'kapot' }, false],
] as const)('the phone answers %o', async (answer, status, isEnabled) => {
  vi.mocked(pushPermission).mockResolvedValue(answer);
  expect(await GetNotificationAuthorizationStatus()).toEqual(status);
  expect((await CheckNotificationsEnabled()).Enabled).toBe(isEnabled);
  const { NotificationTypes, Error } = await GetRemoteNotificationTypes();
  // One permission covers alert, sound and badge, hence the same value three times.
  expect(NotificationTypes.map(({ IsEnabled }) => IsEnabled)).toEqual([isEnabled, isEnabled, isEnabled]);
  expect(Error.ErrorMessage).toBe(status.ErrorMsg);
});

test('asks for what is wanted, and registers only after a yes', async () => {
  const nothing = { RequestAlert: false, RequestSound: false, RequestBadge: false, OmitRegistration: false };
  const badge = { ...nothing, RequestBadge: true };
  expect((await RequestNotificationAuthorization(nothing)).Success).toBe(true);
  expect(requestPushPermission).not.toHaveBeenCalled();
  vi.mocked(requestPushPermission).mockResolvedValue(answered('denied'));
  // A refusal still counts as success: the question was asked and answered, and only the
  // registration is skipped.
  expect((await RequestNotificationAuthorization(badge)).Success).toBe(true);
  vi.mocked(requestPushPermission).mockResolvedValue(answered('granted'));
  await RequestNotificationAuthorization({ ...badge, OmitRegistration: true });
  expect(registerForPushes).not.toHaveBeenCalled();
  vi.mocked(registerForPushes).mockResolvedValue(failed);
  // Permission was granted here, so the failure that comes back is the registration's own.
  expect(await RequestNotificationAuthorization(badge)).toEqual({ Success: false, ErrorMsg: 'kapot' });
  vi.mocked(requestPushPermission).mockResolvedValue(missing);
  await expect(RequestNotificationAuthorization(badge)).rejects.toThrow('ontbreekt');
});
