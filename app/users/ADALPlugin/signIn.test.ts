import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { useTransport } from '#app/platform/calls/serverCall';
import { clearLog, logEntries } from '#app/platform/log';
import { olderSignInPlugin } from '#app/platform/phone/signIn/olderPlugin';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LocalADALUserRec } from './records';
import { ADALLogin, ADALLogout, CheckADALPlugin, LocalADALUser_Save } from './signIn';
import { LocalADALUser } from './tables';

const plugin = {
  cache: vi.spyOn(olderSignInPlugin, 'readTokenCache'),
  silent: vi.spyOn(olderSignInPlugin, 'acquireTokenSilently'),
  dialog: vi.spyOn(olderSignInPlugin, 'acquireToken'),
  clear: vi.spyOn(olderSignInPlugin, 'clearTokenCache'),
};
const response = { accessToken: 'secret', userInfo: { givenName: 'Sanne', passwordExpiresOn: '2031-01-01' } };
const inputs = {
  ClientId: 'app',
  Authority: 'https://own',
  RedirectURI: 'app://back',
  ResourceURI: 'api://velaro',
};

let setup: object;
beforeAll(async () => store.connect((await openMemory()).engine.run));
beforeEach(async () => {
  for (const operation of Object.values(plugin)) operation.mockReset();
  plugin.cache.mockResolvedValue({ items: [] });
  plugin.silent.mockResolvedValue(response);
  setup = { outputs: { ADALUserId: 5 } };
  useTransport(async (_method, path) => {
    const answers: Record<string, object> = {
      ActionServerSetup: setup,
      signin: { outputs: { Authority: 'https://own/vora' } },
    };
    return { status: 200, text: JSON.stringify(answers[path.split('/').at(-1)!] ?? { outputs: {} }) };
  });
  await LocalADALUser.deleteAll();
  clearLog();
});

test('a sign-in keeps the user with the server’s identifier', async () => {
  const { LocalADALUser: user, ...outcome } = await ADALLogin(inputs);
  expect(outcome).toEqual({ Success: true, IsCancelled: false, ErrorMessage: '' });
  expect(user).toMatchObject({ ADALUserId: 5, AccessToken: 'secret', GivenName: 'Sanne' });
  expect(await LocalADALUser.rows()).toEqual([user]);
});

test('the first cached token names the authority, also for the dialog, until the next sign-in', async () => {
  plugin.silent.mockRejectedValueOnce(new Error('expired'));
  plugin.dialog.mockResolvedValue(response);
  plugin.cache.mockResolvedValueOnce({
    items: [{ authority: 'https://first' }, { authority: 'https://second' }],
  });
  await ADALLogin(inputs);
  const request = { authority: 'https://first', resourceUri: 'api://velaro', clientId: 'app' };
  expect(plugin.silent).toHaveBeenLastCalledWith(request);
  expect(plugin.dialog).toHaveBeenLastCalledWith({ ...request, redirectUri: 'app://back' });
  await ADALLogin(inputs);
  expect(plugin.silent).toHaveBeenLastCalledWith({ ...request, authority: 'https://own' });
});

const pluginError = (errorCode: string, errorDescription: string) => ({
  code: '',
  details: { errorCode, errorDescription },
});
test.each<[string, unknown, object, boolean, string, number]>([
  ['cancelled', pluginError('AD_USER_CANCELLED', ''), {}, true, 'Inloggen is geannuleerd', 0],
  ['refused', pluginError('AD_ERROR', 'Geblokkeerd'), {}, false, 'Kan niet inloggen:\r\nGeblokkeerd', 1],
  ['missing', new Error('not implemented'), {}, false, 'Kan niet inloggen', 1],
  [
    'without a role',
    undefined,
    { error: { code: 'missing-role', name: 'DOvuri_Lib.NotOS_KOVA_Employee', message: 'role required' } },
    false,
    'Kan niet inloggen:\r\nrole required',
    1,
  ],
])('a sign-in that is %s', async (_case, dialogError, refusal, IsCancelled, ErrorMessage, logged) => {
  if (dialogError) {
    plugin.silent.mockRejectedValue(new Error('no token'));
    plugin.dialog.mockRejectedValue(dialogError);
  }
  setup = refusal;
  expect(await ADALLogin(inputs)).toMatchObject({ Success: false, IsCancelled, ErrorMessage });
  expect(logEntries().filter(({ kind }) => kind === 'error')).toHaveLength(logged);
  expect(await LocalADALUser.count()).toBe(0);
});

test('a sign-out deletes the tokens also when the plug-in fails', async () => {
  await LocalADALUser_Save(LocalADALUserRec({ AccessToken: 'a' }));
  const Id = await LocalADALUser_Save(LocalADALUserRec({ AccessToken: 'b' }));
  expect(await LocalADALUser.rows()).toMatchObject([{ Id, AccessToken: 'b' }]);
  plugin.clear.mockRejectedValue(new Error('broken'));
  await expect(ADALLogout()).rejects.toThrow('broken');
  expect(plugin.clear).toHaveBeenCalledWith({ authority: 'https://own/common' });
  expect(await LocalADALUser.count()).toBe(0);
});

test('a browser has neither the plug-in nor the shell', () => {
  expect(CheckADALPlugin()).toEqual({ IsAvailable: false, IsInsideShell: false });
});
