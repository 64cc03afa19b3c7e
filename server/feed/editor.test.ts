// The editor's screen against the real server, over a line that fails as each test wants.
import '../core/testingPage';
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { FeedSetting, FeedViewType, PostSharingOption } from '#app/feed/Feed_MCS/staticLists';
import { Conversation } from '../chat/tables';
import { startTestServer } from '../core/testing';
import { demoStores, demoUsers } from '../users/demo';
import '../features';
import { attachmentsOf } from './attachments';
import { changeFeedSetting } from './features';
import { audienceOf, storesOfPost } from './readers';
import { Post } from './tables';
import { at, idOf, makeDemo } from './testing';
import { choose, form, isVeiled, saveChoice, tap, texts, type, until, writersPhone } from './testingEditor';

/**
 * Vitest moves the vi.mock calls above the imports, so the functions that their factories use must
 * be hoisted along with them.
 */
const { sheet, chooseFile, navigateTo, navigatedFromHistory, holdWork } = vi.hoisted(() => ({
  sheet: vi.fn(),
  chooseFile: vi.fn(),
  navigateTo: vi.fn(),
  navigatedFromHistory: vi.fn(),
  holdWork: vi.fn(),
}));
// Draws the three slots one after the other, without the frame of the real layout.
vi.mock('#app/home/Velaro/Common/Layout', () => ({
  Layout: (_: object, { slots }: { slots: Record<string, () => unknown> }) =>
    ['header', 'content', 'bottom'].map((place) => slots[place]()),
}));
// The rest of the navigation stays real; only these three are replaced, so a test can see where
// the editor goes and what it registers.
vi.mock('#app/platform/screens/navigation', async (original) => ({
  ...(await original<object>()),
  navigateTo,
  navigatedFromHistory,
  holdWork,
}));
// A test answers the sheet with the number of the chosen option.
vi.mock('#app/platform/phone/actionSheet', () => ({ showActionSheet: sheet, closeActionSheet() {} }));
// One mock stands in for the camera, the video picker and the file chooser, so that pick can
// prepare an answer without knowing which will be asked.
vi.mock('#app/platform/phone/camera', () => ({ pickPicture: chooseFile, pickVideo: chooseFile }));
vi.mock('#app/platform/phone/fileChooser', () => ({ chooseFile }));
vi.mock('vant/es/popup/style', () => ({}));

const server = startTestServer();
afterAll(server.close);
// The demonstration is made once, so posts pile up over the tests. That is why each test writes
// under a title of its own and looks its posts up by it.
beforeAll(makeDemo);
beforeEach(async () => {
  // A reset also throws away answers that an earlier test queued but did not use.
  for (const mock of [sheet, chooseFile, navigateTo]) mock.mockReset();
  // Unless a test says otherwise the answer is 0, which leaves the editor open when it asks about
  // closing.
  sheet.mockResolvedValue(0);
  await Post.delete({ IsDraft: true }); // an earlier test's would be in the way
});

const { sanne, jamila, daan, emre, naomi, ruben } = demoUsers;
const { utrecht, amersfoort, zeist } = demoStores;
const save = 'Post_CreateOrUpdate';
const toStores = { FeedViewTypeId: FeedViewType.communicationFeed };
const noConnection = expect.stringContaining('Er is geen verbinding');
const picture = await readFile(new URL('../demo/art/demo-1.jpg', import.meta.url));

/**
 * Waits for exactly one navigation. A test that leaves twice must clear navigateTo in between.
 */
const hasLeft = () => until(() => navigateTo.mock.calls.length, 1);
const postsNamed = (title: string) => Post.rows((q) => q.where('Title', '=', title));
/**
 * The size can be given apart from the bytes, so a test can claim a large file without making one.
 */
async function pick(tile: string, name: string, type: string, bytes: BlobPart, size?: number) {
  const content = new Blob([bytes], { type });
  const value = { uri: `picked://1/${name}`, name, type, size: size ?? content.size, content };
  chooseFile.mockResolvedValueOnce({ code: '0', value });
  // A document goes to the chooser at once; the other tiles first ask for the source, and that
  // takes one answer of the sheet.
  if (tile !== 'Document') sheet.mockResolvedValueOnce(2); // from the library
  await tap(`${tile} toevoegen`);
}
const pickPicture = () => pick('Afbeelding', 'a.jpg', 'image/jpeg', picture);

/** Somebody with several stores is asked once more. */
async function place(userId: number) {
  await tap('Plaats bericht');
  if (userId === sanne) await tap('Bevestigen');
}
/**
 * Brings a new post to the point where it can be placed, with a title and an audience. Sanne has
 * several stores, so she picks one by name.
 */
async function writeAs(userId: number, title: string) {
  const phone = await writersPhone(server, userId);
  const screen = phone.open();
  await type('TextArea_Title', title);
  await choose('Zichtbaar voor', userId === sanne ? 'Utrecht' : 'De hele winkel');
  return { ...phone, ...screen };
}

type Phone = Awaited<ReturnType<typeof writeAs>>;
const allowPosts = (Value: boolean) =>
  changeFeedSetting(at(naomi), { StoreId: utrecht, FeedSettingId: FeedSetting.postCreation, Value });
/**
 * Like each way to spoil a save, this returns the function that undoes it.
 */
async function refuse() {
  await allowPosts(false);
  return () => allowPosts(true);
}
/**
 * Makes the server fail while it stores the post, after the call has arrived.
 */
function fault() {
  const create = vi.spyOn(Post, 'create').mockRejectedValue(new Error('the disk is full'));
  return () => create.mockRestore();
}

// Each row has the title, the writer, the way in which the save is spoiled, and the message that
// must follow. With cut the call never reaches the server; with timeOut the server does its work
// and only the answer is lost.
test.each<[string, number, (phone: Phone) => (() => unknown) | Promise<() => unknown>, unknown]>([
  ['is refused', daan, refuse, expect.stringContaining('geen berichten plaatsen')],
  ['fails on the server', sanne, fault, expect.stringContaining('Er ging iets mis')],
  ['does not arrive', daan, (phone) => phone.cut(save), noConnection],
  ['loses its answer', sanne, (phone) => phone.timeOut(save), noConnection],
])('a save that %s leaves all as it was, and the next makes one post', async (title, userId, spoil, told) => {
  const phone = await writeAs(userId, title);
  await type('PostMessageTextArea', 'Eerst zo');
  await pickPicture();
  await pick('Document', 'plan.pdf', 'application/pdf', '%PDF-1.4\n%%EOF');
  await until(() => [form().pictures, form().files, isVeiled()], [1, ['plan.pdf'], false]);
  await tap('Zichtbaar van - tot');
  await tap('Haal het bericht later weer');
  await type('Input_EndDate', '2099-03-10');
  await saveChoice();
  // All that the form holds just before the save, to be compared after the failure.
  const written = form();

  const mend = await spoil(phone);
  await place(userId);
  await until(() => [phone.message(), isVeiled()], [told, false]);
  await mend();
  // The form is unchanged and the editor has not navigated away.
  expect([form(), navigateTo.mock.calls]).toEqual([written, []]);

  await type('PostMessageTextArea', 'Dan zo');
  await place(userId);
  await hasLeft();
  const posts = await postsNamed(title);
  // The array must match in length too, so this also proves that there is one post. After a lost
  // answer the first save had already stored it, and the second must change it instead of adding
  // another. The end date runs to 23:59 in the Netherlands, which in March before summer time is
  // 22:59 UTC.
  expect(posts).toMatchObject([{ Text: 'Dan zo', VisibleTo: '2099-03-10T22:59:00.000Z' }]);
  expect((await attachmentsOf(posts[0].Id)).map(({ FileName }) => FileName).sort()).toEqual([
    'a.jpg',
    'plan.pdf',
  ]);
});

test('a post whose answer the line drops is placed once, and its writer notices nothing', async () => {
  const phone = await writeAs(daan, 'Eén keer');
  await pickPicture();
  await until(() => [form().pictures, isVeiled()], [1, false]);
  phone.dropAnswer(save);
  await place(daan);
  await hasLeft();
  const posts = await postsNamed('Eén keer');
  // The call was made twice without the writer pressing again, yet there is one post and no
  // failure was reported. With timeOut, by contrast, the writer does get a message.
  expect([phone.timesAsked(save), posts.length, phone.failures]).toEqual([2, 1, []]);
  expect(await attachmentsOf(posts[0].Id)).toHaveLength(1);
});

test.each([daan, sanne])(
  'no save starts beside one under way, or after one that succeeded (%i)',
  async (userId) => {
    const phone = await writeAs(userId, `Geduld ${userId}`);
    // The save now waits until release is called, with true to let it succeed and false to make it
    // fail.
    const release = phone.hold(save);
    // Presses again right after the line goes and right after it returns, as each of these events
    // might wrongly free the button.
    async function insist() {
      for (const name of ['offline', 'online']) {
        dispatchEvent(new Event(name));
        await place(userId);
      }
    }
    await place(userId);
    await insist();
    expect(isVeiled()).toBe(true);
    release(true);
    await hasLeft();
    // The same insisting after success must not start a second save either, nor bring back the
    // veil.
    await insist();
    expect([phone.timesAsked(save), isVeiled()]).toEqual([1, false]);
  },
);

test.each([daan, sanne])('closing during a save that fails asks when it has (%i)', async (userId) => {
  const phone = await writeAs(userId, 'Toch maar niet');
  const release = phone.hold(save);
  await place(userId);
  await tap('Sluiten');
  // While the outcome is open there is nothing to ask yet; the question comes only once the save
  // has failed.
  expect(sheet).not.toHaveBeenCalled();
  release(false);
  await until(() => sheet.mock.calls.length, 1);
  expect(navigateTo).not.toHaveBeenCalled();
});

// Goes through three stages of a picture: still being prepared on the phone, being uploaded, and
// left without an upload because the line was dead.
test('a picture that is still on its way is not left behind, and one that a dead line held up goes along', async () => {
  const phone = await writeAs(daan, 'Met foto');
  // the phone makes a large one smaller first
  let becomeReady = (_: object) => {};
  sheet.mockResolvedValueOnce(2);
  // chosen tells the editor that a picture is coming, while the promise stays open until the test
  // calls becomeReady.
  chooseFile.mockImplementationOnce(({ chosen }) => {
    chosen();
    return new Promise((ready) => (becomeReady = ready));
  });
  await tap('Afbeelding toevoegen');
  await place(daan);
  await until(() => [phone.message(), isVeiled()], ['Wacht even: een bijlage is nog onderweg.', true]);
  // A cancelled picture lifts the veil, and the placing that waited for it is not carried out.
  becomeReady({ code: 'cancelled' });
  await until(isVeiled, false);

  const park = 'TemporaryBlob_Save';
  const release = phone.hold(park);
  await pickPicture();
  await until(() => phone.timesAsked(park), 1);
  await place(daan);
  await until(() => [phone.message(), isVeiled()], ['Wacht even: een bijlage is nog onderweg.', true]);
  release(false);
  // The upload failed, but its picture stays in the form.
  await until(() => [isVeiled(), form().pictures], [false, 1]);

  await pickPicture();
  await until(() => [isVeiled(), form().pictures], [false, 2]);
  // Neither uploading nor deleting an upload works from here on.
  const mends = [park, 'TemporaryBlob_DeleteById'].map(phone.cut);
  await pickPicture();
  await until(() => [isVeiled(), form().pictures], [false, 3]);
  // Each round takes away the first picture, so the one that remains is the third, which never
  // reached the server.
  for (const left of [2, 1]) {
    await tap('Afbeelding 1 verwijderen');
    await until(() => [isVeiled(), form().pictures], [false, left]);
  }
  await place(daan);
  await until(() => [phone.failures.length, isVeiled()], [1, false]);
  // Placing tries the missing upload first. As that fails, the save itself is not even asked for,
  // and the picture is still there.
  expect([phone.timesAsked(save), form().pictures]).toEqual([0, 1]);
  for (const mend of mends) mend();
  await place(daan);
  await hasLeft();
  // Exactly one attachment: the pictures taken out do not come along, although deleting their
  // uploads had failed.
  expect(await attachmentsOf(await idOf('Met foto'))).toMatchObject([{ FileName: 'a.jpg' }]);
});

test('a file that is too large or of another type gets its text and goes nowhere', async () => {
  const phone = await writersPhone(server, daan);
  phone.open();
  const tooLarge = (limit: number) => `Dit document overschrijdt de maximale grootte van ${limit} mb.`;
  // The last number is the limit in megabytes. One byte is added to it, so 10 becomes 10485761
  // bytes, just too large. With 0 the file is a single byte, and only its type can be the reason
  // to refuse it.
  for (const [tile, mimeType, megabytes, told] of [
    ['Afbeelding', 'image/png', 10, tooLarge(10)],
    ['Document', 'application/pdf', 20, tooLarge(20)],
    ['Video', 'video/mp4', 100, tooLarge(100)],
    ['Document', 'text/html', 0, 'Upload een document met een .pdf, .docx, .xlsx of .pptx extensie.'],
    ['Video', 'video/webm', 0, 'Deze extensie wordt niet ondersteund'],
  ] as const) {
    await pick(tile, 'a', mimeType, 'x', megabytes * 1024 * 1024 + 1);
    await until(() => [phone.message(), isVeiled()], [told, false]);
  }
  expect([form().files, phone.timesAsked('TemporaryBlob_Save')]).toEqual([[], 0]);
});

test('closing asks after a change, also a video that came and went; a draft is kept, and deleted', async () => {
  const phone = await writersPhone(server, emre);
  const first = phone.open();
  await pick('Video', 'film.mp4', 'video/mp4', 'x');
  await tap('Video verwijderen');
  await until(() => form().files, []);
  await tap('Sluiten');
  // The first call of the sheet was for the source of the video, the second is the question about
  // closing. Its answer 0 leaves the editor open, and the test writes on in it.
  await until(() => sheet.mock.calls.length, 2);
  await type('TextArea_Title', 'Voor later');
  // Switches the notification off; the reopened draft must still have it off.
  await tap('Stuur een notificatie');
  // Answer 1 keeps the draft.
  sheet.mockResolvedValue(1);
  await tap('Sluiten');
  await hasLeft();
  const [{ Id, IsDraft }] = await postsNamed('Voor later');
  expect(IsDraft).toBe(true);
  first.end();

  navigateTo.mockClear();
  phone.open({ PostId: Id, IsDraftPost: true });
  await type('TextArea_Title', 'Nee');
  expect(document.querySelector<HTMLInputElement>('.checkbox-line input')!.checked).toBe(false);
  // Answer 2 drops it. For a draft that was opened from the server, the editor stays under its
  // veil until the deletion is answered.
  sheet.mockResolvedValue(2);
  const arrive = phone.hold('Post_DeleteDraft');
  await tap('Sluiten');
  await until(isVeiled, true);
  arrive(true);
  await hasLeft();
  expect(await Post.count((q) => q.where('Id', '=', Id))).toBe(0);
});

/** Closing keeps a draft, whose call or answer gets lost; the next time drops it. */
async function keepInVain(phone: Awaited<ReturnType<typeof writeAs>>, lose: 'timeOut' | 'cut') {
  // Two answers are queued: 1 for the closing here, which tries to keep the draft, and 2 for the
  // next closing, which the test does itself.
  sheet.mockResolvedValueOnce(1).mockResolvedValueOnce(2);
  const mend = phone[lose](save);
  await tap('Sluiten');
  await until(() => [phone.message(), isVeiled()], [noConnection, false]);
  mend();
}

test.each([
  ['does not come back', false],
  ['holds nobody up on a line that is still dead', true],
])('a draft that is dropped after its answer got lost %s', async (_case, isStillDead) => {
  const phone = await writeAs(daan, 'Toch niet bewaren');
  await keepInVain(phone, 'timeOut');
  expect(await postsNamed('Toch niet bewaren')).toMatchObject([{ IsDraft: true }]);
  const arrive = phone.hold('Post_DeleteDraft');
  await tap('Sluiten');
  // The editor leaves while the deletion is still held, so a dead line cannot keep the writer
  // waiting.
  await hasLeft();
  arrive(!isStillDead);
  await until(() => phone.timesAnswered('Post_DeleteDraft'), isStillDead ? 0 : 1);
  // When the deletion never arrives, the draft that the server did store remains there.
  expect(await postsNamed('Toch niet bewaren')).toHaveLength(isStillDead ? 1 : 0);
});

test('who drops a post that was placed without their knowing reads that it stands in the news', async () => {
  const phone = await writeAs(daan, 'Toch geplaatst');
  sheet.mockResolvedValueOnce(2);
  // The server places the post, but the phone does not learn of it and lets the writer drop it as
  // if it were unsaved.
  const mend = phone.timeOut(save);
  await tap('Plaats bericht');
  await until(() => [phone.message(), isVeiled()], [noConnection, false]);
  mend();
  await tap('Sluiten');
  await hasLeft();
  // The server refuses to delete a placed post as a draft, and its text still reaches the writer
  // after the editor has closed.
  await until(() => phone.message().includes('in het nieuws verwijderen'), true);
});

test('who drops what never arrived keeps the draft that they wrote elsewhere meanwhile', async () => {
  const phone = await writeAs(daan, 'Nergens bewaard');
  await keepInVain(phone, 'cut');
  // A draft of the same writer, but not of this editing session. The deletion must not take it for
  // the one that never arrived.
  await Post.create(Post.rec({ Title: 'Elders bewaard', CreatedBy: daan, IsDraft: true }));
  await tap('Sluiten');
  await hasLeft();
  await until(() => phone.timesAnswered('Post_DeleteDraft'), 1);
  expect(await postsNamed('Elders bewaard')).toHaveLength(1);
});

test('who has kept a draft elsewhere reads what to do with what they write here, and still has it', async () => {
  const phone = await writeAs(daan, 'Een paar woorden');
  // A person has one draft at most, so keeping a second is refused.
  await Post.create(Post.rec({ Title: 'Een heel concept', CreatedBy: daan, IsDraft: true }));
  sheet.mockResolvedValueOnce(1);
  await tap('Sluiten');
  await until(() => [phone.message().includes('al een ander concept'), isVeiled()], [true, false]);
  // The written title is still in the form, and the other draft still exists once.
  expect([form().fields[0], await postsNamed('Een heel concept')]).toMatchObject(['Een paar woorden', [{}]]);
  // Placing is not hindered by the draft elsewhere.
  await place(daan);
  await hasLeft();
});

test('a period takes no touch while the server checks it, and can be saved again when that fails', async () => {
  const phone = await writeAs(daan, 'Even te zien');
  await tap('Zichtbaar van - tot');
  await tap('Haal het bericht later weer');
  const release = phone.hold('Post_CheckPostTimeSpans');
  await tap('Opslaan');
  // Checked right after the tap, while the answer is still held.
  expect(isVeiled()).toBe(true);
  release(false);
  await until(isVeiled, false);
  // After the failure the same period can be saved without filling it in again.
  await saveChoice();
  expect(form().choices.join()).toContain('Vanaf nu, tot');
});

test('closing asks nothing of who only looks at a document, but does while it is taken out', async () => {
  const phone = await writersPhone(server, jamila);
  const PostId = await idOf('Zo staat het woonplein erbij');
  // Both the opening of a document and the taking out of an attachment stay unanswered during this
  // test.
  const release = ['AzureBlobStorage_GetSASURI', 'TemporaryBlob_Unsave'].map(phone.hold);
  const first = phone.open({ PostId });
  await tap('Presentatieplan.pdf');
  await until(isVeiled, true);
  // The veil of a document that is being opened does not block the cross, and looking is no
  // change.
  await tap('Sluiten');
  await hasLeft();
  expect(sheet).not.toHaveBeenCalled();
  first.end();

  phone.open({ PostId });
  await tap('Verwijder Presentatieplan.pdf');
  await tap('Sluiten');
  // Taking out counts as a change from the tap on, before the server has answered.
  await until(() => sheet.mock.calls.length, 1);
  // Ends the calls that are still held, so that none outlives the test.
  for (const end of release) end(false);
});

test('an editor that the browser’s history opens again knows nothing of a later draft, and gives way to the news', async () => {
  // Only the next question whether the page was opened from history gets yes.
  navigatedFromHistory.mockReturnValueOnce(true);
  (await writersPhone(server, emre)).open();
  expect(navigateTo.mock.lastCall?.[0]).toBe('/Velaro/FeedList');
  // The form is not even drawn.
  expect(form().fields).toEqual([]);
});

test('what is asked for while one writes waits for the answer, and opens once the post is kept', async () => {
  const phone = await writeAs(daan, 'Bijna klaar');
  // The editor hands these two functions to holdWork, and whoever wants to navigate asks them.
  // Here the sheet answers 0, so leaving is not allowed.
  const { isUnsaved, mayLeave } = holdWork.mock.lastCall![0];
  expect([isUnsaved(), await mayLeave()]).toEqual([true, false]);

  sheet.mockResolvedValue(1);
  const mend = phone.cut(save);
  // The writer chose to keep the draft, but it could not be saved, so leaving remains refused.
  expect(await mayLeave()).toBe(false);
  mend();
  // Of two questions that overlap, the earlier gets no and only the latest may go on, so that just
  // one thing opens.
  const overtaken = mayLeave();
  expect(await Promise.all([overtaken, mayLeave()])).toEqual([false, true]);
  // The editor does not navigate by itself here; that is left to whoever asked.
  expect([isUnsaved(), (await postsNamed('Bijna klaar')).length, navigateTo.mock.calls]).toEqual([
    false,
    1,
    [],
  ]);
});

test('the cross works when the post does not come, and a post that is gone closes the editor', async () => {
  const phone = await writersPhone(server, jamila);
  const arrive = phone.hold('GetPostById');
  const first = phone.open({ PostId: await idOf('Tafel van de week') });
  await tap('Sluiten');
  await hasLeft();
  expect(sheet).not.toHaveBeenCalled();
  first.end();

  arrive(false);
  navigateTo.mockClear();
  // No post has this number, so the server refuses it, and the editor closes after reporting why.
  const { failures } = phone.open({ PostId: 9999 });
  await hasLeft();
  expect(failures[0]).toMatchObject({ message: 'Het bericht is niet meer beschikbaar.' });
});

test('a stored post is not saved before its attachments have come, and loses only what is taken out', async () => {
  const phone = await writersPhone(server, naomi);
  const PostId = await idOf('Zo maken we de slaapkamer op');
  const mend = phone.cut('GetAttachments');
  const first = phone.open({ PostId });
  // The post itself has come and only its attachments are missing. Saving now could lose them, so
  // the editor must refuse.
  await until(() => [texts('.failed').length, phone.timesAnswered('GetPostById')], [1, 1]);
  await tap('Wijzig bericht');
  await until(phone.message, 'Het bericht is nog niet geladen. Probeer het zo nog eens.');
  mend();
  await tap('Opnieuw');
  await until(() => form().files, ['Video']);
  await tap('Wijzig bericht');
  await hasLeft();
  // The video is still attached after a save that did not touch it.
  expect(await attachmentsOf(PostId)).toHaveLength(1);
  first.end();

  navigateTo.mockClear();
  const table = await idOf('Tafel van de week');
  const [, second] = await attachmentsOf(table);
  (await writersPhone(server, jamila)).open({ PostId: table });
  await tap('Afbeelding 1 verwijderen');
  await until(() => [form().pictures, isVeiled()], [1, false]);
  // The picture has gone from the form, but the server has only marked it; it disappears when the
  // post is saved.
  expect(await attachmentsOf(table)).toHaveLength(2);
  await tap('Wijzig bericht');
  await hasLeft();
  expect(await attachmentsOf(table)).toMatchObject([{ Id: second.Id }]);
});

/** A moment without a line. */
async function blink() {
  // After each event a timer passes, so that the work it sets off can run before the next.
  for (const name of ['offline', 'online']) {
    dispatchEvent(new Event(name));
    await new Promise((resolve) => setTimeout(resolve));
  }
}

/**
 * Each row has the call, the writer, the choice to open, the option to tap in it, and a row that
 * must then be in the list. Ruben writes for the stores and therefore opens the editor from the
 * communication feed.
 */
const lists = [
  ['GetConversations', daan, 'Zichtbaar voor', 'Kanalen', 'Kanaal Wonen'],
  ['GetConversations', sanne, 'Zichtbaar voor', 'Kanalen', 'Kanaal Wonen'],
  ['GetRoles', ruben, 'Zichtbaar voor', 'Rollen', 'Beheerders'],
  ['GetDepartments', ruben, 'Zichtbaar voor', 'Kanalen', 'Wonen'],
  ['GetStores', ruben, 'Winkels', 'Gekozen winkels', 'VORA Bilthoven'],
] as const;
test.each(lists)(
  'when %s fails for %i the veil goes, and "Opnieuw" brings the list',
  async (action, userId, choice, option, row) => {
    const phone = await writersPhone(server, userId);
    const { failures } = phone.open(userId === ruben ? toStores : {});
    const release = phone.hold(action);
    await tap(choice);
    // The veil waits for the held call, and must go when that fails, or the option could not be
    // tapped.
    await until(() => [phone.timesAsked(action), isVeiled()], [1, true]);
    release(false);
    await until(() => [failures.length, isVeiled()], [1, false]);
    await tap(option);
    await tap('Opnieuw');
    await until(() => texts('.row-title'), expect.arrayContaining([row]));
  },
);

test.each(lists)(
  'what was chosen from %s by %i stays through a moment without a line, and when the list fails later',
  async (action, userId, choice, option, row) => {
    const phone = await writersPhone(server, userId);
    phone.open(userId === ruben ? toStores : {});
    await tap(choice);
    await until(isVeiled, false);
    for (const name of [option, row]) await tap(name);
    // the search goes with the choice, and does not tell that it loses the focus
    document.querySelector('input[name=Input_SearchKeyword]')?.dispatchEvent(new Event('focus'));
    await blink();
    // The lost line did not make the list load a second time, which could have wiped out the
    // choice.
    expect(phone.timesAsked(action)).toBe(1);
    await saveChoice();
    const { choices } = form();
    expect(choices.join()).toContain(row);
    // The search field had the focus when it vanished, without a blur event. The footer must be
    // visible again all the same.
    expect(document.querySelector<HTMLElement>('.footer')!.style.display).toBe('');
    phone.cut(action);
    await tap(choice);
    await until(() => texts('.failed .row-title'), ['Laden is niet gelukt']);
    // Saving a choice whose list could not be loaded gives back the earlier choice, not an empty
    // one.
    await saveChoice();
    expect(form().choices).toEqual(choices);
  },
);

test('ICT, who keeps no drafts, reads that a new post would be placed', async () => {
  const phone = await writersPhone(server, ruben);
  const changed = { PostId: await idOf('Printers krijgen een update') };
  // The first is a new post, the second a change to one that exists. Neither may offer to keep a
  // draft, and the words differ because closing would place the one and store the other.
  for (const [inputs, options] of [
    [toStores, ['Sluiten zonder plaatsen', 'Plaatsen']],
    [changed, ['Sluiten zonder opslaan', 'Opslaan']],
  ] as const) {
    const { end } = phone.open(inputs);
    await type('TextArea_Title', 'Nog niet af');
    await tap('Sluiten');
    await until(() => sheet.mock.lastCall?.[0].options, options);
    end();
  }
});

test('an ICT post goes to the stores that the form shows, whatever was chosen after them', async () => {
  (await writersPhone(server, ruben)).open(toStores);
  await type('TextArea_Title', 'Twee winkels');
  await choose('Winkels', 'Gekozen winkels', 'Amersfoort', 'Bilthoven', 'Zeist');
  // The audience is chosen after the stores and must not bring back or change them; the same holds
  // for taking one away afterwards.
  await choose('Zichtbaar voor', 'De hele winkel');
  await tap('VORA Bilthoven weghalen');
  await place(ruben);
  await hasLeft();
  const stores = await storesOfPost(await idOf('Twee winkels'));
  // Bilthoven was chosen but taken away in the form, so it must not get the post.
  expect(stores.map(({ StoreId }) => StoreId)).toEqual([amersfoort, zeist]);
});

test.each([daan, sanne])('who only looks at the audience leaves it as it is (%i)', async (userId) => {
  await writeAs(userId, 'Voor iedereen hier');
  const { choices } = form();
  // Without options this opens the choice and saves it as it stands.
  await choose('Zichtbaar voor');
  expect(form().choices).toEqual(choices);
});

test('who is done before the phone knows which store this is shares with that store', async () => {
  const phone = await writersPhone(server, daan);
  phone.open();
  await type('TextArea_Title', 'Vlug');
  // The phone does not learn its store until answer is called, after the audience has already been
  // chosen and saved.
  const answer = phone.holdStores();
  for (const name of ['Zichtbaar voor', 'De hele winkel', 'Opslaan']) await tap(name);
  answer();
  await until(() => form().choices[0], 'De hele winkel');
  await place(daan);
  await hasLeft();
});

test('a manager places an ICT post in no store before the phone knows which one this is', async () => {
  const phone = await writersPhone(server, jamila);
  const answer = phone.holdStores();
  phone.cut('ScreenDataSetGetPostById');
  phone.open({ PostId: await idOf('Printers krijgen een update') });
  // The attachments have been answered, so they are not what the refusal below is about.
  await until(() => phone.timesAnswered('GetAttachments'), 1);
  await place(jamila);
  await until(phone.message, 'Het bericht is nog niet geladen. Probeer het zo nog eens.');
  answer();
  await until(() => form().fields[0], 'Printers krijgen een update');
  expect(document.querySelector<HTMLTextAreaElement>('#PostMessageTextArea')!.placeholder).toBe('');
  expect(texts('h1')).toEqual(['Bericht plaatsen op newsfeed']);
  await place(jamila);
  await hasLeft();
});

test('who changes the audience leaves the channels of a store where they do not work', async () => {
  const writer = await writersPhone(server, sanne);
  const first = writer.open();
  await type('TextArea_Title', 'Voor twee winkels');
  // Sanne shares with a channel in each of the two stores.
  await choose('Zichtbaar voor', 'Kanalen', 'VORA Zeist', 'VORA Utrecht');
  await place(sanne);
  await hasLeft();
  first.end();

  navigateTo.mockClear();
  const PostId = await idOf('Voor twee winkels');
  (await writersPhone(server, jamila)).open({ PostId });
  // Jamila adds a channel of Utrecht, and the one of Zeist has to survive her change.
  await choose('Zichtbaar voor', 'Kanaal Wonen');
  await tap('Wijzig bericht');
  await hasLeft();
  const named = (await audienceOf([PostId])).map((one) => one.PostSharingEntityId);
  const channels = await Conversation.rows((q) => q.where('Id', 'in', named));
  // Two channels of Utrecht, hers and the one from sanne, and the one of Zeist that was there.
  expect(channels.map(({ StoreId }) => StoreId).sort()).toEqual([utrecht, utrecht, zeist]);
});

test('a store is not taken for the channel of its number, and a channel is named with its store', async () => {
  const phone = await writersPhone(server, sanne);
  const first = phone.open();
  await type('TextArea_Title', 'Eén kanaal');
  // Stores and channels are numbered apart from each other, so a chosen store and a channel can
  // have the same number. Choosing stores first would show any mix-up once the choice moves to
  // channels.
  await choose('Zichtbaar voor', 'Utrecht', 'Amersfoort', 'Zeist');
  await choose('Zichtbaar voor', 'Kanalen', 'VORA Zeist');
  const named = 'Kanaal Verlichting (VORA Zeist Slotlaan)';
  expect(form().choices[0]).toBe(named);
  await place(sanne);
  await hasLeft();
  const PostId = await idOf('Eén kanaal');
  const { Id } = await Conversation.firstOrEmpty((q) => q.where('StoreId', '=', zeist));
  // One entry only: nothing of the three stores is left, and the identifier is that of the
  // channel.
  expect(await audienceOf([PostId])).toMatchObject([
    { PostSharingOptionId: PostSharingOption.conversation, PostSharingEntityId: Id },
  ]);
  first.end();
  phone.open({ PostId });
  // The reopened post gets this name from the server, and it must equal the one the form made
  // itself.
  await until(() => form().choices[0], named);
});
