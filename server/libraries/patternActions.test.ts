/*
 * Calls the pattern library's actions through the app's own client code, as a signed-in demo user
 * against a test server. Importing the two action modules registers what they serve; without those
 * imports the calls would find no handler. The demo users are made once, and every test opens the
 * app anew through `phone`. The last test concerns the phone's local table rather than an answer
 * of the server.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { ModuleType, NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { notify } from '../core/notifications';
import { startTestServer } from '../core/testing';
import { demoUsers, makeDemoUsers } from '../users/demo';
import './notificationList';
import './patternActions';

const server = startTestServer();
afterAll(server.close);
beforeAll(makeDemoUsers);
const phone = () =>
  server.person(demoUsers.sanne, async () => ({
    ...(await import('#app/libraries/DOvuri_Pat/serverActions')),
    ...(await import('#app/libraries/DOvuri_Pat/sync')),
    ...(await import('#app/libraries/DOvuri_Pat/tables')),
    ...(await import('#app/libraries/DOvuri_Pat/staticLists')),
  }));

test('the notification list shows whom it is about, newest first, and counts more than it shows', async () => {
  const { sanne, daan } = demoUsers;
  const { shiftRequest, schedule, feedPost } = NotificationType;
  await notify([sanne, daan], { NotificationTypeId: shiftRequest, CreatedBy: daan, Message: 'Ruilen?' });
  await notify([sanne], { NotificationTypeId: schedule, CreatedBy: daan, Message: 'Rooster' });
  // This one is for Sanne too, but its module is not asked for below, so it may appear neither in
  // the list nor in the total.
  await notify([sanne], { NotificationTypeId: feedPost, CreatedBy: daan });
  // Meant for Daan alone: it would show up as a third notification if the list ignored the user.
  await notify([daan], { NotificationTypeId: schedule });
  const { app } = await phone();
  const modules = (...ids: number[]) => ids.map((ModuleTypeIdentifier) => ({ ModuleTypeIdentifier }));
  const ModuleTypeIdList = modules(ModuleType.shiftRequest, ModuleType.schedule);
  const listed = async (MaxRecords: number) =>
    (await app.GetNotificationsByUserId({ MaxRecords, ModuleTypeIdList })).NotificationStrList;

  const [rooster, ruilen] = await listed(20);
  // Daan made this one as well, but a schedule notification does not show its author, so the name
  // stays empty.
  expect(rooster).toMatchObject({ Message: 'Rooster', UserName: '', IsRead: false });
  expect(ruilen).toMatchObject({
    Message: 'Ruilen?',
    UserName: 'Daan Visser',
    URL: '/Velaro/PlanningOverview',
  });
  expect([rooster.UserAvatar.length, ruilen.UserAvatar.length > 0]).toEqual([0, true]);
  // With a maximum of 1 the newest remains, while the total below still counts both.
  expect(await listed(1)).toEqual([rooster]);
  expect(await app.Notification_GetTotalByUserIdAndModuleTypeId({ ModuleTypeIdList })).toEqual({ Total: 2 });
});

// Neighbouring delimiters leave an empty piece between them, spaces are kept, and an empty text
// gives no pieces instead of one empty piece.
test.each([
  ['Zeist,, Bilthoven', ',', ['Zeist', '', ' Bilthoven']],
  ['Zeist;Utrecht,Amersfoort', ',;', ['Zeist', 'Utrecht', 'Amersfoort']],
  ['', ',', []],
])('"%s" is split at each of "%s"', async (Text, Delimiters, pieces) => {
  const { app } = await phone();
  const { List } = await app.String_Split({ Text, Delimiters });
  expect(List.map((item) => item.Text.Value)).toEqual(pieces);
});

test('a text that is too long to split is refused', async () => {
  const { app } = await phone();
  // One character above the limit of 10,000. The delimiter does not occur in it, so it is the
  // length that is refused and not the number of pieces.
  await expect(app.String_Split({ Text: 'a'.repeat(10_001), Delimiters: 'b' })).rejects.toThrow('te lang');
});

test('the phone holds exactly the action sheets that it got last', async () => {
  const { app } = await phone();
  const { rows } = app.ActionSheetCaller;
  const [first, second] = rows;
  await app.SyncLocalStaticEntities(rows);
  // The same Id comes twice with different titles: the later one must win without a second row,
  // and rows from the first sync that are missing here must disappear.
  await app.SyncLocalStaticEntities([first, { ...first, Title: 'Later' }, second]);
  const held = await app.LocalActionSheetCaller.rows((q) => q.orderBy('Id'));
  expect(held.map(({ Id, Title }) => [Id, Title])).toEqual([
    [first.Id, 'Later'],
    [second.Id, second.Title],
  ]);
});
