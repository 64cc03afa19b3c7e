/*
 * Follows notifications from notify to the lists, the counts and the pushes of two users. The
 * tests share one database: the second counts the rows that the first wrote, so it cannot run
 * alone or before it.
 */
import { afterAll, expect, test } from 'vitest';
import { ModuleType, NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import {
  countNotificationsOf,
  markNotificationsRead,
  notificationsOf,
  notify,
  unreadCountsOf,
} from './notifications';
import { listenForPushes } from './pushes';
import { startTestServer } from './testing';

const server = startTestServer();
afterAll(server.close);
const { leaveRequest, schedule } = NotificationType;
const [sanne, bram] = [1, 2];

test('a notification stands in the list of each user, with its push', async () => {
  const texts: string[] = [];
  const end = listenForPushes(bram, ({ Text, ExtraData }) =>
    texts.push(Text, ...ExtraData.map(({ Key, Value }) => `${Key} ${Value}`)),
  );
  // User 2 is named twice but gets one row and one push, as notify drops duplicates.
  await notify([sanne, bram, bram], {
    NotificationTypeId: leaveRequest,
    EntityId: 7,
    StoreId: 4,
    Message: 'Vrij!',
  });
  await notify([sanne], { NotificationTypeId: leaveRequest, EntityId: 8, StoreId: 5 });
  await notify([sanne], { NotificationTypeId: schedule });
  end();
  expect(texts).toEqual(['Vrij!', `ModuleTypeId ${ModuleType.leaveRequest}`, 'StoreId 4']);

  const planning = [ModuleType.leaveRequest, ModuleType.schedule];
  // Three rows exist and two are asked for: the newest first, and the higher Id first when the
  // times are equal.
  expect((await notificationsOf(sanne, planning, 2)).map((row) => row.NotificationTypeId)).toEqual([
    schedule,
    leaveRequest,
  ]);
  expect(await countNotificationsOf(sanne, planning)).toBe(3);
  expect(await countNotificationsOf(sanne, [])).toBe(0);
  expect(await countNotificationsOf(bram, planning)).toBe(1);
});

test('unread ones are counted per store until they are read', async () => {
  const unread = async (user: number, module: number, store: number) =>
    (await unreadCountsOf(user, module, store)).map((count) => count.NumberUnreadMessages);
  expect(await unread(sanne, ModuleType.leaveRequest, 4)).toEqual([1]);
  // This one was sent without a store, so it counts in store 4 as in others.
  expect(await unread(sanne, ModuleType.schedule, 4)).toEqual([1]);
  expect(await markNotificationsRead(sanne, { NotificationTypeId: leaveRequest, EntityId: 7 })).toBe(1);
  // Counts come from grouped rows: with nothing unread there is no group, hence an empty list and
  // not a zero. Store 5 and the other user keep theirs.
  expect(await unread(sanne, ModuleType.leaveRequest, 4)).toEqual([]);
  expect(await unread(sanne, ModuleType.leaveRequest, 5)).toEqual([1]);
  expect(await unread(bram, ModuleType.leaveRequest, 4)).toEqual([1]);
});
