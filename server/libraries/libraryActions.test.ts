/*
 * Tests the general settings, push types, stored files and outgoing requests, partly on the
 * server's own functions and partly through a phone's calls. The settings are made once for all
 * tests. Each phone is a person with an id of its own, which decides whether a file may be read.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { nullDateTime } from '#app/platform';
import { mayRead, storeFile } from '../core/files';
import { askRoles } from '../core/sessions';
import { startTestServer } from '../core/testing';
import { makeDemoSettings } from './demo';
import './libraryActions';
import { settingOf, settingsSince } from './generalSettings';
import { GeneralConfiguration } from './tables';

const server = startTestServer();
beforeAll(async () => {
  // Nobody has a role here, so no answer below can rest on one.
  askRoles(async () => []);
  await makeDemoSettings();
});
afterAll(server.close);

const phone = (userId: number) =>
  server.person(userId, async () => ({
    ...(await import('#app/libraries/DOvuri_Lib/serverActions')),
    ...(await import('#app/libraries/DOvuri_Lib/notifications')),
    ...(await import('#app/libraries/DOvuri_Lib/tables')),
    ...(await import('#app/libraries/DOvuri_Lib/staticLists')),
  }));

test('settings go out whole, or those changed since', async () => {
  expect((await settingOf('KOVAVIDEOMAXSIZE')).NumberValue).toBe(100);
  // A code that does not exist reads as an empty setting and does not fail.
  expect((await settingOf('ONBEKEND')).TextValue).toBe('');
  const all = await settingsSince(nullDateTime);
  expect(all).toHaveLength(await GeneralConfiguration.count());
  // Far ahead of the other rows, which were stamped with the present, so a question from the year
  // before finds this one alone.
  const UpdatedOn = '2999-01-01T00:00:00.000Z';
  await GeneralConfiguration.update({ UpdatedOn }, { Code: 'ENVIRONMENT' });
  expect((await settingsSince('2998-01-01T00:00:00.000Z')).map(({ Code }) => Code)).toEqual(['ENVIRONMENT']);
  // The very moment of the last sync is left out: a row counts as changed if it is later, not
  // equal.
  expect(await settingsSince(UpdatedOn)).toEqual([]);
});

test('push types are replaced whole, and kept when the server cannot be reached', async () => {
  const { app, offline } = await phone(1);
  const { velaro, vacancy } = app.ApplicationalEntity;
  await app.SyncLocalPushNotificationTypess(velaro);
  expect(await app.LocalPushNotificationType.count()).toBe(app.PushNotificationType.rows.length);
  offline(true);
  // The call must fail before it clears anything, so the types from the first sync are still
  // there.
  await expect(app.SyncLocalPushNotificationTypess(vacancy)).rejects.toThrow();
  expect(await app.LocalPushNotificationType.count()).toBeGreaterThan(0);
  offline(false);
  // There are no types for this entity, so the former ones go and nothing takes their place.
  await app.SyncLocalPushNotificationTypess(vacancy);
  expect(await app.LocalPushNotificationType.count()).toBe(0);
});

test('a stored file goes only to those who may read it', async () => {
  // The rule looks at who asks, not at who stored the file: user 1 stores it and user 2 may read
  // it.
  mayRead('test', (_file, { userId }) => userId === 2);
  const png = Uint8Array.from(atob('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJ'), (c) => c.charCodeAt(0));
  const accepted = [{ types: ['image/png'], maxSize: 1000 }];
  const { Id } = await storeFile([png], { Name: 'a.png', Kind: 'test', UserId: 1 }, accepted);
  const [{ app: mine }, { app: other }] = [await phone(2), await phone(3)];
  const { SASURI } = await mine.AzureBlobStorage_GetSASURI({ URI: Id });
  expect(SASURI).toContain(`/files/${Id}/`);
  expect(await mine.AzureBlobStorage_GetFile({ FileURL: SASURI })).toMatchObject({
    Result: true,
    Binary: png,
  });
  // A refusal here is an empty address, not an error.
  expect(await other.AzureBlobStorage_GetSASURI({ URI: Id })).toEqual({ SASURI: '' });
  // User 3 tries the address that was given to user 2. Knowing it is not enough, as the reader is
  // checked again.
  const refused = await other.AzureBlobStorage_GetFile({ FileURL: SASURI });
  expect(refused).toMatchObject({ Result: false, Binary: new Uint8Array() });
  expect(refused.ErrorMessage).not.toBe('');
});

test('the server asks only the hosts on its list', async () => {
  const { app } = await phone(1);
  const ask = (URL: string) =>
    app.GetRequest_Submit({ URL, Arguments: 'dag=1', Timeout: 5, KeepAlive: false });
  // Stands in for the network, and shows whether a request went out at all.
  const fetched = vi.fn(async () => new Response('zonnig', { headers: { 'content-type': 'text/plain' } }));
  vi.stubGlobal('fetch', fetched);
  // As long as no list is set, this host is refused as well.
  await expect(ask('https://weer.test/')).rejects.toMatchObject({ code: 'forbidden' });
  vi.stubEnv('REQUEST_HOSTS', 'weer.test');
  // With the host on the list, these still fail: no https, another port, another host behind a
  // user name, no full address, and nothing at all.
  for (const address of ['http://weer.test/', 'https://weer.test:99/', 'https://x@elders.test/', 'weer', ''])
    await expect(ask(address)).rejects.toMatchObject({ code: 'forbidden' });
  expect(fetched).not.toHaveBeenCalled();
  expect(await ask('https://weer.test/nu?plaats=utrecht')).toMatchObject({
    TextContent: 'zonnig',
    BinaryContentType: 'text/plain',
  });
  // The address already has a question mark, so the arguments are joined to it with an ampersand.
  expect(String(fetched.mock.calls[0].at(0))).toBe('https://weer.test/nu?plaats=utrecht&dag=1');
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});
