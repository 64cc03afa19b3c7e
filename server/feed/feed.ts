// The feed as a user reads it: page by page, and one post with all that belongs to it.
import type { AttachmentStrRec } from '#app/feed/Feed_MCS/records';
import type { PostAttachmentRec, PostSharingRec } from '#app/feed/Feed_MCS/serverRecords';
import { PostStr_DetailsRec, PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import {
  FeedViewType,
  PostAttachmentType,
  PostSharingOption,
  PostSharingStatus,
  PostType,
} from '#app/feed/Feed_MCS/staticLists';
import { type DateTime, isNullDateTime, now, nullDateTime } from '#app/platform';
import { nameIn, peopleBy } from '../chat/people';
import type { Caller } from '../core/actions';
import { joined, queryOver } from '../core/database';
import { addressOf } from '../core/files';
import { photoAddresses } from '../users/photos';
import { storeFor } from '../users/stores';
import { attachmentsOf } from './attachments';
import { nameEntries } from './audience';
import { linkIn, youtubePlayer } from './links';
import { audienceOf, findPost, isShownNow, maySee, type Reader, readerOf } from './readers';
import { Post, PostComment, PostLike, PostStore } from './tables';

const { waitingToBePosted, posted, markedAsRead, deleted } = PostSharingStatus;

interface Place {
  post: Post;
  /** How the store has it; empty in the list of those who write for all stores. */
  here: PostStore;
  audience: PostSharingRec[];
}
const orderOf = ({ post, here }: Place): DateTime => (here.PostId ? here.OrderDateTime : post.VisibleFrom);

const batch = 50;
/** What may stand in a view of a store's feed, newest first, with whom it is for. */
async function* places(reader: Reader, StoreId: number, view: number, before: DateTime) {
  const isForStore = view === FeedViewType.storeFeed;
  for (let skipped = 0; ; skipped += batch) {
    const rows = await joined({ Post, PostStore }, (db) => {
      const order = db.fn.coalesce('PostStore.OrderDateTime', 'Post.VisibleFrom');
      let query = db
        .selectFrom('Post')
        .leftJoin('PostStore', (join) =>
          join.onRef('PostStore.PostId', '=', 'Post.Id').on('PostStore.StoreId', '=', StoreId),
        )
        .where('Post.IsDraft', '=', false)
        .where((eb) => eb.or([eb('VisibleTo', '=', nullDateTime), eb('VisibleTo', '>', now())]))
        .orderBy(order, 'desc')
        .orderBy('Post.Id', 'desc')
        .limit(batch)
        .offset(skipped);
      if (!isNullDateTime(before)) query = query.where(order, '<', before);
      if (isForStore) return query.where('PostStore.PostSharingStatusId', '=', posted);
      query = query.where('Post.PostTypeId', '!=', PostType.storeInternal);
      return reader.isICT ? query : query.where('PostStore.PostSharingStatusId', '!=', deleted);
    });
    const audience = await audienceOf(rows.map((row) => row.Post.Id));
    for (const { Post: post, PostStore: here } of rows)
      yield { post, here, audience: audience.filter(({ PostId }) => PostId === post.Id) };
    if (rows.length < batch) return;
  }
}

interface Request {
  StoreId: number;
  FeedViewTypeId: number;
  /** The order date-time of the last post that the phone has; the null date asks for the newest. */
  MaximumUpdatedOn: DateTime;
  AmountPosts?: number;
}

export async function feedPage(
  caller: Pick<Caller, 'userId' | 'storeId'>,
  { StoreId: wanted, FeedViewTypeId, MaximumUpdatedOn, AmountPosts = 10 }: Request,
) {
  const StoreId = await storeFor(caller, wanted);
  const reader = await readerOf(caller.userId);
  const page: Place[] = [];
  let MoreOnServer = false;
  for await (const place of places(reader, StoreId, FeedViewTypeId, MaximumUpdatedOn)) {
    const { post, here, audience } = place;
    if (!maySee(reader, post, audience, here.PostId ? [here] : [])) continue;
    // the next page begins behind a date-time: posts that share it stay together
    MoreOnServer = page.length >= AmountPosts && orderOf(place) !== orderOf(page[page.length - 1]);
    if (MoreOnServer) break;
    page.push(place);
  }
  return { SessionUserPostsStrList: await shown(caller.userId, page), MoreOnServer };
}

// as the records show them

/** Counts the rows of each post. */
async function countsOf(table: typeof PostLike | typeof PostComment, postIds: number[]) {
  const counts = await queryOver({ table: table as typeof PostLike })
    .selectFrom(table.tableName as 'PostLike')
    .where('PostId', 'in', postIds)
    .groupBy('PostId')
    .select((eb) => ['PostId', eb.fn.countAll<number>().as('count')])
    .execute();
  return new Map(counts.map(({ PostId, count }) => [PostId, count]));
}

async function detailsOf(userId: number, places: Pick<Place, 'post' | 'audience'>[]) {
  const ids = places.map(({ post }) => post.Id);
  const authors = places.map(({ post }) => post.CreatedBy);
  const people = await peopleBy(authors);
  const photos = await photoAddresses(authors);
  const likes = await countsOf(PostLike, ids);
  const comments = await countsOf(PostComment, ids);
  const own = await PostLike.rows((q) => q.where('PostId', 'in', ids).where('CreatedBy', '=', userId));
  const nameOf = await nameEntries(places.flatMap(({ audience }) => audience));
  return places.map(({ post, audience }) => {
    const options = [...new Set(audience.map((entry) => entry.PostSharingOptionId))];
    const named = (...wanted: number[]) =>
      audience
        .filter((entry) => wanted.includes(entry.PostSharingOptionId))
        .map(nameOf)
        .join(', ');
    return PostStr_DetailsRec({
      Post_Id: post.Id,
      Post_Title: post.Title,
      Post_Text: post.Text,
      Post_ContentTypeId: post.PostContentTypeId,
      PostTypeId: post.PostTypeId,
      Post_NumberOfLikes: likes.get(post.Id),
      Post_NumberOfComments: comments.get(post.Id),
      Post_CreatedOn: post.CreatedOn,
      Post_UpdatedOn: post.UpdatedOn,
      Post_VisibleFrom: post.VisibleFrom,
      User_Id: post.CreatedBy,
      User_Name: nameIn(people, post.CreatedBy),
      UserAvatar_BinaryURL: photos.get(post.CreatedBy),
      PostLike_IdOfUserInSession: own.find(({ PostId }) => PostId === post.Id)?.Id,
      PostSharing_OptionId: options[0],
      PostSharing_OptionId_2: options[1],
      PostSharing_Roles: named(PostSharingOption.role),
      PostSharing_Channels: named(PostSharingOption.conversation, PostSharingOption.department),
    });
  });
}

async function shown(userId: number, places: Place[]): Promise<PostStr_ForSessionUserRec[]> {
  const details = await detailsOf(userId, places);
  const sent = places.filter(({ post }) => post.PostTypeId === PostType.iCTCommunication);
  const stores = await PostStore.rows((q) =>
    q.where(
      'PostId',
      'in',
      sent.map(({ post }) => post.Id),
    ),
  );
  return places.map((place, i) => {
    const { post, here } = place;
    const count = (...statuses: number[]) =>
      stores.filter((row) => row.PostId === post.Id && statuses.includes(row.PostSharingStatusId)).length;
    return PostStr_ForSessionUserRec({
      ...details[i],
      Post_VisibleTo: post.VisibleTo,
      Post_OrderDateTime: orderOf(place),
      PostSharingStatusId: sent.includes(place) ? here.PostSharingStatusId : 0,
      NumberOfStoresSelection: count(waitingToBePosted, posted, markedAsRead),
      NumberOfTimesPosted: count(posted),
      NumberOfTimesMarkedAsRead: count(markedAsRead),
    });
  });
}

/** One post; with null dates when there is none for this user. */
export async function postDetails(userId: number, PostId: number): Promise<PostStr_DetailsRec> {
  const post = await findPost(userId, PostId);
  if (!post || post.IsDraft) return PostStr_DetailsRec();
  return (await detailsOf(userId, [{ post, audience: await audienceOf([PostId]) }]))[0];
}

/** How many ICT posts the store has not handled yet, of those that the user sees. */
export async function countWaitingPosts(caller: Pick<Caller, 'userId' | 'storeId'>, wanted: number) {
  const StoreId = await storeFor(caller, wanted);
  const reader = await readerOf(caller.userId);
  const rows = await joined({ Post, PostStore }, (db) =>
    db
      .selectFrom('PostStore')
      .innerJoin('Post', 'Post.Id', 'PostStore.PostId')
      .where('PostStore.StoreId', '=', StoreId)
      .where('PostStore.PostSharingStatusId', '=', waitingToBePosted),
  );
  const audience = await audienceOf(rows.map((row) => row.Post.Id));
  return rows.filter(
    (row) =>
      isShownNow(row.Post) &&
      maySee(
        reader,
        row.Post,
        audience.filter(({ PostId }) => PostId === row.Post.Id),
        [row.PostStore],
      ),
  ).length;
}

const { image, file: document, video } = PostAttachmentType;

export const shownAttachment = ({
  FileId,
  SmallFileId,
  FileName,
  MimeType,
  Size,
}: PostAttachmentRec): AttachmentStrRec => ({
  URL: addressOf({ Id: FileId, Name: FileName }),
  LQURL: SmallFileId && addressOf({ Id: SmallFileId, Name: FileName }),
  FileName,
  MimeType,
  Size,
});

/** What hangs on a post, and the address in its text. */
export async function contentOf(userId: number, PostId: number) {
  const post = await findPost(userId, PostId);
  const attachments = post ? await attachmentsOf(PostId) : [];
  const ofType = (type: number) => attachments.filter((one) => one.PostAttachmentTypeId === type);
  const link = linkIn(post?.Text ?? '');
  const YoutubeEmbedUrl = youtubePlayer(link);
  return {
    ImageStrList: ofType(image).map(shownAttachment),
    FileStrList: ofType(document).map(shownAttachment),
    YoutubeEmbedUrl,
    Link_Url: YoutubeEmbedUrl ? '' : link,
    VideoIdentifier: ofType(video)[0]?.FileId ?? '',
  };
}
