// Writing posts: what is saved, what is refused, and what a broken connection may not do.
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { wholeStoreChoice } from '#app/feed/Feed_MCS/audience';
import { PostEditAttachmentRec, PostVideoAttachmentRec } from '#app/feed/Feed_MCS/records';
import {
  FeedViewType,
  PostAttachmentType,
  PostSharingOption,
  PostType,
} from '#app/feed/Feed_MCS/staticLists';
import { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { nullDateTime } from '#app/platform';
import { findFile } from '../core/files';
import { startTestServer } from '../core/testing';
import { doHourlyWork } from '../core/upkeep';
import { uploadDemoVideo } from '../media/demo';
import { setVideoSharing } from '../media/videoSharing';
import { demoStores, demoUsers } from '../users/demo';
import { UserStore } from '../users/tables';
import '../features';
import { attachmentsOf, dropUpload, parkUpload } from './attachments';
import { contentOf, postDetails } from './details';
import { attachmentsToEdit, postToEdit, takeOutAttachment } from './editing';
import { removePost } from './posts';
import { Post, PostSharing } from './tables';
import { at, entry, feedPhone, feedPushes, idOf, makeDemo, type Phone, titles, written } from './testing';

// the media service and its client have tests of their own
const upload = vi.hoisted(() => vi.fn());
// Vitest lifts this call above the imports, so the factory can use `upload` only because
// `vi.hoisted` lifts that as well.
vi.mock('#app/media/AzureMediaServices_IS/upload', () => ({ UploadVideoBinaryToAzure: upload }));

/**
 * One server and one database serve all the tests here, and nothing is reset in between. Posts are
 * found by title, so a title can be used again only if its earlier post was removed or never
 * saved.
 */
const server = startTestServer();
afterAll(server.close);
beforeAll(makeDemo);
/**
 * Each call asks for a phone of its own, so one person can have two at the same time.
 */
const phoneOf = (userId: number) => feedPhone(server, userId);

const picture = await readFile(new URL('../demo/art/demo-1.jpg', import.meta.url));
const { utrecht, bilthoven, zeist } = demoStores;
const { sanne, jamila, daan, emre, mila, lin } = demoUsers;
const { storeFeed } = FeedViewType;
const { store } = PostSharingOption;

// Follows one post all the way: a parked picture, the save, the pushes, the feeds, access to the
// files, and then a correction by somebody else.
test('a post goes from its writer to the others in the store', async () => {
  const [writer, reader] = [await phoneOf(emre), await phoneOf(jamila)];
  const post = written('Kussens op kleur');
  // The file is parked under the GUID of the post's session before there is a post. The save then
  // names it by the id that parking gave.
  const about = { SessionGUID: post.GUID, BinaryData: picture, FileName: 'kussens.jpg' };
  const TemporaryBlobId = await parkUpload(at(emre), {
    ...about,
    AttachmentTypeId: PostAttachmentType.image,
  });
  // The second entry is the editor's place for adding a picture. It travels along in the list but
  // is not kept: the post ends up with one picture.
  const ImageList = [
    PostEditAttachmentRec({ TemporaryBlobId }),
    PostEditAttachmentRec({ IsAddAttachment: true }),
  ];
  const saved = await writer.app.CreateOrUpdatePost_Wrapper({ ...post, ImageList, IsToSendFeed: true });
  expect(saved).toEqual({ Success: true, ErrorMessage: '' });

  const id = await idOf('Kussens op kleur');
  // The reader's push carries the title. The writer gets the same push silently, which
  // `feedPushes` shows as an empty text.
  expect(feedPushes(reader)).toEqual([['feed_PostCreate', `${id}`, `${utrecht}`, 'Kussens op kleur']]);
  expect(feedPushes(writer)).toEqual([['feed_PostCreate', `${id}`, `${utrecht}`, '']]);
  expect(reader.pushes[0].Deeplink).toBe(`/Velaro/PushNotificationBroker?PostId=${id}`);
  expect((await titles(jamila))[0]).toBe('Kussens op kleur');
  expect(await titles(sanne, storeFeed, zeist)).not.toContain('Kussens op kleur');
  expect(await reader.app.Post_GetStoresLevelSharingForUserInSession({ PostId: id })).toEqual({
    StoreIdList: [utrecht],
  });

  const { ImageStrList } = await contentOf(jamila, id);
  const asking = (userId: number) => ({ userId }) as Parameters<typeof findFile>[1];
  // Knowing an address is not enough: both sizes of the picture are refused to somebody with whom
  // the post is not shared.
  for (const address of [ImageStrList[0].URL, ImageStrList[0].LQURL]) {
    expect((await findFile(address, asking(jamila))).Name).toBe('kussens.jpg');
    await expect(findFile(address, asking(lin))).rejects.toThrow('niet met je gedeeld');
  }
  // Asking for the details of a post that is not shared gives an empty record and no error, hence
  // the null date.
  expect((await postDetails(lin, id)).Post_CreatedOn).toBe(nullDateTime);

  // a manager corrects it; the writer's colleagues cannot
  const edited = (await postToEdit(at(jamila), id)).Post;
  // `correct` holds this same object, so the manager and, further on, the colleague send exactly
  // the same change. Only who sends it makes the difference.
  edited.Post.Title = 'Kussens op kleur en maat';
  const correct = { Post: edited, StoreId: utrecht };
  expect((await reader.app.CreateOrUpdatePost_Wrapper(correct)).Success).toBe(true);
  // The new title is there, but the name is still that of the first writer and not of the manager
  // who saved last.
  expect(await postDetails(emre, id)).toMatchObject({
    Post_Title: edited.Post.Title,
    User_Name: 'Emre Yildiz',
  });
  expect((await (await phoneOf(daan)).app.CreateOrUpdatePost_Wrapper(correct)).ErrorMessage).toBe(
    'Je mag dit bericht niet wijzigen.',
  );
  // The correction came without an image list, and that does not take pictures away.
  expect((await contentOf(emre, id)).ImageStrList.length).toBe(1);
});

// Three saves under one GUID have to end as one post with one picture, even when two of them
// overlap.
test('a post that is sent again is the same post', async () => {
  const { app } = await phoneOf(emre);
  const post = written('Twee keer verstuurd');
  const about = { SessionGUID: post.GUID, BinaryData: picture, FileName: 'a.jpg' };
  const TemporaryBlobId = await parkUpload(at(emre), {
    ...about,
    AttachmentTypeId: PostAttachmentType.image,
  });
  const save = (Text: string) => {
    post.Post.Post.Text = Text;
    return app.CreateOrUpdatePost_Wrapper({
      ...post,
      ImageList: [PostEditAttachmentRec({ TemporaryBlobId })],
    });
  };
  // The first two run at the same time. The third starts after both have been answered, so its
  // text is the one that must remain.
  const answers = [...(await Promise.all([save('een'), save('twee')])), await save('drie')];
  expect(answers.map(({ Success }) => Success)).toEqual([true, true, true]);
  const made = await Post.rows((q) => q.where('Title', '=', 'Twee keer verstuurd'));
  expect(made.map(({ Text }) => Text)).toEqual(['drie']);
  expect((await attachmentsOf(made[0].Id)).length).toBe(1);

  // no answer came, so for the writer the picture is still a new one
  await dropUpload(at(emre), TemporaryBlobId, post.GUID);
  // The saves above had already made the upload an attachment of the post. Dropping it under the
  // same session has to reach that one too, once this save comes.
  await app.CreateOrUpdatePost_Wrapper(post);
  expect(await attachmentsOf(made[0].Id)).toEqual([]);
});

test('a save that a dead line brings late undoes neither a later one nor a deletion', async () => {
  const { app, unsteady } = await phoneOf(emre);
  const post = written('Eerst zo');
  const late: (() => void)[] = [];
  // Holds back the first two requests and keeps a function to let each go. Later requests and all
  // answers pass at once.
  unsteady((_, what) =>
    what === 'request' && late.length < 2
      ? new Promise((go) => late.push(() => go(true)))
      : Promise.resolve(true),
  );
  const given = [app.CreateOrUpdatePost_Wrapper(post), app.CreateOrUpdatePost_Wrapper(post)];
  // The title may change only when both old saves are under way; otherwise they could leave with
  // the new one.
  await vi.waitFor(() => expect(late.length).toBe(2));
  post.Post.Post.Title = 'Dan zo';
  await app.CreateOrUpdatePost_Wrapper(post);
  // The older save now arrives after the newer one was kept, and may not put the old title back.
  late[0]();
  await given[0];
  expect([await idOf('Eerst zo'), await idOf('Dan zo')]).toEqual([0, expect.any(Number)]);
  await removePost(at(emre), await idOf('Dan zo'));
  // The second arrives after the deletion. Its GUID no longer has a post, yet it may not be taken
  // for a new one.
  late[1]();
  await given[1];
  expect([await idOf('Eerst zo'), await idOf('Dan zo')]).toEqual([0, 0]);
});

test('a change does not bring back a post that is being deleted', async () => {
  const [writer, manager] = [await phoneOf(emre), await phoneOf(jamila)];
  await writer.app.CreateOrUpdatePost_Wrapper(written('Toch niet'));
  const id = await idOf('Toch niet');
  const { Post: edited } = await postToEdit(at(jamila), id);
  // Both are under way together, and the manager's copy was read before the deletion. Simply
  // writing that copy would bring the post back, so the manager has to hear that it is gone.
  const [{ ErrorMessage }] = await Promise.all([
    manager.app.CreateOrUpdatePost_Wrapper({ Post: edited, StoreId: utrecht }),
    removePost(at(emre), id),
  ]);
  expect(ErrorMessage).toMatch('intussen verwijderd');
  expect(await idOf('Toch niet')).toBe(0);
});

// Parking, dropping and taking out belong to an editing session. They change the post only when a
// save with the GUID of that session comes.
test('attachments come and go with the save of their session', async () => {
  const { app } = await phoneOf(emre);
  await app.CreateOrUpdatePost_Wrapper(written('Met bijlagen'));
  const id = await idOf('Met bijlagen');
  // Stands for opening the editor: the post with its GUID, and the lists of attachments that are
  // loaded beside it.
  const open = async () => ({
    ...(await postToEdit(at(emre), id)),
    ...(await attachmentsToEdit(at(emre), id)),
  });
  const park = (SessionGUID: string) =>
    parkUpload(at(emre), {
      ...{ SessionGUID, BinaryData: picture, FileName: 'b.jpg' },
      AttachmentTypeId: PostAttachmentType.image,
    });
  const first = await open();
  const [later, dropped, kept] = [await park(first.GUID), await park(first.GUID), await park(first.GUID)];
  await dropUpload(at(emre), dropped, first.GUID);
  // The list runs against the order of parking: `later` was parked first but stands second. The
  // order found afterwards can therefore come only from the list. A parked file keeps its id when
  // it becomes an attachment.
  const ImageList = [kept, later].map((TemporaryBlobId) => PostEditAttachmentRec({ TemporaryBlobId }));
  const added = { ...first, StoreId: utrecht, ImageList };
  expect((await app.CreateOrUpdatePost_Wrapper(added)).Success).toBe(true);
  const [stored, second] = await attachmentsOf(id);
  expect([stored.Id, second.Id]).toEqual([kept, later]); // as the editor showed them
  // The details bring the content along, and it must equal what is given when the content is asked
  // for by itself.
  expect((await postDetails(emre, id)).Post_Content).toEqual(await contentOf(emre, id));

  const left = await open();
  expect(left.ImageList).toMatchObject([
    { PostAttachmentId: stored.Id },
    { PostAttachmentId: second.Id },
    { IsAddAttachment: true },
  ]);
  // This only notes the wish under the session of `left`. Both pictures are still there after the
  // save of another session, and go with the save that carries `left.GUID`.
  for (const { Id } of [stored, second]) await takeOutAttachment(at(emre), Id, left.GUID);
  // another session, whose lists did not load, takes nothing out
  await app.CreateOrUpdatePost_Wrapper({ Post: first.Post, GUID: 'another', StoreId: utrecht });
  expect(await attachmentsOf(id)).toHaveLength(2);
  await app.CreateOrUpdatePost_Wrapper({ Post: left.Post, GUID: left.GUID, StoreId: utrecht });
  expect(await attachmentsOf(id)).toEqual([]);
  // The stored file goes together with its attachment, so even the writer can no longer fetch it.
  await expect(findFile(stored.FileId, { userId: emre } as never)).rejects.toThrow();

  // These uploads were parked under the GUID of the first session, so a save under another one
  // cannot claim them.
  const stranger = { ...added, GUID: 'a stranger’s' };
  expect((await app.CreateOrUpdatePost_Wrapper(stranger)).ErrorMessage).toMatch('verlopen');
  await expect(takeOutAttachment(at(mila), stored.Id, 'x')).rejects.toThrow();
});

test('a video stands in its post, however often that is saved', async () => {
  const { app, offline } = await phoneOf(emre);
  // The upload always succeeds here, so what can go wrong in this test is the check of the text or
  // the connection.
  upload.mockResolvedValue({ Result: true, ErrorMessage: '' });
  const FileName = '5_26122026100000.mp4';
  await uploadDemoVideo(emre, FileName);
  const setting = { Code: 'KOVAVIDEOTRANSFNAME', TextValue: 'VelaroHls' };
  await app.LocalGeneralSetting.create(LocalGeneralSettingRec({ Id: 1, ...setting }));
  const VideoAttachment = PostVideoAttachmentRec({
    FileContent: new Blob(['film']),
    FileName,
    MimeType: 'video/mp4',
  });
  // Begins without a title, so the first save is refused. The same object, with the same GUID and
  // video, is then used for the failed save and for both that succeed.
  const post = { ...written(''), VideoAttachment };
  const save = () => app.CreateOrUpdatePost_Wrapper(post);
  expect((await save()).ErrorMessage).toBe('Vul een titel of een tekst in.');
  post.Post.Post.Title = 'Filmpje';
  // A save that fails on the connection must leave the video fit to be sent again.
  offline(true);
  expect((await save()).Success).toBe(false);
  offline(false);
  for (let i = 0; i < 2; i++) expect(await save()).toEqual({ Success: true, ErrorMessage: '' });

  const id = await idOf('Filmpje');
  const { VideoIdentifier } = await contentOf(mila, id);
  expect(VideoIdentifier).not.toBe('');
  const { Post: edited } = await postToEdit(at(emre), id);
  const { Video } = await attachmentsToEdit(at(emre), id);
  // Sends the video back as the editor received it, without a new film; the post must keep the
  // identifier it had.
  await app.CreateOrUpdatePost_Wrapper({ Post: edited, VideoAttachment: Video });
  expect((await contentOf(mila, id)).VideoIdentifier).toBe(VideoIdentifier);
  // Leaving the video out does remove it, unlike pictures, which stay when their list is missing.
  await app.CreateOrUpdatePost_Wrapper({ Post: edited });
  expect((await contentOf(mila, id)).VideoIdentifier).toBe('');
});

test('the phone says why a post was not saved', async () => {
  const { app, offline } = await phoneOf(emre);
  const texts = { GENERICCOMMERRORMSG: 'Geen verbinding.', GENERICERRORMESSAGE: 'Er ging iets mis.' };
  // The texts are put on the phone itself, with the ids 1 and 2, because without a connection it
  // cannot ask for them.
  for (const [i, [Code, TextValue]] of Object.entries(texts).entries())
    await app.LocalGeneralSetting.create(LocalGeneralSettingRec({ Id: i + 1, Code, TextValue }));
  offline(true);
  const save = app.CreateOrUpdatePost_Wrapper(written('Onderweg'));
  expect(await save).toEqual({ Success: false, ErrorMessage: 'Geen verbinding.' });
  offline(false);
  // The cast gets a store that is no number past the type check. That fails for another reason
  // than the connection, and so gives the other text.
  const broken = { ...written('Kapot'), StoreId: 'x' as never };
  expect(await app.CreateOrUpdatePost_Wrapper(broken)).toEqual({
    Success: false,
    ErrorMessage: 'Er ging iets mis.',
  });

  const lists = { ImageList: [], FileList: [] };
  // Asks the check by itself, without saving anything.
  const check = (post: ReturnType<typeof written>) => app.Post_Validate({ Post: post.Post, ...lists });
  expect(check(written('Goed'))).toEqual({ Result: true, ErrorMessage: '' });
  expect(check(written('Voor niemand', {}, [])).ErrorMessage).toBe('Kies wie het bericht mag zien.');
  // A draft may be unfinished: a title of one space and an empty audience both pass when `IsDraft`
  // is set.
  expect(check(written(' ', { IsDraft: true }, [])).Result).toBe(true);
});

// Each row gives the end of the test's name, the writer, the post and a piece of the expected
// message. The post is a function, so it is built inside its test. A store can be wrong in two
// ways: as the one written from, or as one named in the audience.
test.each<[string, number, () => Parameters<Phone['app']['CreateOrUpdatePost_Wrapper']>[0], string]>([
  ['in a store of others', emre, () => written('x', {}, undefined, zeist), 'Je kunt een bericht alleen'],
  [
    'with a store of others',
    emre,
    () => written('x', {}, [entry(store, zeist)]),
    'Je kunt een bericht alleen',
  ],
  ['with nothing known', emre, () => written('x', {}, [entry(9, 1)]), 'Je kunt een bericht alleen'],
  [
    'where none may be written',
    sanne,
    () => written('x', {}, undefined, bilthoven),
    'In deze winkel kun je geen',
  ],
  [
    'by way of another store',
    sanne,
    () => written('x', {}, [entry(store, bilthoven)], utrecht),
    'In deze winkel kun je geen',
  ],
  ['that is gone', emre, () => written('x', { Id: 9999 }), 'intussen verwijderd'],
  [
    'that ended before it began',
    emre,
    () => written('x', { VisibleTo: '2020-01-01T00:00:00.000Z' }),
    'Kies een einde',
  ],
])('nobody saves a post %s', async (_, userId, post, text) => {
  // A refusal comes back as an answer with a message; the wrapper does not throw it.
  const { Success, ErrorMessage } = await (await phoneOf(userId)).app.CreateOrUpdatePost_Wrapper(post());
  expect([Success, ErrorMessage]).toEqual([false, expect.stringContaining(text)]);
});

test('a store that a post names thousands of times takes nobody their feed', async () => {
  const { app } = await phoneOf(emre);
  // The 3000 entries are all the same, and one row is what may be left of them.
  await app.CreateOrUpdatePost_Wrapper(written('Vaak', {}, Array(3000).fill(entry(store, utrecht))));
  const PostId = await idOf('Vaak');
  const entries = () => PostSharing.rows((q) => q.where('PostId', '=', PostId));
  const [once] = await entries();
  expect(await entries()).toHaveLength(1);
  // as it was kept before
  await PostSharing.createOrUpdateAll(Array(40_000).fill({ ...once, Id: 0 }));
  expect(await titles(daan)).toContain('Vaak');
  await doHourlyWork();
  // The hourly work clears the copies and leaves the first row as it was, with its own id.
  expect(await entries()).toEqual([once]);

  // thousands of stores that there are not would do the same
  const ict = await phoneOf(demoUsers.ruben);
  // Entries that differ cannot be merged as equal ones are, so a store that does not exist has to
  // be refused.
  const nowhere = written('Nergens', {}, [entry(store, 9999)]);
  expect((await ict.app.CreateOrUpdatePost_Communication_Wrapper(nowhere)).Success).toBe(false);
});

test('nobody without a store leaves files for a post', async () => {
  // The refusal comes when the file is parked, before any post is there to judge.
  const file = { SessionGUID: 'x', BinaryData: picture, FileName: 'a.jpg', AttachmentTypeId: 1 };
  await expect(parkUpload({ userId: 999 }, file)).rejects.toThrow('werkt niet in een winkel');
});

test('a later change brings a post into no store that takes none', async () => {
  const { app } = await phoneOf(sanne);
  const post = written('Voor iedereen');
  await app.CreateOrUpdatePost_Wrapper(post);
  // The post object still has no id of its own; its GUID makes the next saves changes of the post
  // that was just placed. Such a change gets the same check of stores as a new post.
  post.Post.PostSharingStrList = [entry(store, utrecht), entry(store, bilthoven)];
  expect((await app.CreateOrUpdatePost_Wrapper(post)).ErrorMessage).toMatch('kun je geen berichten plaatsen');
  post.Post.PostSharingStrList = [entry(store, utrecht), entry(store, zeist)];
  // The refused save leaves nothing behind that hinders this one, and the post comes on top in the
  // store that was added.
  expect((await app.CreateOrUpdatePost_Wrapper(post)).Success).toBe(true);
  expect((await titles(sanne, storeFeed, zeist))[0]).toBe('Voor iedereen');
});

test('everybody has one draft, and nobody else sees it', async () => {
  const [writer, other] = [await phoneOf(mila), await phoneOf(jamila)];
  // Gives the id of the draft, or 0 when there is none.
  const draft = () => writer.app.Wrapper_GetDraftPostByUserId(mila);
  const save = (post: ReturnType<typeof written>, IsDraftPost: boolean) =>
    writer.app.CreateOrUpdatePost_Wrapper({ ...post, IsDraftPost });
  expect(await draft()).toBe(0);
  const first = written('Eerste idee', {}, []);
  // Sending the same draft twice counts as one, since the GUID is the same. A draft from another
  // session is refused below.
  for (let i = 0; i < 2; i++) expect((await save(first, true)).Success).toBe(true); // the answer may have got lost
  const id = await draft();
  const second = written('Tweede idee');
  expect((await save(second, true)).ErrorMessage).toMatch('Je hebt al een ander concept.');
  // Placing a second post is allowed while a draft is kept, and leaves that draft alone.
  expect((await save(second, false)).Success).toBe(true);
  expect([await draft(), await idOf('Eerste idee')]).toEqual([id, id]);

  // Asking with the writer's id does not help: the answer depends on who asks.
  expect(await other.app.Wrapper_GetDraftPostByUserId(mila)).toBe(0);
  expect((await postDetails(jamila, id)).Post_Id).toBe(0);
  await expect(postToEdit(at(jamila), id)).rejects.toThrow('niet meer beschikbaar');
  await other.app.Wrapper_DeleteDraftPost(id);
  expect(other.app.messageShown()).toBe('Dit is geen concept van jou.');

  const { Post: edited, GUID } = await postToEdit(at(mila), id);
  // The draft was kept for nobody, which is fine until it is placed. The next line chooses the
  // whole store, and then the same save succeeds.
  expect((await save({ Post: edited, GUID, StoreId: utrecht }, false)).ErrorMessage).toMatch('Kies wie');
  Object.assign(edited, wholeStoreChoice({ StoreId: utrecht, PostId: id }));
  expect((await save({ Post: edited, GUID, StoreId: utrecht }, false)).Success).toBe(true);
  expect((await titles(jamila))[0]).toBe('Eerste idee');
  expect(await draft()).toBe(0);
  // Placing goes one way: a post that others can read does not become a draft again.
  expect((await save({ Post: edited, GUID, StoreId: utrecht }, true)).ErrorMessage).toMatch('al geplaatst');

  await save(written('Derde idee', {}, []), true);
  const third = await draft();
  // The second deletion finds nothing and still gives no message, so a repeat after a lost answer
  // does no harm.
  for (let i = 0; i < 2; i++) await writer.app.Wrapper_DeleteDraftPost(third);
  expect([await draft(), writer.app.messageShown()]).toEqual([0, '']);
  await writer.app.Wrapper_DeleteDraftPost(id);
  expect(writer.app.messageShown()).toBe(
    'Dit bericht is al geplaatst. Je kunt het in het nieuws verwijderen.',
  );
});

// Sets two phones of one writer against each other. The text written last must survive late saves,
// repeated saves and late deletions, while a draft that was thrown away must stay away.
test('what somebody writes on two phones is not lost, whatever a dead line brings late', async () => {
  const [one, two] = [await phoneOf(mila), await phoneOf(mila)];
  // Gives undefined when the post is gone, so comparing the text also shows that it is still
  // there.
  const textOf = async (id: number) => (await Post.first((q) => q.where('Id', '=', id)))?.Text;
  const keep = ({ app }: typeof one, post: Parameters<typeof app.CreateOrUpdatePost_Wrapper>[0]) =>
    app.CreateOrUpdatePost_Wrapper({ ...post, IsDraftPost: true });
  /** What this phone asks next, or the named action, arrives when the test says so. */
  function delay({ unsteady }: typeof one, action = '') {
    let arrive = () => {};
    const held = new Promise<boolean>((go) => (arrive = () => go(true)));
    // Answers pass at once, and so do requests for other actions. Every path ends with the empty
    // string, so without a named action all requests are held.
    unsteady(async (path, what) => what === 'answer' || !path.endsWith(action) || held);
    return () => {
      // The line is mended before the held request goes, so what the phone asks next is no longer
      // delayed.
      unsteady(async () => true);
      arrive();
    };
  }

  const few = written('Een paar woorden');
  let arrive = delay(one);
  const late = keep(one, few);
  const first = written('Lang concept', { Text: 'Alles' });
  await keep(two, first);
  const id = await two.app.Wrapper_GetDraftPostByUserId(mila);
  // The other phone has kept a draft in the meantime, so this late one is refused and does not
  // replace it.
  arrive();
  expect((await late).Success).toBe(false);
  // This phone never received an id, so it passes 0 and names its draft by the session. The long
  // draft belongs to another session and stays.
  await one.app.Wrapper_DeleteDraftPost(0, { GUID: few.GUID, CreatedOn: nullDateTime });
  expect([await idOf('Een paar woorden'), await textOf(id)]).toEqual([0, 'Alles']);

  // Both are opened from the same text. Once `newer` is kept, `old` is behind and may not write
  // over it.
  const [old, newer] = [await postToEdit(at(mila), id), await postToEdit(at(mila), id)];
  newer.Post.Post.Text = 'Alles, en meer';
  for (let i = 0; i < 2; i++) {
    expect((await keep(two, newer)).Success).toBe(true);
    // The hourly work runs four times in all between these saves. What the server needs to
    // recognise a repeat or an outdated session has to outlive that.
    for (let hour = 0; hour < 2; hour++) await doHourlyWork();
  }
  expect((await keep(one, old)).ErrorMessage).toMatch('ergens anders al verder geschreven');
  // it never heard that this was kept: placed from there it would be there twice
  for (const save of [keep(one, first), one.app.CreateOrUpdatePost_Wrapper(first)])
    expect((await save).ErrorMessage).toMatch('ergens anders al');
  // Tries both ways to delete from a phone that is behind: by session alone, and by id with the
  // session that read the older text. Neither may take away what was written since.
  await one.app.Wrapper_DeleteDraftPost(0, { GUID: first.GUID, CreatedOn: nullDateTime });
  await one.app.Wrapper_DeleteDraftPost(id, { GUID: old.GUID, CreatedOn: old.Post.Post.CreatedOn });
  expect([await textOf(id), one.app.messageShown()]).toEqual([
    'Alles, en meer',
    expect.stringContaining('blijft staan'),
  ]);
  // Without a session named, the deletion does go through.
  await two.app.Wrapper_DeleteDraftPost(id);

  // the phone asks again for a lost answer, and that arrives when the draft is open once more
  let isLost = false;
  // The first request passes and its answer is lost, which sets `isLost`. When the phone asks
  // again, that request is held and `again` yields the function that lets it go; its answer then
  // passes.
  const again = new Promise<() => void>((isSent) =>
    one.unsteady(async (_, what) => {
      if (isLost) return what === 'answer' || new Promise((go) => isSent(() => go(true)));
      isLost = what === 'answer';
      return !isLost;
    }),
  );
  const kept = keep(one, written('Onderweg'));
  // Waits until the repeat is really under way, so that the draft is opened between the two
  // requests.
  arrive = await again;
  const reopened = await postToEdit(at(mila), await idOf('Onderweg'));
  arrive();
  // The late repeat is answered as a success, but may not take the draft back from the session
  // that opened it since.
  expect([await kept, await keep(two, reopened)]).toMatchObject([{ Success: true }, { Success: true }]);
  one.unsteady(async () => true);
  await two.app.Wrapper_DeleteDraftPost(await idOf('Onderweg'));

  arrive = delay(one);
  const dropped = written('Toch niet');
  const tooLate = keep(one, dropped);
  // The deletion arrives before the draft itself. The server has to remember that this session was
  // thrown away, or the late save would still make the draft.
  await two.app.Wrapper_DeleteDraftPost(0, { GUID: dropped.GUID, CreatedOn: nullDateTime });
  arrive();
  await tooLate;
  expect(await idOf('Toch niet')).toBe(0);

  // it seemed that this could not be deleted, so its writer kept it
  await keep(one, written('Toch wel'));
  const wanted = await postToEdit(at(mila), await idOf('Toch wel'));
  const { Id, CreatedOn } = wanted.Post.Post;
  // Holds back only the deletion, so the save that is asked after it overtakes it.
  arrive = delay(one, 'Post_DeleteDraft');
  const deletion = one.app.Wrapper_DeleteDraftPost(Id, { GUID: wanted.GUID, CreatedOn });
  await keep(one, wanted);
  // The deletion names the right session and the right draft, but was asked before the last save,
  // and so may no longer remove it.
  arrive();
  await deletion;
  expect(await idOf('Toch wel')).toBe(Id);
});

test('a draft brings its writer back into no store that they have left, and can still be placed', async () => {
  const { app } = await phoneOf(sanne);
  const stores = [demoStores.amersfoort, zeist];
  const draft = written(
    'Nog voor Amersfoort',
    {},
    stores.map((id) => entry(store, id)),
    demoStores.amersfoort,
  );
  // Gives the message alone, so '' means that the save succeeded.
  const save = async (post: typeof draft, IsDraftPost: boolean) =>
    (await app.CreateOrUpdatePost_Wrapper({ ...post, IsDraftPost })).ErrorMessage;
  const dropDraft = async () => app.Wrapper_DeleteDraftPost(await app.Wrapper_GetDraftPostByUserId(sanne));
  await dropDraft(); // the demonstration's
  // A store where nothing may be placed can still be used for a draft, since nobody else sees
  // that. It is dropped again to make room for the next one.
  expect(await save(written('Waar nu niets mag', {}, undefined, bilthoven), true)).toBe('');
  await dropDraft();
  // she has left it while she wrote
  await UserStore.delete({ UserId: sanne, StoreId: demoStores.amersfoort });
  // Keeping the draft still works, also a second time, though it names a store she has left.
  // Placing it as it stands is refused.
  expect(await save(draft, true)).toBe('');
  expect(await save(draft, true)).toBe('');
  expect(await save(draft, false)).toContain('je eigen winkels');

  const opened = await postToEdit(at(sanne), await idOf('Nog voor Amersfoort'));
  // Opening the draft leaves out the store she no longer works in, so only Zeist remains in its
  // audience.
  expect(opened.Post.PostSharingStrList).toMatchObject([{ PostSharingEntityId: zeist }]);
  // also from a phone that does not know yet that she has left
  expect(await save({ ...draft, ...opened }, false)).toBe('');
  const placed = await Post.first((q) => q.where('Title', '=', 'Nog voor Amersfoort'));
  // The placed post gets a store where she does work, in place of the one that the phone sent.
  expect(placed?.StoreId).toBe(utrecht);
});

test('a post is judged by the stores in which it stands', async () => {
  const { app } = await phoneOf(sanne);
  // Written from Utrecht but shown in Zeist alone, so that the two stores can be told apart in
  // what follows.
  await app.CreateOrUpdatePost_Wrapper(written('Alleen Zeist', {}, [entry(store, zeist)], utrecht));
  const id = await idOf('Alleen Zeist');
  await expect(removePost(at(jamila), id)).rejects.toThrow('niet wijzigen');
  // From here on Peter works in Zeist and Sanne does not. This is not undone, so tests added below
  // will find it this way.
  await UserStore.update({ StoreId: zeist }, { UserId: demoUsers.peter });
  await UserStore.delete({ UserId: sanne, StoreId: zeist });
  // Having written the post is not enough once she no longer works in the store where it stands.
  await expect(removePost(at(sanne), id)).rejects.toThrow('niet wijzigen');
  await removePost(at(demoUsers.peter, zeist), id);
  expect(await idOf('Alleen Zeist')).toBe(0);
});

// Each writer sends the type that belongs to the other, so the right type in the database cannot
// come from the request. The first column is also the title by which the post is found.
test.each([
  ['ICT', demoUsers.ruben, PostType.headquarterCommunication, PostType.iCTCommunication],
  ['head office', demoUsers.lotte, PostType.iCTCommunication, PostType.headquarterCommunication],
])('the role decides the type of what %s writes', async (title, userId, PostTypeId, type) => {
  const { app } = await phoneOf(userId);
  await app.CreateOrUpdatePost_Communication_Wrapper(written(title, { PostTypeId }));
  expect((await Post.first((q) => q.where('Title', '=', title)))?.PostTypeId).toBe(type);
});

test('no new video comes into a store that shares none', async () => {
  await setVideoSharing(utrecht, false);
  const VideoAttachment = PostVideoAttachmentRec({ FileName: 'film.mp4' });
  const { app } = await phoneOf(emre);
  const { ErrorMessage } = await app.CreateOrUpdatePost_Wrapper({ ...written('Film'), VideoAttachment });
  // Sharing is switched on again before the check, so that a failed check does not leave the store
  // without videos.
  await setVideoSharing(utrecht, true);
  expect(ErrorMessage).toMatch("geen video's");
});
