// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { nextTick } from 'vue';
import { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { showBlock } from '#app/platform/blocks/testing';
import { showAlert } from '#app/platform/phone/dialogs';
import { WB_AspectRatio } from './WB_AspectRatio';
import { WB_CheckBox } from './WB_CheckBox';
import { WB_EnvironmentSticker } from './WB_EnvironmentSticker';
import { WB_IconCircle } from './WB_IconCircle';
import { WB_ListItemContentRow_v2 } from './WB_ListItemContentRow_v2';
import { WB_Modal_Layout } from './WB_Modal_Layout';
import { WB_PopupSlideUp } from './WB_PopupSlideUp';
import { WB_ResizeTextArea } from './WB_ResizeTextArea';
import { WB_ShowAppPackageVersion } from './WB_ShowAppPackageVersion';
import { WB_TextWithReadMore } from './WB_TextWithReadMore';
import { playerAddress } from './WB_YoutubePlayIframe';

vi.mock('#app/platform/phone/dialogs', () => ({ showAlert: vi.fn() }));
// The package, version and build that the version alert at the end has to show.
vi.mock('#app/platform/phone/buildInfo', () => ({
  buildInfo: async () => ({ code: '0', value: { PackageName: 'P', Version: '1.0', Build: '3' } }),
}));
const soon = () => new Promise((resolve) => setTimeout(resolve, 5));

let shown: { end(): void }[] = [];
/**
 * Used like `showBlock`, but remembers the block so that it is ended even when its test fails
 * halfway. A block left behind could go on reacting to the window events of later tests.
 */
const show: typeof showBlock = (...given) => {
  const block = showBlock(...given);
  shown.push(block);
  return block;
};
afterEach(() => {
  // Some tests end a block themselves as well, so `end` must bear a second call.
  for (const block of shown) block.end();
  shown = [];
});

test('a row is a button for its host, but not for the controls in it', async () => {
  const star = vi.fn();
  const slots = {
    title: () => 'Huisregels',
    right: () => <WB_IconCircle IconClicked={star}>{{ icon: () => 'star' }}</WB_IconCircle>,
  };
  const row = show(WB_ListItemContentRow_v2, { events: ['Click'], slots });
  // The first button in the row is the icon circle in its right slot. Its tap runs `star` and must
  // not count as a tap on the row around it.
  await row.tap('button');
  expect([star.mock.calls.length, row.raised]).toEqual([1, []]);
  await row.tap('.row-title');
  // The row is an element with a button's role, so it has to handle the Enter key itself; this
  // makes the second Click.
  row.find('[role=button]')!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(row.raised).toEqual([['Click'], ['Click']]);
  // Without a host that listens for Click, the row does not present itself as a button.
  expect(show(WB_ListItemContentRow_v2, { slots }).find('[role=button]')).toBeNull();
});

test('a check box answers the wanted state and follows its host', async () => {
  const box = show(WB_CheckBox, { inputs: { RowIdentifier: 7 }, events: ['CheckboxChanged'] });
  // The host leaves `IsSelected` alone between the taps, yet the second answers false: the box
  // keeps its own state until the host gives a new one. The 7 comes back so that a host with many
  // rows knows which was tapped.
  await box.tap('input');
  await box.tap('input');
  expect(box.raised).toEqual([
    ['CheckboxChanged', true, 7],
    ['CheckboxChanged', false, 7],
  ]);
  box.given.IsSelected = true;
  await nextTick();
  expect(box.find<HTMLInputElement>('input')!.checked).toBe(true);
});

test('an open view tells its host when the network goes and comes', async () => {
  const view = show(WB_Modal_Layout, { events: ['NetworkStatusChanged'] });
  dispatchEvent(new Event('offline'));
  await nextTick();
  expect(view.place.textContent).toContain('Je bent offline');
  dispatchEvent(new Event('online'));
  await nextTick();
  expect(view.place.textContent).not.toContain('offline');
  expect(view.raised).toEqual([
    ['NetworkStatusChanged', false],
    ['NetworkStatusChanged', true],
  ]);
});

test('a notice that moves the content lets the taps rest, and what the host draws anew does not', async () => {
  const view = show(WB_Modal_Layout, { slots: { content: () => <p /> } });
  // Each measurement finds the content one pixel lower, as if it kept moving. A redraw by the host
  // must still leave the taps on; only the offline notice switches them off.
  let top = 0;
  const moving = vi.spyOn(Element.prototype, 'getBoundingClientRect');
  moving.mockImplementation(() => new DOMRect(0, ++top));
  const taps = () => view.find<HTMLElement>('.content')!.style.pointerEvents;
  view.given.HeaderExtendedClass = 'other';
  await nextTick();
  expect(taps()).toBe('');
  dispatchEvent(new Event('offline'));
  // The block measures some time after the event, so this waits for the outcome instead of one
  // tick.
  await vi.waitFor(() => expect(taps()).toBe('none'));
  dispatchEvent(new Event('online'));
  // The mock sits on the prototype and would move the elements of later tests too.
  moving.mockRestore();
});

test('a panel opens and closes with its flag', async () => {
  const popup = show(WB_PopupSlideUp, { inputs: { IsOpen: true } });
  const panel = popup.find('.popup-panel')!;
  expect(panel.classList.contains('open')).toBe(true);
  for (const isOpen of [false, true, false]) {
    popup.given.IsOpen = isOpen;
    await nextTick();
    expect(panel.classList.contains('open')).toBe(isOpen);
  }
});

// The height is set as top padding, which CSS reckons from the width: 9 / 16 gives 56.25%. A first
// side of 0 would divide by zero, and the box becomes square instead.
test.each([
  [16, 9, '56.25%'],
  [4, 3, '75%'],
  [0, 9, '100%'],
])('a box of %i by %i is %s as high as wide', async (Aspect1, Aspect2, height) => {
  const box = show(WB_AspectRatio, { inputs: { Aspect1, Aspect2 } });
  expect(box.find('div')!.style.paddingTop).toBe(height);
  // Both sides change at once, and 1 / 2 gives 50%: the box follows its inputs after the first
  // drawing, too.
  Object.assign(box.given, { Aspect1: 2, Aspect2: 1 });
  await nextTick();
  expect(box.find('div')!.style.paddingTop).toBe('50%');
});

// Only https on exactly this host plays. The third address begins with the same name but belongs
// to another domain, so comparing the start of the text is not enough. What is refused gives
// undefined, which leaves the frame without an address.
test.each([
  ['https://www.youtube.com/embed/x', true],
  ['http://www.youtube.com/embed/x', false],
  ['https://www.youtube.com.example.net/embed/x', false],
  ['javascript:alert(1)', false],
  ['', false],
])('a frame plays "%s": %s', (address, plays) => {
  expect(playerAddress(address)).toBe(plays ? address : undefined);
});

test('in an installed app the server’s page holds the player', () => {
  // On iOS the video's part of the address moves to a page of the app's own server. The check of
  // the host comes first here as well, so another site still gives undefined.
  vi.stubGlobal('Capacitor', { getPlatform: () => 'ios' });
  expect(playerAddress('https://www.youtube.com/embed/x')).toBe(`${location.origin}/player/x`);
  expect(playerAddress('https://example.net/embed/x')).toBeUndefined();
  vi.unstubAllGlobals();
});

/**
 * The test DOM does no layout, so the heights are made up: a frame of 54 px, which is 3.375rem at
 * 16 px per rem, around a text that is `tooHigh` px higher.
 */
function longText(tooHigh: number, inputs = {}) {
  vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockReturnValue(54 + tooHigh);
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(54);
  const host = () => (
    <div class="here">
      <WB_TextWithReadMore Text="…" ElementId="here" {...inputs} />
    </div>
  );
  return show(host);
}

test('a long text offers to show more from 2 px on', async () => {
  // One pixel too many does not count, as rounding alone can cause that; the button comes from two
  // on.
  const fits = longText(1);
  await nextTick();
  expect(fits.find('button')).toBeNull();
  // After the turn the text is 18 px too high. The block has to measure again at the resize, since
  // none of its inputs changed.
  vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockReturnValue(54 + 18);
  dispatchEvent(new Event('resize')); // the phone was turned
  await nextTick();
  expect(fits.find('button')).not.toBeNull();
  fits.end();

  const long = longText(2);
  await nextTick();
  const frame = long.find('.read-more-text')!;
  expect(frame.style.maxHeight).toBe('3.375rem');
  await long.tap();
  expect(frame.style.maxHeight).toBe('none');
  await long.tap();
  expect(frame.style.maxHeight).toBe('3.375rem');
  long.end();

  const ClickShowMore = vi.fn();
  // With its own implementation the host is told of the tap and the text stays folded.
  const hosted = longText(2, { HasCustomImplementation: true, ClickShowMore });
  await nextTick();
  await hosted.tap();
  expect(ClickShowMore).toHaveBeenCalledTimes(1);
  expect(hosted.find('.read-more-text')!.style.maxHeight).toBe('3.375rem');
});

/**
 * Puts a textarea of one row on the page: a line of 20 px and 5 px of padding above and below make
 * 30. The function it returns plays one event with a given content height and answers the live
 * style.
 */
function writeIn(maxRowToGrow?: number) {
  const area = document.createElement('textarea');
  area.id = 'area';
  area.style.cssText = 'height: 30px; line-height: 20px; padding: 5px 0';
  document.body.append(area);
  shown.push({ end: () => area.remove() });
  // Without a number the input is left out altogether, so that the block's own default applies.
  show(WB_ResizeTextArea, { inputs: { TextAreaId: 'area', ...(maxRowToGrow && { maxRowToGrow }) } });
  return async (event: string, contentHeight: number) => {
    vi.spyOn(area, 'scrollHeight', 'get').mockReturnValue(contentHeight);
    area.dispatchEvent(new Event(event));
    await soon();
    return area.style;
  };
}

test('a text area grows with its text, up to its rows, and rests when left', async () => {
  const after = writeIn();
  // The height follows the content to 90 px, but the maximum holds it at 70: three rows of 20 and
  // 10 of padding. The minimum is the height it started with.
  expect(await after('keyup', 90)).toMatchObject({ height: '90px', minHeight: '30px', maxHeight: '70px' });
  expect((await after('keyup', 50)).height).toBe('50px');
  // At a change event the area returns to its first 30 px, although the content still needs 50.
  expect((await after('change', 50)).height).toBe('30px');
});

test('a text area of one row never grows', async () => {
  // One row of 20 and 10 of padding is the height it already has.
  expect((await writeIn(1)('keyup', 90)).height).toBe('30px');
});

test('a text area that is not there is a failure of the host', () => {
  // The host gave a wrong identifier; the error lands in the block's `failures`, where a test can
  // count it.
  expect(show(WB_ResizeTextArea, { inputs: { TextAreaId: 'nowhere' } }).failures).toHaveLength(1);
});

test.each([
  ['DEVELOPMENT', 'DEVELOPMENT'],
  ['PRODUCTION', ''],
])('the sticker of %s reads "%s"', async (TextValue, text) => {
  // The environment's name comes from the settings table, here a single row. In production the
  // sticker stays empty.
  vi.spyOn(LocalGeneralSetting, 'rows').mockResolvedValue([LocalGeneralSettingRec({ TextValue })]);
  const sticker = show(WB_EnvironmentSticker);
  await soon();
  expect(sticker.place.textContent).toBe(text);
});

test('the version alert names the app and its build', async () => {
  await show(WB_ShowAppPackageVersion).tap();
  // The alert follows only after the asynchronous `buildInfo` has answered.
  await soon();
  expect(showAlert).toHaveBeenCalledWith(
    'App ID\r\nP\r\n\r\nVersie\r\n1.0 (Build 3)\r\n\r\nDeze app is gemaakt door Halvenor',
  );
});
