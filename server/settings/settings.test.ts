/*
 * Tests a user's own settings: photo, read marks, public phone number, and do not disturb with its
 * out-of-office message. Each test signs demo users in through `phone`, calls the app's server
 * actions, and reads the outcome back, often through server functions such as `notToBeDisturbed`.
 * All tests share one server and one set of demo people, so what a test stores is still there for
 * the next; a new test needs a user whose setting is still as it expects.
 */
import sharp from 'sharp';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { nullDateTime } from '#app/platform';
import { OutOfOfficeMessageType } from '#app/users/OutofOffice_CS/staticLists';
import { notToBeDisturbed } from '../core/doNotDisturb';
import { callerOf, cookieName } from '../core/sessions';
import { startTestServer } from '../core/testing';
import { makeDemoSettings } from '../libraries/demo';
import { demoUsers, makeDemoUsers } from '../users/demo';
import { peopleBy } from '../users/people';
import { photoAddresses } from '../users/photos';
import './alerts';
import { outOfOfficeOf } from './outOfOffice';
import './photo';
import { publicPhoneNumberOf, showsReadMarks } from './privacy';

const server = startTestServer();
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
});
// One test moves the clock; without this, later tests would run at the shifted time.
afterEach(() => vi.useRealTimers());
afterAll(server.close);

const phone = async (userId: number) =>
  (
    await server.person(userId, async () => ({
      ...(await import('#app/settings/Velaro_UserManagement_MCW/serverActions')),
      ...(await import('#app/settings/Velaro_UserManagement_MCW/doNotDisturb/labels')),
      ...(await import('#app/users/Velaro_UserManagement_MCS/serverActions')),
    }))
  ).app;
const { sanne, jamila, daan, emre } = demoUsers;
const ApplicationId = 'Velaro';
const { holiday, manual } = OutOfOfficeMessageType;

const picture = (width: number, height: number) =>
  sharp({ create: { width, height, channels: 3, background: 'teal' } });
/**
 * Type and size are fixed claims, also for bytes that are WebP or over 10 MB, so the refusals
 * below have to come from the bytes themselves.
 */
const asPhoto = (ImageBinary: Uint8Array) => ({
  ImageBinary,
  MimeType: 'image/jpeg',
  FileSize: 1,
  FileName: 'ik.jpg',
});

test('a photo on its side stands upright, tells no place, and is the one that colleagues get', async () => {
  const [before, addressBefore] = [
    (await peopleBy([daan])).get(daan)!,
    (await photoAddresses([daan])).get(daan)!,
  ];
  // Orientation 6 asks for a quarter turn, so 800 by 400 is to be seen as 400 by 800. The stored
  // photo is that scaled by 0.96, 384 by 768, without the EXIF block that held the position.
  const taken = await picture(800, 400)
    .withExif({ IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '52/1 5/1 0/1' } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();
  const { LocalUser_KOVA_rec } = await (await phone(daan)).Wrapper_ChangeUserPicture(asPhoto(taken));
  const { width, height, exif } = await sharp(LocalUser_KOVA_rec.BinaryDataAvatar).metadata();
  expect({ width, height, exif }).toEqual({ width: 384, height: 768, exif: undefined });
  expect((await peopleBy([daan])).get(daan)!.BinaryData).not.toEqual(before.BinaryData);

  let cookie = '';
  // `signIn` hands its token to the callback, which keeps it as a cookie for the plain HTTP
  // requests below.
  await (await callerOf(undefined, (token) => (cookie = `${cookieName}=${token}`))).signIn(sanne);
  const statusOf = async (url: string) => (await server.http.inject({ url, headers: { cookie } })).statusCode;
  const address = (await photoAddresses([daan])).get(daan)!;
  // The address of the replaced photo, one with just the user's number, and the right address with
  // another user's number put in.
  const guessed = [addressBefore, `/photos/${daan}`, address.replace(`/${daan}/`, `/${emre}/`)];
  expect(await Promise.all([address, ...guessed].map(statusOf))).toEqual([200, 404, 404, 404]);
});

// The first row is a whole JPEG with 10 << 20 (10,485,760) zero bytes behind it, so it starts as a
// good photo and fails on size. The last keeps only 100 bytes: it starts as a JPEG but cannot be
// decoded, hence a different message.
test.each([
  [
    'too large',
    async () => Buffer.concat([await picture(9, 9).jpeg().toBuffer(), Buffer.alloc(10 << 20)]),
    'te groot',
  ],
  ['of another type', () => picture(9, 9).webp().toBuffer(), 'soort bestand'],
  ['empty', async () => Buffer.alloc(0), 'soort bestand'],
  ['broken', async () => (await picture(900, 900).jpeg().toBuffer()).subarray(0, 100), 'niet te openen'],
])('a photo that is %s is refused, whatever the phone says of it', async (_, bytes, text) => {
  const answer = await (await phone(emre)).Wrapper_ChangeUserPicture(asPhoto(await bytes()));
  expect(answer).toMatchObject({ Result: false, ErrorMessage: expect.stringContaining(text) });
});

test('each user has one choice about read marks, which nobody else changes', async () => {
  const [hers, his] = [await phone(sanne), await phone(daan)];
  const [setting] = (await hers.GetPrivacySettings({ ApplicationId })).UserPrivacySettings;
  expect(setting).toMatchObject({ PrivacyConfigUserId: 0, DefaultValue: true });
  // The id in `setting` is still 0, as no choice is stored yet. Two such requests at the same
  // moment must end in one row, which the equal ids show.
  const change = { ...setting, ApplicationCode: ApplicationId, IsEnabled: false };
  const [first, second] = await Promise.all(
    [change, change].map(hers.Wrapper_PrivacyConfigUser_ChangeSetting),
  );
  expect(second.PrivacyConfigUserId_Out).toBe(first.PrivacyConfigUserId_Out);

  // First the row of another user, then an unknown type code. The check after the loop shows that
  // neither attempt changed a choice.
  for (const wrong of [
    { PrivacyConfigUserId: first.PrivacyConfigUserId_Out },
    { PrivacyConfigTypeCode: 'X' },
  ])
    expect((await his.Wrapper_PrivacyConfigUser_ChangeSetting({ ...change, ...wrong })).Result).toBe(false);
  expect([await showsReadMarks(sanne), await showsReadMarks(daan)]).toEqual([false, true]);
});

test('colleagues get a phone number only while it is public', async () => {
  // Demo users with an odd number start with a public phone number; this is user 1. Once hidden,
  // it reads as an empty string.
  expect(await publicPhoneNumberOf(sanne)).toBe('06 1234 5601');
  await (await phone(sanne)).Wrapper_SetPhoneNumberVisible({ IsPhoneNumberVisible: false });
  expect(await publicPhoneNumberOf(sanne)).toBe('');
});

test('a feature is muted for this user alone, until it is switched on again', async () => {
  const app = await phone(emre);
  const planning = { ApplicationId, FeatureCode: 'PLANNING' };
  await app.Wrapper_DoNotDisturb_FeaturePermanentMute(planning);
  expect(await app.GetAllFeatureSetting({ ApplicationId })).toMatchObject({
    UserFeatureSetting_Planning: { UserId: emre, IsNotToBeDisturbed: true },
    UserFeatureSetting_Group: { UserId: emre, FeatureCode: 'CONVGROUP', IsNotToBeDisturbed: false },
  });
  expect([...(await notToBeDisturbed([emre, daan], 'PLANNING'))]).toEqual([emre]);
  await app.Wrapper_DoNotDisturb_FeatureUnMute(planning);
  expect([...(await notToBeDisturbed([emre], 'PLANNING'))]).toEqual([]);
  expect(
    (await app.Wrapper_DoNotDisturb_FeaturePermanentMute({ ApplicationId, FeatureCode: 'X' })).Result,
  ).toBe(false);
});

const pause = {
  ApplicationId,
  FeatureCode: 'ALL',
  SelectedDuration: '4H',
  OutOfOfficeSwitchedOn: true,
  OutOfOfficeMessageTypeId: manual,
  OutOfOfficeManualText: ' Tandarts ',
};

test('do not disturb and its message end together: when the time is over, or by the switch', async () => {
  const app = await phone(jamila);
  // Pairs the number of muted users, 1 or 0, with the message text. The pause is set on `ALL`, yet
  // must count for this single feature.
  const state = async () => [
    (await notToBeDisturbed([jamila], 'CONV1ON1')).size,
    await outOfOfficeOf(jamila),
  ];
  const { SnoozeFromDateTimeUTC, SnoozeUntilDateTimeUTC } = await app.Wrapper_SetDnDandOoO(pause);
  expect(Date.parse(SnoozeUntilDateTimeUTC) - Date.parse(SnoozeFromDateTimeUTC)).toBe(4 * 3_600_000);
  expect(await state()).toEqual([1, 'Tandarts']);
  const { OutOfOfficeNotifications } = await app.GetOutOfOfficeNotification({ ApplicationId });
  expect(OutOfOfficeNotifications.filter((one) => one.IsSelected)).toMatchObject([
    { ManualText: 'Tandarts' },
  ]);

  // Exactly the end moment, so the pause must already be over then. Only the date moves and no
  // timer fires: the stored end has to be compared with the clock.
  vi.setSystemTime(SnoozeUntilDateTimeUTC);
  expect(await state()).toEqual([0, '']);
  expect(await app.GetAllFeatureSetting({ ApplicationId })).toMatchObject({
    UserFeatureSetting_ALL: { IsNotToBeDisturbed: false, ToDateTimeUTC: nullDateTime },
  });

  // The request still carries the manual text, which must be ignored for a fixed message type.
  await app.Wrapper_SetDnDandOoO({ ...pause, OutOfOfficeMessageTypeId: holiday });
  expect(await state()).toEqual([1, 'Ik ben met vakantie']);
  expect(await app.Format_OutOfOffice_Label(holiday, 'Tandarts')).toBe('Ik ben met vakantie');
  await app.Wrapper_DoNotDisturb_UnmuteAndClearOutOfOffice(pause);
  expect(await state()).toEqual([0, '']);
});

// Each row spoils one field of `pause`. A text of spaces counts as none, and 201 is the first
// length over the limit.
test.each([
  [{ SelectedDuration: '9Y' }, 'hoe lang'],
  [{ OutOfOfficeMessageTypeId: 0 }, 'welk bericht'],
  [{ OutOfOfficeManualText: '  ' }, 'eigen bericht'],
  [{ OutOfOfficeManualText: 'x'.repeat(201) }, '200 tekens'],
])('do not disturb with %j is refused, and nothing of it is kept', async (wrong, text) => {
  const answer = await (await phone(daan)).Wrapper_SetDnDandOoO({ ...pause, ...wrong });
  expect(answer).toMatchObject({ Result: false, ErrorMessage: expect.stringContaining(text) });
  expect((await notToBeDisturbed([daan], 'PLANNING')).size).toBe(0);
});
