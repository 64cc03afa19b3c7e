// Posts as the phone shows them.
import type { AttachmentStrRec } from '#app/feed/Feed_MCS/records';
import type { PostAttachmentRec, PostSharingRec } from '#app/feed/Feed_MCS/serverRecords';
import {
  PostContentRec,
  PostStr_DetailsRec,
  PostStr_ForSessionUserRec,
} from '#app/feed/Feed_MCS/shownRecords';
import {
  PostAttachmentType,
  PostContentType,
  PostSharingOption,
  PostSharingStatus,
  PostType,
} from '#app/feed/Feed_MCS/staticLists';
import type { DateTime } from '#app/platform';
import { queryOver } from '../core/database';
import { addressOf } from '../core/files';
import { nameIn, peopleBy } from '../users/people';
import { photoAddresses } from '../users/photos';
import { attachmentsOf } from './attachments';
import { nameEntries } from './audience';
import { linkIn, youtubePlayer } from './links';
import { pollInShort } from './polls';
import { audienceOf, findPost, readerOf, storesOfPost } from './readers';
import { type Post, PostComment, PostLike, PostStore } from './tables';

const { waitingToBePosted, posted, markedAsRead } = PostSharingStatus;

/** A post in a store's feed. */
export interface Place {
  post: Post;
  /** How the store has it; empty when it did not go there. */
  here: PostStore;
  audience: PostSharingRec[];
  /** By this the feed is ordered and paged. */
  order: DateTime;
}

/** Counts the rows of each post. */
async function countsOf(table: typeof PostLike | typeof PostComment, postIds: number[]) {
  // Likes and comments are both counted by their PostId column, so the casts let one query serve
  // the two tables. A post without rows is absent from the map, and its count is then undefined
  // rather than 0.
  const counts = await queryOver({ table: table as typeof PostLike })
    .selectFrom(table.tableName as 'PostLike')
    .where('PostId', 'in', postIds)
    .groupBy('PostId')
    .select((eb) => ['PostId', eb.fn.countAll<number>().as('count')])
    .execute();
  return new Map(counts.map(({ PostId, count }) => [PostId, count]));
}

/**
 * Collects what all the posts need in shared queries and only then builds the records, so a longer
 * feed does not mean more queries, except for the polls. The result has the order of places, on
 * which showPosts relies when it joins by index.
 */
async function detailsOf(userId: number, places: Pick<Place, 'post' | 'audience'>[]) {
  const ids = places.map(({ post }) => post.Id);
  const authors = places.map(({ post }) => post.CreatedBy);
  const people = await peopleBy(authors);
  const photos = await photoAddresses(authors);
  const likes = await countsOf(PostLike, ids);
  const comments = await countsOf(PostComment, ids);
  const own = await PostLike.rows((q) => q.where('PostId', 'in', ids).where('CreatedBy', '=', userId));
  const nameOf = await nameEntries(places.flatMap(({ audience }) => audience));
  const attachments = await attachmentsOf(ids);
  // A post that is no survey keeps an undefined entry, so that polls[i] belongs to the post at i.
  const polls = await Promise.all(
    places.map(({ post }) =>
      post.PostContentTypeId === PostContentType.survey ? pollInShort(userId, post.Id) : undefined,
    ),
  );
  return places.map(({ post, audience }, i) => {
    // The different options in order of first appearance. Entries with the options 2, 2 and 5 give
    // 2 and 5; a third different option has no field and is not shown.
    const options = [...new Set(audience.map((entry) => entry.PostSharingOptionId))];
    // Gives an empty text when no entry has a wanted option. Departments and conversations are
    // named together, as channels.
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
      Post_Content: contentFrom(
        post,
        attachments.filter(({ PostId }) => PostId === post.Id),
      ),
      Post_Poll: polls[i],
    });
  });
}

export async function showPosts(userId: number, places: Place[]): Promise<PostStr_ForSessionUserRec[]> {
  const details = await detailsOf(userId, places);
  // These are the same objects as in places, not copies; the test with includes below depends on
  // that.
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
    // Stores with another status, such as deleted, are in none of the counts. With three stores
    // waiting, two that posted and one that marked as read, the selection is 6, posted 2 and read
    // 1. A post that was not sent by ICT has no rows here and gets zeros.
    const count = (...statuses: number[]) =>
      stores.filter((row) => row.PostId === post.Id && statuses.includes(row.PostSharingStatusId)).length;
    return PostStr_ForSessionUserRec({
      ...details[i],
      Post_VisibleTo: post.VisibleTo,
      Post_OrderDateTime: place.order,
      PostSharingStatusId: sent.includes(place) ? here.PostSharingStatusId : 0,
      NumberOfStoresSelection: count(waitingToBePosted, posted, markedAsRead),
      NumberOfTimesPosted: count(posted),
      NumberOfTimesMarkedAsRead: count(markedAsRead),
    });
  });
}

/** One post, with the date that it has in the news of this store; with null dates when there is none for this user. */
export async function postDetails(userId: number, PostId: number, storeId = 0): Promise<PostStr_DetailsRec> {
  // A draft is answered like a post that does not exist, also to its own author.
  const post = await findPost(userId, PostId);
  if (!post || post.IsDraft) return PostStr_DetailsRec();
  const [details] = await detailsOf(userId, [{ post, audience: await audienceOf([PostId]) }]);
  // When the store has no row for this post, the details keep the post's own VisibleFrom.
  const here = (await storesOfPost(PostId)).find(({ StoreId }) => StoreId === storeId);
  // whoever writes for the stores sees what was sent, not what this store did with it
  if (!here || (await readerOf(userId)).isICT) return details;
  return { ...details, Post_VisibleFrom: here.OrderDateTime };
}

const { image, file: document, video } = PostAttachmentType;

/**
 * Without a small file the empty SmallFileId itself passes through as LQURL, so no address is made
 * for a file that does not exist. Both addresses carry the same file name. The editor lists its
 * stored attachments with this too.
 */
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

/**
 * Sorts by type only, so the caller must hand over the attachments of this one post. Of several
 * videos just the first is passed on.
 */
function contentFrom(post: Post, attachments: PostAttachmentRec[]): PostContentRec {
  const ofType = (type: number) => attachments.filter((one) => one.PostAttachmentTypeId === type);
  const link = linkIn(post.Text);
  // An address is shown either as a player or as a link: once youtubePlayer finds something,
  // Link_Url stays empty.
  const YoutubeEmbedUrl = youtubePlayer(link);
  return {
    ImageStrList: ofType(image).map(shownAttachment),
    FileStrList: ofType(document).map(shownAttachment),
    YoutubeEmbedUrl,
    Link_Url: YoutubeEmbedUrl ? '' : link,
    VideoIdentifier: ofType(video)[0]?.FileId ?? '',
  };
}

/** What hangs on a post, and the address in its text. */
export async function contentOf(userId: number, PostId: number): Promise<PostContentRec> {
  // When findPost yields nothing for this user the answer is an empty record, not an error.
  const post = await findPost(userId, PostId);
  return post ? contentFrom(post, await attachmentsOf(PostId)) : PostContentRec();
}
