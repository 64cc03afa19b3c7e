// Several people with phones of their own read posts and answer them.
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { storeRequests } from '#app/feed/Feed_MCS/audience';
import { postDate } from '#app/feed/Feed_MCS/postRules';
import { type PostSharingStrRec, StoreStrRec } from '#app/feed/Feed_MCS/records';
import {
  FeedSetting,
  FeedViewType,
  PostSharingOption,
  PostSharingStatus,
} from '#app/feed/Feed_MCS/staticLists';
import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { Conversation } from '../chat/tables';
import { callerOf, cookieName } from '../core/sessions';
import { startTestServer } from '../core/testing';
import { demoDepartments, demoStores, demoUsers } from '../users/demo';
import '../features';
import { postDetails } from './details';
import { changeFeedSetting } from './features';
import { countWaitingPosts, feedPage } from './feed';
import { addPoll, answerPoll, pollOf } from './polls';
import { removePost } from './posts';
import { addComment, commentsOf, deleteComment, likePost, likersOf, likesOf, unlikePost } from './responses';
import { handleForStore, storeStatusesOf } from './stores';
import { at, entry, feedPhone, feedPushes, firstPage, idOf, makeDemo, titles, written } from './testing';

/**
 * One server and one set of demonstration data serve the whole file. Posts made by an earlier test
 * stay in the feeds of later ones, so each test writes its posts under titles of its own.
 */
const server = startTestServer();
afterAll(server.close);
beforeAll(makeDemo);
const phoneOf = (userId: number) => feedPhone(server, userId);

const { utrecht, amersfoort, zeist } = demoStores;
const { sanne, jamila, daan, peter, emre, lotte, naomi, ruben, mila, lin } = demoUsers;
const { communicationFeed, storeFeed } = FeedViewType;
const { store, conversation, role, department } = PostSharingOption;
const { waitingToBePosted, posted, markedAsRead, deleted } = PostSharingStatus;

test('the demonstration fills both views, page by page', async () => {
  const seen = [];
  // Pages of 4 are smaller than the 15 posts expected in total, so the loop has to follow the
  // cursor several times.
  let request = { ...firstPage, AmountPosts: 4 };
  for (let more = true; more; ) {
    const { SessionUserPostsStrList: page, MoreOnServer } = await feedPage(at(sanne), request);
    seen.push(...page);
    // The cursor is the order date of the last card on the page. A page without cards would make
    // this line throw, so MoreOnServer may be true only when another card follows.
    request = { ...request, MaximumUpdatedOn: page[page.length - 1].Post_OrderDateTime };
    more = MoreOnServer;
  }
  const order = seen.map(({ Post_OrderDateTime }) => Post_OrderDateTime);
  // Sorting a copy matters: sort and reverse work in place, and on the array itself the comparison
  // would hold for any order.
  expect(order).toEqual([...order].sort().reverse());
  // Distinct identifiers are counted, so a post skipped between two pages lowers the number.
  expect(new Set(seen.map(({ Post_Id }) => Post_Id)).size).toBe(15);
  expect(seen[0]).toMatchObject({
    User_Name: 'Jamila Bakkali',
    Post_Title: 'Zo staat het woonplein erbij',
    Post_NumberOfLikes: 7,
    Post_NumberOfComments: 2,
  });
  expect((await titles(jamila, communicationFeed)).slice(0, 2)).toEqual([
    'Nieuwe handscanners',
    'Kassa’s dinsdag later aan',
  ]);
  // The ICT test further down builds on these two: it counts 3 while its own post waits, and 2
  // again once that is placed.
  expect(await countWaitingPosts(at(jamila), 0)).toBe(2);
});

test('only those whom it names see a post', async () => {
  const channel = await Conversation.first((q) =>
    q.where('StoreId', '=', utrecht).where('DepartmentId', '=', demoDepartments.kassa),
  );
  // The identifier of the role as an audience entry names it; the details below show it as
  // 'Leidinggevenden'.
  const managers = 2;
  const { app } = await phoneOf(emre);
  // Writes a post as emre and answers which of five people find it in their feed, in the order of
  // the people list.
  const readersOf = async (title: string, audience: PostSharingStrRec[]) => {
    await app.CreateOrUpdatePost_Wrapper(written(title, {}, audience));
    const id = await idOf(title);
    const people = [jamila, daan, peter, emre, mila];
    const seen = [];
    for (const userId of people) {
      const isInFeed = (await titles(userId)).includes(title);
      // Feed and details must agree for each person: for a post that someone may not see,
      // postDetails answers with Post_Id 0 instead of failing.
      expect((await postDetails(userId, id)).Post_Id > 0).toBe(isInFeed);
      if (isInFeed) seen.push(userId);
    }
    return seen;
  };
  // A channel entry does not open the post to the rest of the store: jamila manages Utrecht and
  // still does not see it.
  expect(await readersOf('Kassakanaal', [entry(conversation, channel!.Id)])).toEqual([peter, emre]);
  // A store entry and a role entry narrow each other. Of the five, jamila and peter pass as
  // managers of Utrecht, while emre sees the post as its writer.
  expect(await readersOf('Leidinggevenden', [entry(store, utrecht), entry(role, managers)])).toEqual([
    jamila,
    peter,
    emre, // wrote it
  ]);
  // The two kinds of entry come back in separate fields, first the store and then the role, with
  // the role's name already looked up.
  expect(await postDetails(jamila, await idOf('Leidinggevenden'))).toMatchObject({
    PostSharing_OptionId: store,
    PostSharing_OptionId_2: role,
    PostSharing_Roles: 'Leidinggevenden',
  });
  // Neither a store nor a channel is named here; for such an audience storesNamedBy falls back to
  // the post's home store.
  const verlichting = [entry(department, demoDepartments.verlichting)];
  expect(await readersOf('Lampen', verlichting)).toEqual([emre, mila]);
});

test('a post for later shows when its time has come, and then tells its readers', async () => {
  const [writer, reader] = [await phoneOf(emre), await phoneOf(daan)];
  // The 700 ms must outlast the checks that follow, which expect the post to be hidden still, and
  // stay well under the 3000 ms that the push may take.
  const VisibleFrom = new Date(Date.now() + 700).toISOString();
  await writer.app.CreateOrUpdatePost_Wrapper({ ...written('Straks', { VisibleFrom }), IsToSendFeed: true });
  // The writer sees the post before its time, the reader does not.
  expect([await titles(daan), await titles(emre)].map((all) => all.includes('Straks'))).toEqual([
    false,
    true,
  ]);
  expect(reader.pushes).toEqual([]);
  // Retries until the push has come or 3 seconds have passed. The whole list is compared, so a
  // push with any other text fails too.
  await vi.waitFor(() => expect(reader.pushes.map(({ Text }) => Text)).toEqual(['Straks']), 3000);
  // A post for later is ordered by the moment from which it shows, not by that of writing, and so
  // it comes out on top.
  expect((await titles(daan))[0]).toBe('Straks');
});

test('an ICT post waits in each store until the store has handled it', async () => {
  const [writer, employee, manager] = [await phoneOf(ruben), await phoneOf(emre), await phoneOf(jamila)];
  // This one object is sent again and again with another choice of stores. The last sending
  // changes the post that is already there, as the statuses under the same PostId show.
  const post = written('Nieuwe printers');
  const choose = (...ids: number[]) => {
    const chosen = ids.map((StoreId) => StoreStrRec({ StoreId }));
    post.Post.PostSharingRequestsList = storeRequests('SelectedStores', chosen, 0);
    return writer.app.CreateOrUpdatePost_Communication_Wrapper(post);
  };
  // emre has neither of the two communication roles. Through the app a refusal arrives as
  // ErrorMessage; the direct calls further down throw it.
  expect((await employee.app.CreateOrUpdatePost_Communication_Wrapper(written('x'))).ErrorMessage).toBe(
    'Alleen ICT-communicatie en het hoofdkantoor mogen dit bericht plaatsen.',
  );
  expect((await choose()).ErrorMessage).toBe('Kies minstens één winkel.');
  await choose(utrecht, zeist);
  const PostId = await idOf('Nieuwe printers');
  expect(manager.pushes.at(-1)).toMatchObject({
    Title: 'Een bericht wacht op plaatsing',
    Deeplink: `/Velaro/PushNotificationBroker?PostId=${PostId}&IsWaiting=true`,
  });
  // Pairs of store and status, sorted by the store's name as storeStatusesOf does it.
  const statuses = async () =>
    (await storeStatusesOf(ruben, PostId)).map((row) => [row.StoreId, row.PostSharingStatusId]);
  expect(await statuses()).toEqual([
    [utrecht, waitingToBePosted],
    [zeist, waitingToBePosted],
  ]);
  // The two from the demonstration and this one.
  expect(await countWaitingPosts(at(jamila), utrecht)).toBe(3);
  expect(await titles(emre)).not.toContain('Nieuwe printers');
  expect(await titles(sanne, communicationFeed, amersfoort)).not.toContain('Nieuwe printers');

  // Utrecht is meant unless another store is given.
  const handle = (userId: number, status: number, StoreId = utrecht) =>
    handleForStore(at(userId), { PostId, StoreId, status });
  await expect(handle(emre, posted)).rejects.toThrow('Alleen een leidinggevende');
  // Managing one store gives no say in another: jamila manages Utrecht, not Zeist.
  await expect(handle(jamila, posted, zeist)).rejects.toThrow('Alleen een leidinggevende');
  // A store can choose between placing and having read; any other status is refused before rights
  // are looked at.
  await expect(handle(jamila, deleted)).rejects.toThrow();
  // Marked as read is no final state, so the next line can still place the post. Once placed, it
  // cannot go back.
  await handle(peter, markedAsRead);
  await handle(jamila, posted);
  // Placing what is already placed returns quietly, so two managers who tap at the same time do
  // not get an error.
  await handle(naomi, posted);
  await expect(handle(peter, markedAsRead)).rejects.toThrow('al geplaatst');
  // Placing gives the post a new order date in this store, which lifts it to the top of the
  // store's feed.
  expect((await titles(emre))[0]).toBe('Nieuwe printers');
  // the open post has the date of its card: here of placing, for ICT of writing
  for (const [userId, { app }, FeedViewTypeId] of [
    [emre, employee, storeFeed],
    [ruben, writer, communicationFeed],
  ] as const) {
    const [card] = (await feedPage(at(userId), { ...firstPage, FeedViewTypeId })).SessionUserPostsStrList;
    const { Post_Out } = await app.GetPostById({ PostId, StoreId: utrecht });
    expect(postDate(Post_Out)).toBe(card.Post_OrderDateTime);
  }
  expect(await countWaitingPosts(at(jamila), utrecht)).toBe(2);

  // Utrecht stays in the choice and keeps its status, Amersfoort starts waiting, and Zeist keeps
  // its row but as deleted.
  await choose(utrecht, amersfoort);
  expect(await statuses()).toEqual([
    [amersfoort, waitingToBePosted],
    [utrecht, posted],
    [zeist, deleted],
  ]);
  expect(await titles(sanne, communicationFeed, zeist)).not.toContain('Nieuwe printers');
  const [shown] = (await feedPage(at(ruben), { ...firstPage, FeedViewTypeId: communicationFeed }))
    .SessionUserPostsStrList;
  // Zeist no longer counts as selected, which leaves 2 stores, of which Utrecht alone has placed
  // the post.
  expect(shown).toMatchObject({ Post_Id: PostId, NumberOfStoresSelection: 2, NumberOfTimesPosted: 1 });
});

test('comments and likes count once and belong to their writers', async () => {
  const [writer, reader] = [await phoneOf(daan), await phoneOf(mila)];
  await writer.app.CreateOrUpdatePost_Wrapper(written('Wie helpt er?'));
  const PostId = await idOf('Wie helpt er?');
  const place = { PostId, StoreId: utrecht };
  // Drops the pushes about the new post itself. Setting the length empties the same arrays that
  // the phones go on filling.
  writer.pushes.length = reader.pushes.length = 0;

  // Sent at the same moment on purpose: both must answer with one identifier, and one like
  // remains.
  const likes = await Promise.all([likePost(at(mila), place), likePost(at(mila), place)]);
  expect(likes[0]).toBe(likes[1]);
  expect(await likesOf(mila, PostId)).toEqual({ NumberOfLikes: 1, LikedByCurrentUser_PostLikeId: likes[0] });
  expect(await likersOf(daan, PostId)).toMatchObject([
    { User_Name: 'Mila Bos', DepartmentChannels: 'Verlichting' },
  ]);
  // The third has the GUID of the first and is not stored again; the fourth has the same text
  // under a new GUID and counts. That makes three comments.
  for (const [userId, Text, GUID] of [
    [mila, 'Ja', 'a'],
    [jamila, 'Om tien uur?', 'b'],
    [mila, 'Ja', 'a'], // its answer got lost
    [mila, 'Ja', 'c'],
  ] as const)
    await addComment(at(userId), { ...place, Text, GUID });
  await expect(addComment(at(mila), { ...place, Text: ' ' })).rejects.toThrow('Typ eerst');
  // lin is no reader of this post, so it is refused as if it were gone.
  await expect(addComment(at(lin), { ...place, Text: 'Hoi' })).rejects.toThrow('niet meer beschikbaar');
  // Two likes and four sendings give the author four texts: one for the like and three for the
  // comments.
  expect(feedPushes(writer).map(([kind, , , text]) => [kind, text])).toEqual([
    ['feed_PostLike', 'Mila Bos geeft je een Vorje.'],
    ['feedPostComment_Create', 'Mila Bos: Ja'],
    ['feedPostComment_Create', 'Jamila Bakkali: Om tien uur?'],
    ['feedPostComment_Create', 'Mila Bos: Ja'],
  ]);
  // Other readers get the same events without a text, for their open screens.
  expect(feedPushes(reader).every(([, , , text]) => text === '')).toBe(true);

  // With a limit of 1 the newest comment comes back, the one with GUID 'c'.
  const [latest, ...more] = await commentsOf(daan, PostId, 1);
  expect([latest.PostComment_Text, latest.IsOwnComment, more.length]).toEqual(['Ja', false, 0]);
  // Having written the post gives no right over the comments of others.
  await expect(deleteComment(at(daan), latest.PostCommentId)).rejects.toThrow('eigen reacties');
  await deleteComment(at(naomi), latest.PostCommentId); // an administrator
  await deleteComment(at(mila), latest.PostCommentId); // too late, and no harm
  // The like is mila's, so nothing is deleted for daan and no error follows; the counts below
  // still show 1 like.
  await unlikePost(at(daan), likes[0], PostId);
  // Three comments less the one deleted.
  expect(await postDetails(mila, PostId)).toMatchObject({ Post_NumberOfComments: 2, Post_NumberOfLikes: 1 });
  await unlikePost(at(mila), likes[0], PostId);
  expect((await postDetails(mila, PostId)).PostLike_IdOfUserInSession).toBe(0);

  await expect(removePost(at(mila), PostId)).rejects.toThrow('niet wijzigen');
  await removePost(at(daan), PostId);
  expect([await commentsOf(daan, PostId, 9), (await postDetails(daan, PostId)).Post_Id]).toEqual([[], 0]);
});

test('an answer to a poll stands', async () => {
  const { app } = await phoneOf(peter);
  await app.CreateOrUpdatePost_Wrapper(written('Taart of koek?'));
  const PostId = await idOf('Taart of koek?');
  // The zeros are placeholders: addPoll numbers the options itself, from 1 in the order of the
  // list.
  const OptionsList = ['Taart', 'Koek'].map((Option) => ({ OptionId: 0, Option, Order: 0 }));
  await addPoll(at(peter), PostId, { Question: 'Wat wordt het?', OptionsList });
  const { Question, OptionsList: options } = await pollOf(lotte, PostId);
  expect(options.map(({ Option, Order, IsSelected }) => [Option, Order, IsSelected])).toEqual([
    ['Taart', 1, false],
    ['Koek', 2, false],
  ]);
  const answer = (OptionId: number) =>
    answerPoll(at(lotte), { PostId, QuestionId: Question.QuestionId, OptionId });
  await expect(answer(0)).rejects.toThrow('Kies eerst');
  // Sending the same answer twice is accepted, as after a lost reply; a different one afterwards
  // is refused.
  for (let i = 0; i < 2; i++) await answer(options[1].OptionId);
  await expect(answer(options[0].OptionId)).rejects.toThrow('al geantwoord');
  expect((await pollOf(lotte, PostId)).OptionsList.map(({ IsSelected }) => IsSelected)).toEqual([
    false,
    true,
  ]);
  // Who cannot see the post gets an empty poll instead of an error.
  expect((await pollOf(lin, PostId)).OptionsList).toEqual([]);
});

test('the phone knows where posts may be written, and hears when that changes', async () => {
  const phone = await phoneOf(sanne);
  const { app } = phone;
  const rows = async () =>
    (await app.LocalUserStoreFeedFeatures.rows((q) => q.orderBy('StoreId'))).map(
      (row) => row.IsPostCreationAvailable,
    );
  // A row for a store that the server does not list for sanne. The sync must remove it, or the
  // list below would have a fifth value.
  await app.LocalUserStoreFeedFeatures_CreateOrUpdateAll([{ StoreId: 99, IsPostCreationAvailable: true }]);
  await app.SyncUserStoreFeedFeatures();
  expect(await rows()).toEqual([true, true, false, true]);

  const change = { StoreId: zeist, FeedSettingId: FeedSetting.postCreation, Value: false };
  await changeFeedSetting(at(naomi), change);
  expect(feedPushes(phone)).toEqual([['feed_PostCreationConfigurationChange', '', `${zeist}`, '']]);
  // Does what the phone does when a push comes in. The store in it is zeist, the last of the four
  // values.
  const hear = (PushNotificationTypeId: number) =>
    app.ProcessNotification_PostCreationConfigurationChang({ PushNotificationTypeId, StoreId: zeist });
  // A push of another kind starts no sync: the server already says false for zeist, while the
  // phone still has true.
  await hear(PushNotificationType.feed_PostLike);
  expect(await rows()).toEqual([true, true, false, true]);
  phone.offline(true);
  // A sync that fails must leave the stored rows as they were, instead of emptying them first.
  await expect(hear(PushNotificationType.feed_PostCreationConfigurationChange)).rejects.toThrow();
  expect(await rows()).toEqual([true, true, false, true]);
  phone.offline(false);
  await hear(PushNotificationType.feed_PostCreationConfigurationChange);
  expect(await rows()).toEqual([true, true, false, false]);

  // the first answer is slow, and outdated when it comes
  const late = new Promise<boolean>((done) => setTimeout(done, 200, true));
  // The once-values go first: call 1 passes at once, call 2 waits 200 ms, and later calls pass at
  // once.
  const travel = vi.fn().mockResolvedValue(true).mockResolvedValueOnce(true).mockReturnValueOnce(late);
  phone.unsteady(travel);
  const first = app.SyncUserStoreFeedFeatures();
  // Two calls mean that the first sync has been to the server and its answer is held up. Changing
  // the setting any earlier would let it bring the new value.
  await vi.waitFor(() => expect(travel).toHaveBeenCalledTimes(2));
  await changeFeedSetting(at(naomi), { ...change, Value: true });
  // The second sync overtakes the first. If the late answer still overwrote the rows, the last
  // value would be false.
  await Promise.all([first, app.SyncUserStoreFeedFeatures()]);
  expect(await rows()).toEqual([true, true, false, true]);
});

test('texts of a post', async () => {
  const { app } = await phoneOf(emre);
  // The function is handed to map without its object, so it must work without this. The singular
  // goes with exactly 1, not with -1.
  expect([1, 0, 2, -1].map(app.Format_NumberComments)).toEqual([
    '1 reactie',
    '0 reacties',
    '2 reacties',
    '-1 reacties',
  ]);
  expect(await app.Format_AddHttptoURL('vora.test')).toBe('https://vora.test');
});

test('the photo beside a name is there for colleagues', async () => {
  let cookie = '';
  // Signing in hands over the session's token here, and the requests below send it as a cookie.
  const keep = (token?: string) => {
    cookie = `${cookieName}=${token}`;
  };
  await (await callerOf(undefined, keep)).signIn(daan);
  const { UserAvatar_BinaryURL } = await postDetails(daan, await idOf('Zo staat het woonplein erbij'));
  // The request is injected into the server without a network, so the path is enough.
  const url = new URL(UserAvatar_BinaryURL).pathname;
  const reply = await server.http.inject({ url, headers: { cookie } });
  expect([reply.statusCode, reply.headers['content-type']]).toEqual([200, 'image/jpeg']);
  // A JPEG file begins with these two bytes, so the body is a picture and not merely labelled as
  // one.
  expect(reply.rawPayload.subarray(0, 2)).toEqual(Buffer.from([0xff, 0xd8]));
  // The same address without the cookie is refused.
  expect((await server.http.inject({ url })).statusCode).toBe(401);
});
