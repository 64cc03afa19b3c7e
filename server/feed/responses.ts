// Comments on posts, and likes: "Vorjes".
import { PostCommentStrRec, PostLikeStrRec } from '#app/feed/Feed_MCS/shownRecords';
import { OS_KOVA_Admin } from '#app/libraries/DOvuri_Lib/roles';
import { Refusal } from '../core/actions';
import { transaction } from '../core/database';
import { featureCodes, notToBeDisturbed } from '../core/doNotDisturb';
import { type Actor, momentOf } from '../users/actor';
import { nameIn, peopleBy } from '../users/people';
import { photoAddresses } from '../users/photos';
import { isUserOnline } from '../users/presence';
import { rolesOf } from '../users/roles';
import { colleaguesAmong, storeFor } from '../users/stores';
import { type Alert, tellAbout } from './pushes';
import { findPost, postFor, readerOf, storesOfPost, storesShowing } from './readers';
import { type Post, PostComment, PostLike } from './tables';

/**
 * The store is what the phone asks for. It is not stored unchecked: responding decides under which
 * store a response is filed.
 */
interface Place {
  PostId: number;
  StoreId: number;
}

/** The post, with the store of it under which a response is filed: the writer's own where that is one. */
async function responding(actor: Actor, { PostId, StoreId }: Place) {
  // Refuses who cannot read the post, so the code after it, here and in the callers, may take
  // reading rights for granted.
  const post = await postFor(actor.userId, PostId);
  // The 0 holds only where the actor brings no storeId, because the spread comes after it.
  const own = await storeFor({ storeId: 0, ...actor }, StoreId);
  const showing = await storesShowing(actor.userId, post);
  if (showing.includes(own)) return { post, StoreId: own };
  // With showing [4, 7] and own 9 the response is filed under 4. If no store shows the post to
  // this user, its first store is taken, so a post must stand in at least one.
  return { post, StoreId: showing[0] ?? (await storesOfPost(PostId))[0].StoreId };
}

/** The author reads about it; for everybody else an open screen follows. */
async function tellAuthor(
  kind: 'feed_PostLike' | 'feedPostComment_Create',
  post: Post,
  { userId }: Actor,
  textFrom: (name: string) => string,
) {
  // Who responds to a post of their own gets no text, but tellAbout still runs so that open
  // screens follow.
  const alert: Alert = {
    to: (reader) => reader.userId === post.CreatedBy && reader.userId !== userId,
    featureCode: featureCodes.FeedPostReaction_FeatureCode,
    Title: post.Title || 'Je bericht',
    Text: textFrom(nameIn(await peopleBy([userId]), userId)),
  };
  await tellAbout(kind, post, alert);
}

// comments

export async function addComment(
  actor: Actor,
  { Text, GUID = '', ...place }: Place & { Text: string; GUID?: string },
) {
  // The trimmed text serves the check alone; what is stored keeps its spaces.
  if (!Text.trim()) throw new Refusal('Typ eerst een reactie.');
  const { post, StoreId } = await responding(actor, place);
  // Serves twice: as the condition that finds an earlier sending and as the core of the new
  // record, so the two cannot drift apart.
  const own = { PostId: post.Id, CreatedBy: actor.userId, GUID };
  // Looking and writing share one transaction, so that two sendings of one comment do not both
  // find nothing. Without a GUID the look is skipped; otherwise a second comment without one would
  // pass for a repeat.
  const isNew = await transaction(async (within) => {
    // the answer got lost and the writer sent it again
    if (GUID && (await PostComment.count((q) => q.where((eb) => eb.and(own)), within))) return false;
    await PostComment.create(PostComment.rec({ ...own, StoreId, Text, CreatedOn: momentOf(actor) }), within);
    return true;
  });
  // Told after the transaction, so that nobody hears of a comment that was not stored. The push
  // has at most 200 characters of the text; the comment itself is stored whole.
  if (isNew)
    await tellAuthor('feedPostComment_Create', post, actor, (name) => `${name}: ${Text.slice(0, 200)}`);
}

/**
 * The role alone is not enough: one of the administrator's places must be a store of the post.
 */
async function isAdminOf(userId: number, { Id }: Post): Promise<boolean> {
  if (!(await rolesOf(userId))?.includes(OS_KOVA_Admin.identity)) return false;
  const { places } = await readerOf(userId);
  return (await storesOfPost(Id)).some(({ StoreId }) => places.some((place) => place.StoreId === StoreId));
}

/** One's own, and for an administrator of a store of the post those of others. */
export async function deleteComment({ userId }: Actor, Id: number) {
  const comment = await PostComment.first((q) => q.where('Id', '=', Id));
  // Already deleted, for instance by someone else a moment ago: the wish is fulfilled, so there is
  // no error.
  if (!comment) return;
  // Comes before the check of ownership, so even one's own comment can be deleted only while the
  // post can be read.
  const post = await postFor(userId, comment.PostId);
  if (comment.CreatedBy !== userId && !(await isAdminOf(userId, post)))
    throw new Refusal('Je kunt alleen je eigen reacties verwijderen.');
  // When two people delete at once, the one whose call removed the row sends the event.
  if (await PostComment.delete({ Id })) await tellAbout('feedPostComment_Delete', post);
}

/** The newest ones, in the order in which they were written. */
export async function commentsOf(
  userId: number,
  PostId: number,
  atMost: number,
): Promise<PostCommentStrRec[]> {
  if (!(await findPost(userId, PostId))) return [];
  // Sorted backwards so that the limit keeps the newest, then reversed for reading: of comments 1
  // to 5 with atMost 2 it fetches 5 and 4 and answers 4 and 5. Id decides between equal times, and
  // a negative limit becomes 0.
  const newest = await PostComment.rows((q) =>
    q
      .where('PostId', '=', PostId)
      .orderBy('CreatedOn', 'desc')
      .orderBy('Id', 'desc')
      .limit(Math.max(atMost, 0)),
  );
  const people = await peopleBy(newest.map(({ CreatedBy }) => CreatedBy));
  // The GUID goes back to the writer alone, whose phone can match the comment with the one it
  // sent.
  return newest.reverse().map((comment) =>
    PostCommentStrRec({
      PostCommentId: comment.Id,
      User_Name: nameIn(people, comment.CreatedBy),
      PostComment_Text: comment.Text,
      PostComment_CreatedOn: comment.CreatedOn,
      IsOwnComment: comment.CreatedBy === userId,
      GUID: comment.CreatedBy === userId ? comment.GUID : '',
    }),
  );
}

// likes

/** Answers the like's identifier; a second like of the same user is the first one. */
export async function likePost(actor: Actor, place: Place): Promise<number> {
  const { post, StoreId } = await responding(actor, place);
  const like = { PostId: post.Id, StoreId, CreatedBy: actor.userId, CreatedOn: momentOf(actor) };
  // The search and the creation form one transaction, so two taps at once end in one like. The
  // search leaves out the store: a user has one like per post, wherever it was given.
  const { Id, isNew } = await transaction(async (within) => {
    const former = await PostLike.first(
      (q) => q.where('PostId', '=', post.Id).where('CreatedBy', '=', actor.userId),
      within,
    );
    return { isNew: !former, Id: former?.Id ?? (await PostLike.create(PostLike.rec(like), within)) };
  });
  if (isNew) await tellAuthor('feed_PostLike', post, actor, (name) => `${name} geeft je een Vorje.`);
  return Id;
}

export async function unlikePost({ userId }: Actor, Id: number, PostId: number) {
  // All three must match, so the like of another user, or one under another post, stays without an
  // error.
  const deleted = await PostLike.delete({ Id, PostId, CreatedBy: userId });
  // If nothing was deleted this is falsy and no event goes out; the same holds when the user can
  // no longer see the post.
  const post = deleted && (await findPost(userId, PostId));
  if (post) await tellAbout('feed_PostLike', post);
}

/**
 * A post that the user cannot see looks like one without likes. An identifier of 0 means that the
 * user has not liked it.
 */
export async function likesOf(userId: number, PostId: number) {
  const seen = await findPost(userId, PostId);
  const likes = seen ? await PostLike.rows((q) => q.where('PostId', '=', PostId)) : [];
  const own = likes.find(({ CreatedBy }) => CreatedBy === userId);
  return { NumberOfLikes: likes.length, LikedByCurrentUser_PostLikeId: own?.Id ?? 0 };
}

/** What stands under a post in the feed. */
export async function countsOf(userId: number, PostId: number) {
  const seen = await findPost(userId, PostId);
  const NumberOfComments = seen ? await PostComment.count((q) => q.where('PostId', '=', PostId)) : 0;
  return { ...(await likesOf(userId, PostId)), NumberOfComments };
}

/** Who likes a post, the latest first. */
export async function likersOf(userId: number, PostId: number): Promise<PostLikeStrRec[]> {
  const post = await findPost(userId, PostId);
  if (!post) return [];
  const likes = await PostLike.rows((q) => q.where('PostId', '=', PostId).orderBy('Id', 'desc'));
  // This order, the latest like first, carries through to the answer: the lookups below are keyed
  // by user and Promise.all keeps positions.
  const ids = likes.map(({ CreatedBy }) => CreatedBy);
  const people = await peopleBy(ids);
  const photos = await photoAddresses(ids);
  // Presence and do-not-disturb are looked up for colleagues alone; for other likers both come out
  // as false.
  const colleagues = await colleaguesAmong(userId, ids);
  const muted = await notToBeDisturbed(colleagues, featureCodes.ALL_FeatureCode);
  return Promise.all(
    ids.map(async (id) =>
      PostLikeStrRec({
        UserId: id,
        User_Name: nameIn(people, id),
        UserAvatarUrl: photos.get(id),
        PostTypeId: post.PostTypeId,
        DepartmentChannels: people.get(id)?.DepartmentChannels,
        IsUserOnline: colleagues.includes(id) && (await isUserOnline(id)),
        IsUserDND: muted.has(id),
      }),
    ),
  );
}
