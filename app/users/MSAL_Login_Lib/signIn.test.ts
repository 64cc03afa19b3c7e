import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { CommunicationFailure, nullDateTime } from '#app/platform';
import { dropEarlierCalls, useTransport } from '#app/platform/calls/serverCall';
import { currentUserId } from '#app/platform/calls/session';
import { clearLog, logEntries } from '#app/platform/log';
import type { Answered, SignedIn } from '#app/platform/phone/signIn/operations';
import { signInPlugin } from '#app/platform/phone/signIn/plugin';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { DroppedAnswer } from '#app/platform/untilLogout';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { Login_Server } from './serverActions';
import { MSAL_IsExpired, MSAL_Login, MSAL_LogMessage, MSAL_Logout, signIn } from './signIn';

const account = (name: string, exp = 0) => ({
  id: name,
  username: `${name}@vora.test`,
  claims: [{ key: 'exp', value: String(exp) }],
});
const done = <T>(result: T): Answered<T> => ({ result, error: { ErrorCode: '', ErrorMessage: '' } });
const failed = (ErrorCode: string): Answered<never> => ({ error: { ErrorCode, ErrorMessage: '' } });
const signedInAs = (name: string) => done<SignedIn>({ token: name, account: account(name) });

const plugin = {
  initialise: vi.spyOn(signInPlugin, 'initialise'),
  accounts: vi.spyOn(signInPlugin, 'accounts'),
  silent: vi.spyOn(signInPlugin, 'silent'),
  interactive: vi.spyOn(signInPlugin, 'interactive'),
  signOut: vi.spyOn(signInPlugin, 'signOut'),
};

/** What the server was asked, by the last part of its address. */
let asked: string[] = [];
let login = { Succes: true, ErrorMessage: '' };
let isOffline = false;

beforeAll(async () => store.connect((await openMemory()).engine.run));
beforeEach(async () => {
  asked = [];
  login = { Succes: true, ErrorMessage: '' };
  isOffline = false;
  useTransport(async (_method, path) => {
    const name = path.split('/').at(-1)!;
    asked.push(name);
    if (isOffline) throw new CommunicationFailure('no connection');
    const outputs = { ActionLogin_Server: login, session: { UserId: 17, Roles: [] } }[name] ?? {};
    return { status: 200, text: JSON.stringify({ outputs }) };
  });
  for (const operation of Object.values(plugin)) operation.mockReset();
  plugin.initialise.mockResolvedValue(done(undefined));
  plugin.accounts.mockResolvedValue(done([account('sanne')]));
  plugin.signOut.mockResolvedValue(done(undefined));
  await LocalGeneralSetting.deleteAll();
  await LocalUser_KOVA.deleteAll();
  clearLog();
});

test.each([
  ['renews silently', 'sanne', signedInAs('sanne'), undefined, true],
  ['asks the user when the plug-in must', 'sanne', failed('INTERACTION'), signedInAs('sanne'), true],
  [
    'asks the user when the plug-in has lost the account',
    'sanne',
    failed('NOACCOUNT'),
    signedInAs('sanne'),
    true,
  ],
  ['refuses somebody else on a phone with data', 'sanne', failed('INTERACTION'), signedInAs('daan'), false],
  ['asks nobody without a connection', 'sanne', failed('NETWORK'), undefined, false],
  ['asks for the account when none is held', '', undefined, signedInAs('daan'), true],
])('a sign-in %s', async (_case, held, silent, interactive, Success) => {
  plugin.accounts.mockResolvedValue(done(held ? [account(held)] : []));
  if (silent) plugin.silent.mockResolvedValue(silent);
  if (interactive) plugin.interactive.mockResolvedValue(interactive);
  const ErrorMessage = Success ? '' : 'Kan niet inloggen';
  expect(await MSAL_Login()).toEqual({ Success, IsCancelled: false, ErrorMessage });
  expect(plugin.interactive).toHaveBeenCalledTimes(interactive ? 1 : 0);
  expect(asked.includes('ActionLogin_Server')).toBe(Success);
  if (Success) expect(currentUserId()).toBe(17);
});

test('a renewal never puts somebody else on a phone with data, also when the plug-in has lost the account', async () => {
  plugin.accounts.mockResolvedValue(done([]));
  plugin.interactive.mockResolvedValue(signedInAs('daan'));
  await LocalUser_KOVA.create(LocalUser_KOVARec({ Id: 18 }));
  expect(await MSAL_Login()).toMatchObject({ Success: false, IsCancelled: false });
  expect(await MSAL_Login(true)).toMatchObject({ Success: true });
});

test('two who renew at the same time share one dialog', async () => {
  plugin.silent.mockResolvedValue(failed('INTERACTION'));
  plugin.interactive.mockResolvedValue(signedInAs('sanne'));
  expect(await Promise.all([MSAL_Login(), MSAL_Login()])).toMatchObject([
    { Success: true },
    { Success: true },
  ]);
  expect(plugin.interactive).toHaveBeenCalledOnce();
});

test.each([
  ['accepted', signedInAs('sanne')],
  ['refused', failed('INTERACTION')],
])('a renewal that is %s only after a logout signs nobody in', async (_case, late) => {
  plugin.silent.mockImplementation(async () => {
    dropEarlierCalls();
    return late;
  });
  await expect(MSAL_Login()).rejects.toThrow(DroppedAnswer);
  expect(asked).not.toContain('ActionLogin_Server');
  expect(plugin.interactive).not.toHaveBeenCalled();
});

test('a window that was still open at a logout signs nobody in', async () => {
  plugin.silent.mockResolvedValue(failed('INTERACTION'));
  plugin.interactive.mockImplementation(async () => {
    dropEarlierCalls();
    return signedInAs('sanne');
  });
  await expect(MSAL_Login()).rejects.toThrow(DroppedAnswer);
  expect(asked).not.toContain('ActionLogin_Server');
});

test('a forced sign-in asks for the password, and may be cancelled', async () => {
  plugin.interactive.mockResolvedValue(failed('CANCELLED'));
  expect(await MSAL_Login(true)).toMatchObject({ Success: false, IsCancelled: true });
  expect(plugin.interactive).toHaveBeenCalledWith({ prompt: 'LOGIN' });
  expect(plugin.silent).not.toHaveBeenCalled();
});

test.each([
  ['Vraag je manager om hulp.', 'Vraag je manager om hulp.'],
  ['', 'Kan niet inloggen'],
])('the server has the last word: "%s"', async (said, shown) => {
  login = { Succes: false, ErrorMessage: said };
  plugin.silent.mockResolvedValue(signedInAs('sanne'));
  expect(await MSAL_Login()).toEqual({ Success: false, IsCancelled: false, ErrorMessage: shown });
});

test('the expiry is the first account’s own', async () => {
  const seconds = Date.parse('2031-05-06T07:08:09Z') / 1000;
  plugin.accounts.mockResolvedValue(done([account('sanne', seconds), account('daan', 1)]));
  expect(await MSAL_IsExpired()).toEqual({
    IsExpired: false,
    ExpirationDateTime: '2031-05-06T07:08:09.000Z',
  });
  plugin.accounts.mockResolvedValue(done([account('daan', 1)]));
  expect((await MSAL_IsExpired()).IsExpired).toBe(true);
  plugin.accounts.mockResolvedValue(done([]));
  expect(await MSAL_IsExpired()).toEqual({ IsExpired: true, ExpirationDateTime: nullDateTime });
});

test('a plug-in that cannot tell its accounts asks nobody to sign in, and is signed out all the same', async () => {
  plugin.accounts.mockResolvedValue(failed('LOCKED'));
  expect((await MSAL_IsExpired()).IsExpired).toBe(false);
  expect((await signIn(false, Login_Server)).ErrorCode).toBe('NETWORK');
  expect(plugin.interactive).not.toHaveBeenCalled();
  await MSAL_Logout();
  expect(plugin.signOut).toHaveBeenCalledOnce();
});

test('a sign-out ends at the server, whatever the plug-in says, and is forgotten without a connection too', async () => {
  plugin.silent.mockResolvedValue(signedInAs('sanne'));
  plugin.signOut.mockResolvedValue(failed('FAILED'));
  await MSAL_Login();
  await MSAL_Logout();
  expect(plugin.signOut).toHaveBeenCalledWith({ accountId: '' });
  expect(asked.at(-1)).toBe('ActionUser_Logout');

  await MSAL_Login();
  isOffline = true;
  await expect(MSAL_Logout()).rejects.toThrow(CommunicationFailure);
  expect(currentUserId()).toBe(0);
});

test('traces are written in development alone', async () => {
  for (const TextValue of ['', 'development', 'PRODUCTION', 'DEVELOPMENT']) {
    await LocalGeneralSetting.replaceAll([LocalGeneralSettingRec({ Id: 1, Code: 'ENVIRONMENT', TextValue })]);
    await MSAL_LogMessage('Hallo');
  }
  const written = logEntries().filter(({ source }) => source === 'MSAL');
  expect(written).toHaveLength(1);
  expect(written[0].message).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\|User #0\|Hallo$/);
});
