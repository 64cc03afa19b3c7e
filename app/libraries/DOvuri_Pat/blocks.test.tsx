// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CommunicationFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { holdFile } from '#app/platform/phone/files';
import { messageShown, showError } from '#app/platform/screens/messages';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { NotificationStrRec } from './records';
import { GetNotificationsByUserId, Notification_GetTotalByUserIdAndModuleTypeId } from './serverActions';
import { ActionSheetCaller } from './staticLists';
import { SyncLocalStaticEntities } from './sync';
import { LocalActionSheetCaller } from './tables';
import { WB_ActionSheet } from './WB_ActionSheet';
import { WB_NotificationList } from './WB_NotificationList';
import { WB_UploadBackgroundStep1 } from './WB_UploadBackgroundStep1';
import { WB_UploadVideo } from './WB_UploadVideo';

/**
 * The state that the tests share with the mocked phone. It must be hoisted, because `vi.mock`
 * factories move above the imports and could not reach an ordinary constant yet. `press` answers
 * the open sheet with a button number, 0 being cancel; `sheets` keeps the options of each sheet
 * shown.
 */
const phone = vi.hoisted(() => ({
  // Does nothing until a sheet is shown, so that the first `showActionSheet` can press 0 before
  // there is a sheet to replace.
  press: (_button: number) => {},
  sheets: [] as string[][],
  video: vi.fn(),
}));
vi.mock('#app/platform/phone/actionSheet', () => ({
  closeActionSheet: () => phone.press(0),
  showActionSheet: ({ options }: { options: string[] }) => {
    phone.press(0); // it closes a sheet that another one replaces
    phone.sheets.push(options);
    // The promise stays open until a test presses a button. It settles once, so a later press on a
    // sheet that was already answered has no effect.
    return new Promise<number>((resolve) => {
      phone.press = resolve;
    });
  },
}));
vi.mock('#app/platform/phone/camera', () => ({ pickVideo: phone.video }));
vi.mock('./serverActions', async (original) => ({
  ...(await original<object>()),
  GetNotificationsByUserId: vi.fn(),
  Notification_GetTotalByUserIdAndModuleTypeId: vi.fn(),
}));

// The block reads its sheet from the local table, so the store must be connected to an engine in
// memory first and then filled with the static rows.
beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  await SyncLocalStaticEntities(ActionSheetCaller.rows);
});
beforeEach(() => {
  phone.sheets.length = 0;
});
/**
 * Real time for the block to read the table and for the promises behind a press to settle.
 */
const soon = () => new Promise((resolve) => setTimeout(resolve, 20));

test('an action sheet opens when its flag rises, and answers with one event', async () => {
  const { avatarOptions, videoOptions } = ActionSheetCaller;
  const sheet = showBlock(WB_ActionSheet, {
    inputs: { ActionSheetCallerId: avatarOptions },
    events: ['Action', 'Cancel'],
  });
  // The flag rises with the first sheet, and the identifier changes while it is still up. The mock
  // then answers the replaced sheet with 0, yet the host must not hear a Cancel: further down only
  // `['Action', 2]` has been raised.
  sheet.given.IsOpen = true;
  await soon();
  sheet.given.ActionSheetCallerId = videoOptions;
  await soon();
  // An older error is still on the screen when the user answers; the empty message below shows
  // that the answer clears it.
  showError('De vorige keer ging het mis');
  phone.press(2);
  await soon();
  expect(messageShown()).toBe('');
  expect(phone.sheets).toEqual([
    ['Foto maken', 'Foto kiezen'],
    ['Video opnemen', 'Video kiezen'],
  ]);
  // `splice(0)` also empties the list, so each later check sees just the events raised since this
  // one.
  expect(sheet.raised.splice(0)).toEqual([['Action', 2]]);

  sheet.given.IsOpen = false;
  await soon();
  // An identifier without a sheet. The host gets a Cancel, so that it can lower its flag instead
  // of waiting for an answer that cannot come.
  Object.assign(sheet.given, { IsOpen: true, ActionSheetCallerId: 999 });
  await soon();
  expect(sheet.raised.splice(0)).toEqual([['Cancel']]);

  // nor can one be shown whose part of the app does not load: the host hears of it, and so does the user
  vi.spyOn(LocalActionSheetCaller, 'first').mockRejectedValueOnce(new Error('no line'));
  // The flag is still up, so a new identifier is enough to make the block try again.
  sheet.given.ActionSheetCallerId = videoOptions;
  await soon();
  expect([sheet.raised.splice(0), sheet.failures.splice(0)]).toMatchObject([
    [['Cancel']],
    [{ message: 'no line' }],
  ]);

  sheet.given.ActionSheetCallerId = avatarOptions;
  await soon();
  // The block ends while its sheet is open; the press after it must not reach the host any more.
  sheet.end();
  phone.press(1);
  await soon();
  expect(sheet.raised).toEqual([]);
});

test('a sheet that takes the place of another block’s stays open', async () => {
  const [pictures, leaving] = [ActionSheetCaller.avatarOptions, ActionSheetCaller.videoOptions].map(
    (ActionSheetCallerId) =>
      showBlock(WB_ActionSheet, { inputs: { ActionSheetCallerId }, events: ['Action', 'Cancel'] }),
  );
  // Opening the second sheet answers the first with 0, so the first block raises Cancel. It must
  // not close the phone's sheet in response: `closeActionSheet` would then press 0 on the second
  // one, which would raise Cancel instead of `['Action', 1]`.
  for (const sheet of [pictures, leaving]) {
    sheet.given.IsOpen = true;
    await soon();
  }
  phone.press(1);
  await soon();
  expect([pictures.raised, leaving.raised]).toEqual([[['Cancel']], [['Action', 1]]]);
  for (const sheet of [pictures, leaving]) sheet.end();
});

// The sizes are in bytes and the limit below is in megabytes: 2 bytes fit within 1 MB, 2 * 1024 *
// 1024 do not.
test.each([
  ['a good one', 'video/mp4', 2, 'FileSelected'],
  ['one of another type', 'video/webm', 2, 'InvalidVideoFormat'],
  ['one that is too large', 'video/mp4', 2 * 1024 * 1024, 'InvalidVideoSize'],
])('of chosen videos, %s is told as such', async (_case, type, size, told) => {
  const video = holdFile(new Blob([new Uint8Array(size)], { type }), 'film.mp4');
  phone.video.mockResolvedValue({ code: '0', message: '', value: video });
  // The list has a space after its comma and capitals in "MP4", while the file says "video/mp4":
  // the good case passes only if neither matters.
  const inputs = { MaxVideoFileSize: 1, AcceptedVideoMIMETypes: 'video/quicktime, video/MP4' };
  const events = [
    'FileSelected',
    'ToggledActionSheet',
    'ToggleLoading',
    'InvalidVideoFormat',
    'InvalidVideoSize',
  ];
  const { raised, place } = showBlock(WB_UploadVideo, { inputs, events });
  // The host opens the sheet through a method that the block puts on its own root element, hence
  // the cast.
  (place.firstElementChild as unknown as { toggleActionSheet(): void }).toggleActionSheet();
  await soon();
  // Button 2 of `videoOptions` is "Video kiezen", which leads to the mocked `pickVideo`.
  phone.press(2);
  await soon();
  const handedOver = told === 'FileSelected' ? ['film.mp4', video.uri, size, video.content, type] : [];
  // The first toggle is the sheet opening, the second its closing. Loading begins before the
  // verdict and ends after it, also for a refused video, whose event carries no file.
  expect(raised).toEqual([
    ['ToggledActionSheet'],
    ['ToggledActionSheet'],
    ['ToggleLoading', true],
    [told, ...handedOver],
    ['ToggleLoading', false],
  ]);
});

// Capacitor lists the native plugins in `PluginHeaders`. With an empty list the file plugin is
// missed first; with just "Filesystem" there, the check gets as far as the transfers.
test.each([
  ['files', [], 'File PLugin Not Available'],
  ['transfers', [{ name: 'Filesystem' }], 'File Transfer PLugin Not Available'],
])('a phone without %s says so where one picks a file to send', (_what, PluginHeaders, told) => {
  vi.stubGlobal('Capacitor', { getPlatform: () => 'android', PluginHeaders });
  vi.stubGlobal('XMLHttpRequest', undefined);
  // Nothing is awaited between showing and ending, so the message has to come while the block
  // starts.
  showBlock(WB_UploadBackgroundStep1).end();
  vi.unstubAllGlobals();
  expect(messageShown()).toBe(told);
});

// `held` is what the server has, `asked` the `MaxRecords` of each request. A next page is the
// whole list again with 20 more. With 5 held, the request for 40 brings no more than the one for
// 20 did, and the asking stops.
test.each([
  ['few notifications are asked for once more', 5, false, [20, 40]],
  ['many come page by page', 100, false, [20, 40, 60, 80]],
  ['the short list never pages', 100, true, [20]],
])('at the end of the list: %s', async (_case, held, ShowTotalNotificationURL, asked) => {
  // Becomes the callback of the latest observer that the block makes. It passes on what the
  // callback returns, so that a test can await a failing page.
  let reachEnd: () => unknown = () => {};
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(seen: (entries: object[]) => unknown) {
        reachEnd = () => seen([{ isIntersecting: true }]);
      }
      observe() {}
      disconnect() {}
    },
  );
  const fetched = vi.mocked(GetNotificationsByUserId).mockReset();
  fetched.mockImplementation(async ({ MaxRecords }) => ({
    NotificationStrList: Array.from({ length: Math.min(held, MaxRecords) }, (_, Id) =>
      NotificationStrRec({ Id }),
    ),
  }));
  vi.mocked(Notification_GetTotalByUserIdAndModuleTypeId).mockResolvedValue({ Total: held });
  const inputs = { NumberRecords: 20, ShowTotalNotificationURL };
  const { place, find } = showBlock(WB_NotificationList, { inputs });
  // Four waits around three scrolls: the first is for the opening request, the last for the answer
  // to the third scroll. That allows four requests at most, 20 to 80.
  for (let i = 0; i < 4; i++) {
    await soon();
    if (i < 3) reachEnd();
  }
  expect(fetched.mock.calls.map(([{ MaxRecords }]) => MaxRecords)).toEqual(asked);
  expect(place.textContent?.includes('Alle 100 bekijken')).toBe(ShowTotalNotificationURL);
  // The rest needs a list with a page still to come, which is only the case of 100 held with 80
  // asked.
  if (ShowTotalNotificationURL || held < 100) return;

  // The request for 100 fails once. The button in the failure notice asks again and meets the
  // ordinary mock, so all 100 rows appear and the notice goes.
  fetched.mockRejectedValueOnce(new CommunicationFailure('time-out'));
  await expect(reachEnd()).rejects.toThrow('time-out');
  find('.failed button')!.click();
  await soon();
  expect([place.querySelectorAll('.row-left').length, find('.failed')]).toEqual([100, null]);
});

test('the way to all notifications stands also when their number got lost', async () => {
  vi.mocked(GetNotificationsByUserId).mockResolvedValue({ NotificationStrList: [NotificationStrRec()] });
  vi.mocked(Notification_GetTotalByUserIdAndModuleTypeId).mockRejectedValue(
    new CommunicationFailure('time-out'),
  );
  const { find, end } = showBlock(WB_NotificationList, { inputs: { ShowTotalNotificationURL: true } });
  await soon();
  // The two spaces are where the number would stand: without a total the link stays and leaves it
  // out.
  expect(find('.link')?.textContent).toBe('Alle  bekijken');
  end();
});
