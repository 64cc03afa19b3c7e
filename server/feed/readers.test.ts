// Who sees a post, who hears of it, and under which store a response stands.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { storeRequests } from '#app/feed/Feed_MCS/audience';
import { StoreStrRec } from '#app/feed/Feed_MCS/records';
import { FeedViewType, PostSharingOption, PostSharingStatus } from '#app/feed/Feed_MCS/staticLists';
import { Conversation } from '../chat/tables';
import { startTestServer } from '../core/testing';
import { demoDepartments, demoStores, demoUsers } from '../users/demo';
import { UserStore } from '../users/tables';
import '../features';
import { postDetails } from './details';
import { countWaitingPosts } from './feed';
import { addComment, commentsOf, deleteComment, likePost } from './responses';
import { handleForStore } from './stores';
import { PostComment, PostLike } from './tables';
import { at, entry, feedPhone, feedPushes, idOf, makeDemo, type Phone, titles, written } from './testing';

/**
 * The demo data is laid once, before the first test. What a test writes or changes is still there
 * for the next, so each one works with post titles of its own.
 */
const server = startTestServer();
afterAll(server.close);
beforeAll(makeDemo);
const phoneOf = (userId: number) => feedPhone(server, userId);

const { utrecht, amersfoort, zeist } = demoStores;
const { sanne, jamila, daan, emre, naomi, ruben, mila } = demoUsers;
const { store, conversation, department } = PostSharingOption;

/** What a phone heard since the last time: the store, and the text unless it was silent. */
function heard(phone: Phone) {
  const pushes = feedPushes(phone).map(([, , StoreId, text]) => [Number(StoreId), text]);
  // Emptied in place, so that the next call reports just what came after this one. Some tests call
  // it for this alone, to drop what their own preparations caused.
  phone.pushes.length = 0;
  return pushes;
}

test('an ICT post is for the managers until it is placed, and then for its audience too', async () => {
  const [writer, manager, meant] = [await phoneOf(ruben), await phoneOf(jamila), await phoneOf(mila)];
  const post = written('Nieuwe dimmers', {}, [entry(department, demoDepartments.verlichting)]);
  const sendTo = (...ids: number[]) => {
    const chosen = ids.map((StoreId) => StoreStrRec({ StoreId }));
    post.Post.PostSharingRequestsList = storeRequests('SelectedStores', chosen, 0);
    return writer.app.CreateOrUpdatePost_Communication_Wrapper(post);
  };
  // The post waits in Zeist alone, so Jamila, who decides for Utrecht, hears nothing yet.
  await sendTo(zeist);
  expect(heard(manager)).toEqual([]);
  await sendTo(zeist, utrecht);
  // The same save once more: a store that already had the post must not be alerted again. Jamila
  // ends up with one alert for Utrecht, and Mila with none while it waits there.
  await sendTo(zeist, utrecht);
  expect([heard(manager), heard(meant)]).toEqual([[[utrecht, 'Nieuwe dimmers']], []]);

  const PostId = await idOf('Nieuwe dimmers');
  // The list and the details have to agree for each person: Post_Id is 0 for somebody who may not
  // see the post. Daan is asked as well and belongs in none of the expected answers.
  async function readers() {
    const found = [];
    for (const userId of [jamila, naomi, mila, daan]) {
      const isListed = (await titles(userId, FeedViewType.communicationFeed)).includes('Nieuwe dimmers');
      expect((await postDetails(userId, PostId)).Post_Id > 0).toBe(isListed);
      if (isListed) found.push(userId);
    }
    return found;
  }
  expect(await readers()).toEqual([jamila, naomi]);
  expect(await countWaitingPosts(at(mila), 0)).toBe(0);
  // The text is that of the refusal in postFor: a post that still waits cannot be answered by its
  // audience.
  await expect(likePost(at(mila), { PostId, StoreId: utrecht })).rejects.toThrow('niet meer beschikbaar');

  const handle = (status: number) => handleForStore(at(jamila), { PostId, StoreId: utrecht, status });
  // Marking as read is not placing. Beyond managers, the ICT role and the author, seesIn asks for
  // the status posted, so Mila still sees and hears nothing.
  await handle(PostSharingStatus.markedAsRead);
  expect([await readers(), heard(meant)]).toEqual([[jamila, naomi], []]);
  // Now the department in the audience counts for Utrecht. Mila's push has no text: it is silent
  // and only brings her screen up to date.
  await handle(PostSharingStatus.posted);
  expect([await readers(), heard(meant)]).toEqual([[jamila, naomi, mila], [[utrecht, '']]]);
  expect((await postDetails(sanne, PostId)).Post_Id).toBe(0); // her department in Zeist, where it still waits
});

test('a response is heard in every store of the post, and stands under one of them', async () => {
  const writer = await phoneOf(sanne);
  await writer.app.CreateOrUpdatePost_Wrapper(
    written('Twee winkels', {}, [entry(store, utrecht), entry(store, zeist)]),
  );
  const PostId = await idOf('Twee winkels');
  heard(writer);
  await likePost(at(daan), { PostId, StoreId: utrecht });
  // Sanne works in both stores but is alerted once: tellAbout remembers whom it has shown the
  // text, and sends a silent push for the second store.
  expect(heard(writer)).toEqual([
    [utrecht, 'Daan Visser geeft je een Vorje.'],
    [zeist, ''],
  ]);

  // The post is not in Amersfoort, though Sanne may respond while she is there, because she sees
  // it through her other stores.
  const elsewhere = { PostId, StoreId: amersfoort };
  const likeId = await likePost(at(sanne, amersfoort), elsewhere);
  await addComment(at(sanne, amersfoort), { ...elsewhere, Text: 'Uit Amersfoort' });
  await addComment(at(sanne, zeist), { PostId, StoreId: zeist, Text: 'Uit Zeist' });
  const comments = await PostComment.rows((q) => q.where('PostId', '=', PostId).orderBy('Id'));
  const like = await PostLike.first((q) => q.where('Id', '=', likeId));
  // The like and the first comment, both made from Amersfoort, stand under Utrecht; the one from
  // Zeist keeps Zeist. Sorting the comments by Id makes this order certain.
  expect([like, ...comments].map((one) => one?.StoreId)).toEqual([utrecht, utrecht, zeist]);
  for (const { Id } of comments) await deleteComment(at(naomi), Id); // the administrator of Utrecht
  expect(await commentsOf(sanne, PostId, 9)).toEqual([]);
});

test('a tapped notification finds the store of a post for one channel', async () => {
  const channel = await Conversation.first((q) =>
    q.where('StoreId', '=', utrecht).where('DepartmentId', '=', demoDepartments.wonen),
  );
  // The audience names a channel and no store, so isMeant lets in just the members of that channel
  // who work in the store.
  await (await phoneOf(daan)).app.CreateOrUpdatePost_Wrapper(
    written('Alleen Wonen', {}, [entry(conversation, channel!.Id)]),
  );
  const storesFor = async (userId: number) => {
    const { app } = await server.person(userId, () => import('#app/home/Velaro/serverActions'));
    return (await app.Post_GetStoresLevelSharingForUserInSession({ PostId: await idOf('Alleen Wonen') }))
      .StoreIdList;
  };
  // Sanne has other stores too, but gets only the one where the post is. Emre may not see the post
  // and gets an empty list, not an error.
  expect([await storesFor(sanne), await storesFor(emre)]).toEqual([[utrecht], []]);
});

test('only the ICT role learns what each store did', async () => {
  // No test here writes this post: it has to come from the demo data, and the count of four below
  // depends on that.
  const PostId = await idOf('Nieuwe handscanners');
  const ask = async (userId: number) => {
    const { app } = await server.person(userId, () => import('#app/feed/Feed_MCW/stores/serverActions'));
    return app.GetPostSharingsByStatus({ PostId });
  };
  expect((await ask(ruben)).List).toHaveLength(4);
  // Being a manager is not enough, and the answer is an error rather than an empty list.
  await expect(ask(jamila)).rejects.toThrow('role required');
});

test('an author who has left the store neither reads nor hears what follows', async () => {
  const writer = await phoneOf(emre);
  await writer.app.CreateOrUpdatePost_Wrapper(written('Tot ziens'));
  const PostId = await idOf('Tot ziens');
  // He moves after posting and is not moved back, so a test added below would find him in Zeist.
  await UserStore.update({ StoreId: zeist }, { UserId: emre });
  heard(writer);
  await addComment(at(daan), { PostId, StoreId: utrecht, Text: 'De nieuwe code is 1234' });
  // seesIn asks for a place in the store before it looks at who wrote the post. Emre has none left
  // in a store of this post, so being its author no longer helps him.
  expect([heard(writer), await commentsOf(emre, PostId, 9)]).toEqual([[], []]);
  expect((await postDetails(emre, PostId)).Post_Id).toBe(0);
});
