/*
 * Runs sign-in, sessions, stores and profile choices through the app's own actions, on phones that
 * `server.person` sets up, and compares what the phone then holds, or how it is refused, with what
 * stands in the server's tables. One server and one set of demo users serve all tests, and changes
 * to the tables are not undone. Order therefore matters: a user who signs in during the first test
 * is made inactive in a later one.
 */
import { generateKeyPair, SignJWT } from 'jose';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import '../directory/signIn';
import { startTestServer } from '../core/testing';
import { issuer, sign } from '../directory/standInKeys';
import { demoStores, demoUsers, makeDemoUsers } from './demo';
import { setStoresOf, storeChanged } from './stores';
import { ConditionsVersion, User, User_Role } from './tables';

const server = startTestServer();
beforeAll(makeDemoUsers);
afterAll(server.close);

/**
 * The imports stand inside the callback, so they load when `server.person` runs it and not
 * together with this file. Where two modules export the same name, the later spread wins.
 */
const phone = (userId: number) =>
  server.person(userId, async () => ({
    ...(await import('#app/users/MSAL_Login_Lib/serverActions')),
    ...(await import('#app/users/ADALPlugin/serverActions')),
    ...(await import('#app/users/UserManagement_CS/serverActions')),
    currentUser: await import('#app/users/Velaro_UserManagement_MCS/currentUser'),
    codes: await import('#app/users/Velaro_UserManagement_MCS/doNotDisturb'),
    ...(await import('#app/users/Velaro_UserManagement_MCS/tables')),
    ...(await import('#app/platform/calls/session')),
    ...(await import('#app/users/ADALPlugin/records')),
    ...(await import('#app/users/MSAL_Login_Lib/records')),
  }));

const directoryIdOf = async (userId: number) =>
  (await User.first((q) => q.where('Id', '=', userId)))!.DirectoryId;
/**
 * A negative number of seconds gives a token that has already expired.
 */
const tokenFor = async (userId: number, audience = 'api://velaro', seconds = 60) =>
  sign({ oid: await directoryIdOf(userId) }, audience, seconds);

const { sanne, daan, peter, emre, mila } = demoUsers;

/**
 * Carries the identifier of a known user and the right issuer and audience, but is signed with a
 * key pair made on the spot, so the signature is what must fail.
 */
const forgedToken = async () =>
  new SignJWT({ oid: await directoryIdOf(sanne) })
    .setProtectedHeader({ alg: 'ES256', kid: 'stand-in' })
    .setIssuer(issuer)
    .setAudience('api://velaro')
    .setExpirationTime('60s')
    .sign((await generateKeyPair('ES256')).privateKey);

test('a valid token opens a session, on either road of sign-in, until the sign-out', async () => {
  // User 0 is a phone on which nobody has signed in yet.
  const { app } = await phone(0);
  const MSAL_Response = app.MSALAuthResponseRec({ Token: await tokenFor(sanne) });
  expect(await app.Login_Server({ MSAL_Response })).toEqual({ Succes: true, ErrorMessage: '' });
  // The phone learns who is signed in by reading the session again; the same step after the
  // sign-out has to give 0.
  await app.readSession();
  expect(app.currentUserId()).toBe(sanne);
  await app.User_Logout({});
  await app.readSession();
  expect(app.currentUserId()).toBe(0);

  const LocalADALUser = app.LocalADALUserRec({ AccessToken: await tokenFor(peter), GivenName: 'Peter' });
  const setUp = () => app.ServerSetup({ LocalADALUser, ResourceURI: '', IssuerValue: '' });
  const { ADALUserId } = await setUp();
  expect(ADALUserId).toBeGreaterThan(0);
  // Setting up a second time must find the same row, not create another under a new identifier.
  expect(await setUp()).toEqual({ ADALUserId });
  await app.readSession();
  expect(app.currentUserId()).toBe(peter);
});

// Each case gives a way to make the token and a part of the reason that the log must hold. Tokens
// are made inside functions because the users' directory identifiers can be read only once
// `beforeAll` has filled the tables.
test.each<[string, () => Promise<string>, string]>([
  ['no token', async () => 'sanne', 'ERR_JWS_INVALID'],
  ['a token that we did not sign', forgedToken, 'SIGNATURE'],
  ['a token for another service', () => tokenFor(sanne, 'api://other'), 'aud'],
  ['an expired token', () => tokenFor(sanne, undefined, -60), 'EXPIRED'],
  [
    'somebody we do not know',
    () => sign({ oid: 'stranger' }, 'api://velaro', 60),
    'no user has the DirectoryId stranger',
  ],
  ['somebody who has left', () => tokenFor(daan), 'not active'],
  ['somebody without a role', () => tokenFor(emre), 'no role'],
])('%s opens no session, and the log says why', async (_case, token, reason) => {
  const logged = vi.spyOn(console, 'warn');
  // Both changes are made before every case, though only the last two need them; repeating them
  // makes no difference.
  await User.update({ Is_Active: false }, { Id: daan });
  await User_Role.delete({ User_Id: emre });
  const { app } = await phone(0);
  const Token = await token();
  const answer = await app.Login_Server({ MSAL_Response: app.MSALAuthResponseRec({ Token }) });
  // The phone gets the same general text in all cases; the exact reason goes to the log alone.
  expect(answer).toEqual({ Succes: false, ErrorMessage: expect.stringContaining('geen toegang') });
  // Looks at the last warning only, since the spy is not restored between cases. It has to come
  // before the second road is tried below, which may log as well.
  expect(logged).toHaveBeenLastCalledWith(expect.stringContaining(reason));
  const LocalADALUser = app.LocalADALUserRec({ AccessToken: Token });
  await expect(app.ServerSetup({ LocalADALUser, ResourceURI: '', IssuerValue: '' })).rejects.toMatchObject({
    exception: 'DOvuri_Lib.NotOS_KOVA_Employee',
  });
  await app.readSession();
  expect(app.currentUserId()).toBe(0);
});

test('who leaves is signed out at once', async () => {
  const { app } = await phone(peter);
  // This call has to succeed first: it shows that the session worked until the user became
  // inactive.
  await app.SyncUserStores({ StoreId_InSession: 0 });
  await User.update({ Is_Active: false }, { Id: peter });
  await expect(app.SyncUserStores({ StoreId_InSession: 0 })).rejects.toMatchObject({ code: 'not-signed-in' });
});

test('one store is in session: the wanted one, else the last one, else the first by name', async () => {
  const { app } = await phone(sanne);
  // Answers a list rather than one store, so that two stores marked as in session would fail as
  // well.
  const inSession = async (StoreId_InSession: number) => {
    const { LocalUserStores } = await app.SyncUserStores({ StoreId_InSession });
    expect(LocalUserStores).toHaveLength(4);
    return LocalUserStores.filter((store) => store.IsInSession).map((store) => store.StoreId);
  };
  const { amersfoort, zeist } = demoStores;
  expect(await inSession(0)).toEqual([amersfoort]);
  expect(await inSession(zeist)).toEqual([zeist]);
  // Store 999 is not among the user's stores, so `storesOf` falls back on the one that the
  // previous call entered.
  expect(await inSession(999)).toEqual([zeist]);
});

test('the choices of a new user stand at the server and on the phone; new conditions ask again', async () => {
  const { app } = await phone(mila);
  const { currentUser, LocalUser_KOVA } = app;
  const flags = async () => {
    const [user] = await LocalUser_KOVA.rows();
    return [user.HasAcceptedTermsAndCondition, user.HasDoneMobileOnboarding, user.IsPhoneNumberPublic];
  };
  await currentUser.SyncUserData();
  expect(await flags()).toEqual([false, false, true]);

  await currentUser.Wrapper_AcceptTermsAndConditions();
  await currentUser.Wrapper_SetOnboardingDone();
  expect(await currentUser.Wrapper_PhoneNumberVisability_Update(false)).toEqual({
    Result: true,
    HasWarning: false,
    ErrorMessage: '',
  });
  // Checked twice: here the phone's own row right after the choices, and below once more after a
  // sync, which shows that the server kept them too.
  expect(await flags()).toEqual([true, true, false]);
  await currentUser.SyncUserData();
  expect(await flags()).toEqual([true, true, false]);

  // The earlier acceptance belongs to an older version, so only the first flag falls back to
  // false; the other two are columns of the user and stay.
  await ConditionsVersion.create({ Id: 0, PublishedOn: '2027-01-01T00:00:00.000Z' });
  await currentUser.SyncUserData();
  expect(await flags()).toEqual([false, true, false]);
});

test('a slow answer from before a choice does not take it back', async () => {
  const { app, unsteady } = await phone(mila);
  const { currentUser, LocalUser_KOVA } = app;
  // The test before this one left the number hidden, so it is made public again; otherwise the old
  // and the new value would be the same and prove nothing.
  await User.update({ IsPhoneNumberPublic: true }, { Id: mila });
  await currentUser.SyncUserData();
  let arrive = () => {};
  const late = new Promise<boolean>((resolve) => {
    arrive = () => resolve(true);
  });
  let travels = 0;
  // Counts each trip over the connection: the sync's request is 1 and its answer is 2. Only that
  // answer waits for `arrive`; the trips of the choice, from 3 on, pass at once.
  unsteady(async () => (++travels === 2 ? late : true)); // the first answer
  const sync = currentUser.SyncUserData();
  // Once the answer is under way, the server has already read the old value true. Choosing earlier
  // could let the sync read the new value, and nothing would be late.
  await vi.waitFor(() => expect(travels).toBe(2));
  await currentUser.Wrapper_PhoneNumberVisability_Update(false);
  arrive();
  await sync;
  expect(await LocalUser_KOVA.rows()).toMatchObject([{ Id: mila, IsPhoneNumberPublic: false }]);
});

test('without a connection a choice fails with a text and changes nothing', async () => {
  const { app, offline } = await phone(sanne);
  await app.currentUser.SyncUserData();
  const before = await app.LocalUser_KOVA.rows();
  // Makes sure that there is a photo, so the comparison at the end covers its bytes too.
  expect(before[0].BinaryDataAvatar.length).toBeGreaterThan(0);
  offline(true);
  // The choice reports failure in its result, whereas the sync throws.
  expect(await app.currentUser.Wrapper_PhoneNumberVisability_Update(false)).toMatchObject({ Result: false });
  await expect(app.currentUser.SyncUserData()).rejects.toThrow();
  expect(await app.LocalUser_KOVA.rows()).toEqual(before);
});

test('the feature codes stay one row', async () => {
  const { app } = await phone(sanne);
  await app.codes.Sync_DoNotDisturbFeatureCodes();
  await app.codes.Sync_DoNotDisturbFeatureCodes();
  expect(await app.LocalDoNotDisturbFeatureCodes.rows()).toMatchObject([
    { ConvOneOnOne_FeatureCode: 'CONV1ON1' },
  ]);
});

test('who has lost all roles has no session any more', async () => {
  const { app } = await phone(demoUsers.naomi);
  await app.currentUser.SyncUserData();
  // `rolesOf` joins over `User_Role`, so without rows there it answers undefined, even though the
  // user is still active.
  await User_Role.delete({ User_Id: demoUsers.naomi });
  await expect(app.currentUser.SyncUserData()).rejects.toThrow('niet ingelogd');
});

test('phones hear when the stores of their user change, or what one of those offers', async () => {
  const [ruben, lin] = [await phone(demoUsers.ruben), await phone(demoUsers.lin)];
  // Gives the first push, to this user alone. It also places the user in the store whose change is
  // announced next, which gives the second.
  await setStoresOf(lin.userId, [[demoStores.zeist, 1]]);
  await storeChanged(demoStores.zeist);
  const types = lin.pushes.map(
    ({ ExtraData }) => ExtraData.find(({ Key }) => Key === 'PushNotificationTypeId')?.Value,
  );
  expect(types).toEqual(['601', '601']);
  // The other phone gets nothing, as its user is neither moved nor linked to the changed store.
  expect(ruben.pushes).toEqual([]);
});
