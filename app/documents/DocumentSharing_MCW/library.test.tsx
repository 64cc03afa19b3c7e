// @vitest-environment happy-dom
// The library in a page, against a server that answers as each test wants.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { nextTick } from 'vue';
import { FileStrRec } from '#app/documents/DocumentSharing_CS/records';
import { FileType } from '#app/documents/DocumentSharing_CS/staticLists';
import { AzureBlobStorage_OpenFile } from '#app/libraries/DOvuri_Lib/files';
import { CommunicationFailure } from '#app/platform';
import { readAgain } from '#app/platform/blocks/readAgain';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { openBrowser } from '#app/platform/phone/browser';
import { closeMessage, messageShown } from '#app/platform/screens/messages';
import { variables } from './variables';
import { WB_FilesSectionItem } from './WB_FilesSectionItem';
import { WB_FilesSectionList } from './WB_FilesSectionList';

vi.mock('#app/platform/phone/browser', () => ({ openBrowser: vi.fn() }));
// Just the viewer is replaced; the other helpers of the library keep their real code.
vi.mock('#app/libraries/DOvuri_Lib/files', async (original) => ({
  ...(await original<object>()),
  AzureBlobStorage_OpenFile: vi.fn(),
}));

const browser = vi.mocked(openBrowser);
const viewer = vi.mocked(AzureBlobStorage_OpenFile);

const { sharedFile, configFile } = FileType;
/**
 * The shown name doubles as the GUID, so the rows need distinct names. `more` is spread last and
 * can thus override the type.
 */
const file = (FileName_Display: string, more: Partial<FileStrRec> = {}) =>
  FileStrRec({ FileGUID: FileName_Display, FileName_Display, FileTypeId: sharedFile, ...more });
const favourite = { IsFavourite: true };
/**
 * Two rows are there to be missed: "Instellingen" has the config type and belongs in no section,
 * and "Retourformulier" has "huis" in its description alone, so a search that looked beyond names
 * would find it.
 */
const library = [
  file('Huisregels 2026'),
  file('Instellingen', { FileTypeId: configFile }),
  file('Openen en sluiten', favourite),
  file('Retourformulier', { Description_SharedWith: 'huis' }),
];

/**
 * A plain object becomes the outputs, an `Error` is thrown as the call's failure, and a promise
 * keeps the call waiting until the test settles it.
 */
type Answer = object | Error | Promise<object>;
let answers: Record<string, Answer>;
let calls: string[];
beforeEach(() => {
  calls = [];
  browser.mockReset().mockResolvedValue({ code: '0', message: '', value: undefined });
  viewer.mockReset().mockResolvedValue({ Result: true, ErrorMessage: '' });
  answers = {
    GetFiles: { Files: library, FavoriteFiles: library.filter(({ IsFavourite }) => IsFavourite) },
    GetDownloadUsingBrowserFlag: { GetDownloadUsingBrowserFlag: false },
    Wrapper_SetFavourite: {},
    File_GetURL: { URL: 'https://vora.test/files/1' },
    File_GetByGUID: {
      FileEditStr: { FileName_Original: 'Huisregels 2026.pdf', MimeType: 'application/pdf' },
    },
  };
  // The greedy pattern strips the path up to its last "Action", which leaves the name of the
  // server action. The name is noted before the answer is awaited, so `calls` also counts requests
  // that are still waiting.
  useTransport(async (_method, path) => {
    const name = path.replace(/.*Action/, '');
    calls.push(name);
    // The answer is looked up when the call arrives: replacing an entry later affects new calls,
    // while a waiting one keeps the promise it began with.
    const outputs = await answers[name];
    if (outputs instanceof Error) throw outputs;
    return { status: 200, text: JSON.stringify({ outputs }) };
  });
});

let page: ReturnType<typeof showBlock>;
afterEach(() => {
  page.end();
  closeMessage();
});
/**
 * A real timer, because a chain of server calls and the render after it take more turns than a
 * single `nextTick`.
 */
const soon = () => new Promise((resolve) => setTimeout(resolve, 5));
async function open(inputs = {}) {
  page = showBlock(WB_FilesSectionList, { inputs });
  await soon();
}
/** The sections as a user reads them: "Favorieten: Openen en sluiten ★". */
const sections = () =>
  [...page.place.querySelectorAll('.section:has(.row)')].map((section) => {
    // Sections without rows were filtered out above, so a page with nothing to show reads as an
    // empty array.
    const rows = [...section.querySelectorAll('.row')].map((row) => {
      const isMarked = row.querySelector('[aria-pressed=true]');
      return `${row.querySelector('.row-title')?.textContent}${isMarked ? ' ★' : ''}`;
    });
    return `${section.querySelector('.section-title')?.textContent}: ${rows.join(', ')}`;
  });
/**
 * What the page shows without a search: a favourite stands in both sections, the config file in
 * neither.
 */
const everything = [
  'Favorieten: Openen en sluiten ★',
  'Gedeelde documenten: Huisregels 2026, Openen en sluiten ★, Retourformulier',
];
async function search(text: string) {
  // Setting `value` from code fires no event, so the `input` event has to be sent by hand.
  const box = page.find<HTMLInputElement>('input')!;
  box.value = text;
  box.dispatchEvent(new Event('input'));
  await soon();
}
async function tapStar(name: string) {
  // A favourite has a row in both sections; the last section is taken because it holds the
  // unmarked files too. Afterwards only a render is awaited, so that a test can look while the
  // server's answer is still held back.
  const rows = [...page.place.querySelectorAll('.section:last-of-type .row')];
  rows
    .find((row) => row.textContent?.includes(name))!
    .querySelector('button')!
    .click();
  await nextTick();
}

test.each([
  ['', everything],
  ['HUIS', ['Gedeelde documenten: Huisregels 2026']],
  ['sluit', ['Favorieten: Openen en sluiten ★', 'Gedeelde documenten: Openen en sluiten ★']],
  ['2026 ', ['Gedeelde documenten: Huisregels 2026']],
  ['instellingen', []],
])('the search for "%s" looks at names alone', async (text, found) => {
  // Typing "x" first makes the empty text a real change, from a filtered list back to the full
  // one. The other cases show that capitals and a trailing space make no difference.
  await open();
  await search('x');
  await search(text);
  expect(sections()).toEqual(found);
  expect(page.place.textContent!.includes('Niets gevonden')).toBe(found.length === 0);
});

test('offline the lists stay and nothing can be asked; back online they are fetched again and still searched', async () => {
  await open();
  await search('huis');
  // Going offline must not clear the lists or start a fetch: the count stays at one until
  // `readAgain` runs with the network back, and the search text has to survive that second fetch.
  page.given.IsOnline = false;
  await soon();
  expect(sections()).toEqual(['Gedeelde documenten: Huisregels 2026']);
  expect(page.place.querySelectorAll('[role=button], button:enabled')).toHaveLength(0);
  expect(calls.filter((name) => name === 'GetFiles')).toHaveLength(1);
  page.given.IsOnline = true;
  readAgain();
  await soon();
  expect(sections()).toEqual(['Gedeelde documenten: Huisregels 2026']);
  expect(calls.filter((name) => name === 'GetFiles')).toHaveLength(2);
});

test('opened offline it waits for the network', async () => {
  await open({ IsOnline: false });
  expect(calls).toEqual([]);
  expect(page.place.textContent).toContain('Nog niets opgehaald');
  page.given.IsOnline = true;
  readAgain();
  await soon();
  expect(sections()).toEqual(everything);
});

test('a favourite shows at once, and joins the favourites when the server has stored it', async () => {
  await open();
  // Holding the answer back separates two moments: the star in the shared list changes at the tap,
  // the favourites section only after `store` is called.
  let store = (_outputs: object) => {};
  answers.Wrapper_SetFavourite = new Promise<object>((resolve) => (store = resolve));
  await tapStar('Huisregels');
  // The second tap falls while the first is being stored and must do nothing: the star stays on
  // and one call is counted below.
  await tapStar('Huisregels');
  expect(sections()).toEqual([everything[0], everything[1].replace('2026', '2026 ★')]);
  store({});
  await soon();
  expect(sections()[0]).toBe('Favorieten: Huisregels 2026 ★, Openen en sluiten ★');
  expect(calls.filter((name) => name === 'Wrapper_SetFavourite')).toHaveLength(1);
  await tapStar('Openen');
  await soon();
  expect(sections()[0]).toBe('Favorieten: Huisregels 2026 ★');
});

// The held list was requested before the tap and still lacks the new favourite. When it arrives
// late it must not wipe out what the user did in the meantime.
test('a favourite outlives a list that was asked for before it', async () => {
  await open();
  const before = answers.GetFiles as object;
  let answer = (_outputs: object) => {};
  answers.GetFiles = new Promise<object>((resolve) => (answer = resolve));
  readAgain();
  await tapStar('Huisregels');
  // From here a new fetch would fail, so the expected favourites can come only from the held list
  // and the tap itself.
  answers.GetFiles = new CommunicationFailure('offline');
  await soon();
  answer(before);
  await soon();
  expect(sections()[0]).toBe('Favorieten: Huisregels 2026 ★, Openen en sluiten ★');
  expect(page.failures).toEqual([]);
});

// Both cases undo the star but report differently: a refusal shows the server's text and counts as
// no failure, a lost network shows no message and leaves one failure.
test.each([
  ['refused', { Result: false, ErrorMessage: 'Dat mag niet.' }, 'Dat mag niet.', 0],
  ['not stored for want of a network', new CommunicationFailure('offline'), '', 1],
])('a favourite that is %s goes back', async (_case, answer, message, failures) => {
  await open();
  answers.Wrapper_SetFavourite = answer;
  await tapStar('Huisregels');
  await soon();
  expect(sections()).toEqual(everything);
  expect(messageShown()).toBe(message);
  expect(page.failures).toHaveLength(failures);
});

// The section is mounted without its list, so nobody answers its `Favorited` event. The star
// therefore stays off, and a failed question about the browser leaves the stored `true` as it was.
test('a section changes nothing by itself: its host hears of a favourite and gives new lists', async () => {
  variables.DownloadUsingBrowser = true;
  answers.GetDownloadUsingBrowserFlag = new CommunicationFailure('time-out');
  const inputs = { Files: library, FileTypeToDisplay: sharedFile };
  page = showBlock(WB_FilesSectionItem, { inputs, events: ['Favorited'] });
  await soon();
  expect(sections()).toEqual([everything[1]]); // also without an answer about the browser
  expect([page.failures.length, variables.DownloadUsingBrowser]).toEqual([1, true]);
  await tapStar('Huisregels');
  await soon();
  expect(page.raised).toEqual([['Favorited', library[0], true]]);
  expect(sections()).toEqual([everything[1]]);
});

/** Taps the first document and answers what went wrong; the loader shows as long as that takes. */
async function openDocument() {
  await open();
  const loader = page.find('.Loading')!;
  await page.tap('.section:last-of-type .row');
  expect(loader.style.display).toBe('block');
  await soon();
  expect(loader.style.display).toBe('none');
  return page.failures.map((error) => (error as Error).message);
}

test('a document opens in the viewer for its type', async () => {
  expect(await openDocument()).toEqual([]);
  // The file name is the original one, with its extension, and not the name in the list.
  expect(viewer).toHaveBeenCalledWith({
    URL: 'https://vora.test/files/1',
    FileName: 'Huisregels 2026.pdf',
    MimeType: 'application/pdf',
  });
});

test('a document opens in the browser when the server wants that', async () => {
  answers.GetDownloadUsingBrowserFlag = { GetDownloadUsingBrowserFlag: true };
  expect(await openDocument()).toEqual([]);
  // The browser is handed a promise of the address, hence the `await` on the recorded argument.
  expect(await browser.mock.lastCall?.[0]).toBe('https://vora.test/files/1');
  expect(viewer).not.toHaveBeenCalled();
  browser.mockResolvedValue({ code: 'failed', message: 'Geen browser' });
  // The first page is ended here because `openDocument` mounts a new one, with its own list of
  // failures; `afterEach` ends that second page.
  page.end();
  expect(await openDocument()).toEqual(['Geen browser']);
});

// The cases fail at successive points: an empty address gets the page's own text, a failed call
// keeps its own message, and the viewer's refusal matters only once there is an address.
test.each([
  ['is gone', { URL: '' }, 'Dit document is er niet meer, of is niet met je gedeeld.'],
  ['is out of reach', new CommunicationFailure('offline'), 'offline'],
  ['has no viewer', { URL: 'https://vora.test/files/1' }, 'Geen app'],
])('a document that %s is a failure', async (_case, address, message) => {
  answers.File_GetURL = address;
  viewer.mockResolvedValue({ Result: false, ErrorMessage: 'Geen app' });
  expect(await openDocument()).toEqual([message]);
});
