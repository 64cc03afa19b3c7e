// What the editor of posts begins with, and what it asks while a post is edited.
import { randomUUID } from 'node:crypto';
import { addAttachment } from '#app/feed/Feed_MCS/attachments';
import {
  type PostEditAttachmentRec,
  PostEditStrRec,
  PostRec,
  PostSharingRequestStrRec,
  PostSharingStrRec,
  PostVideoAttachmentRec,
  StoreStrRec,
} from '#app/feed/Feed_MCS/records';
import {
  FeedViewType,
  PostAttachmentType,
  PostContentType,
  PostSharingRequestTypeId,
  PostSharingStatus,
  PostType,
} from '#app/feed/Feed_MCS/staticLists';
import {
  GetAttachments,
  GetPostById,
  TemporaryBlob_DeleteById,
  TemporaryBlob_Save,
  TemporaryBlob_Unsave,
} from '#app/feed/Feed_MCW/WBFlowPostEdit/serverActions';
import * as screen from '#app/home/Velaro/FeedFlow/postEditActions';
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { Refusal, serve, signedIn } from '../core/actions';
import { isVideoSharingEnabled } from '../media/videoSharing';
import { type Actor, isManagerIn } from '../users/actor';
import { profileOf } from '../users/profile';
import { Store } from '../users/tables';
import { attachmentsOf, dropUpload, parkUpload } from './attachments';
import { nameEntries, sharingRights } from './audience';
import { shownAttachment } from './details';
import { audienceOf, findPost, readerOf } from './readers';
import { communicationTypeOf, mayChange, mustChange } from './rights';
import { Post, PostAttachment, PostSharingRequest, PostStore } from './tables';

/** A post with its author line, and the name of a new editing session; a new post for identifier 0. */
export async function postToEdit({ userId }: Actor, PostId: number, FeedViewTypeId = 0) {
  // Each opening gets a new name, also when the same post is opened again.
  const GUID = randomUUID();
  // Undefined only for identifier 0. A post that is gone or not for this user has already thrown
  // here, so it can never turn into a new post by accident.
  const post = await visible(userId, PostId);
  if (!post) {
    // Only somebody with a communication type who comes from the communication feed begins a post
    // for the stores. In all other cases the new post is one of the store itself.
    const toStores = FeedViewTypeId === FeedViewType.communicationFeed && (await communicationTypeOf(userId));
    const PostTypeId = toStores || PostType.storeInternal;
    const fresh = PostRec({ PostTypeId, PostContentTypeId: PostContentType.message });
    return { Post: PostEditStrRec({ Post: fresh }), StoresSelection: [], GUID };
  }
  const entries = await audienceToEdit(userId, post);
  // Somebody with more than one place sees the store's name beside the channel's, because stores
  // have channels of the same name.
  const nameOf = await nameEntries(entries, { withStores: (await readerOf(userId)).places.length > 1 });
  const requests = await PostSharingRequest.rows((q) => q.where('PostId', '=', PostId).orderBy('Id'));
  // The identifiers are kept as one text with commas: '3,7' becomes 3 and 7. Requests of another
  // type are left out of this selection, but still go along in PostSharingRequestsList.
  const chosen = requests
    .filter((one) => one.PostSharingRequestTypeId === PostSharingRequestTypeId.storeSelection)
    .flatMap(({ EntityIds }) => EntityIds.split(',').map(Number));
  const stores = await Store.rows((q) => q.where('Id', 'in', chosen));
  const author = await profileOf(post.CreatedBy);
  // The notification is on for a post that was placed; a draft brings back what its writer had
  // chosen, from IsToSendFeed.
  return {
    Post: PostEditStrRec({
      User_Name: author.Name,
      UserAvatar_BinaryData: author.BinaryDataAvatar,
      Post: PostRec(post),
      PostSharingStrList: entries.map((entry) => PostSharingStrRec({ ...entry, EntityName: nameOf(entry) })),
      PostSharingRequestsList: requests.map((request) => PostSharingRequestStrRec(request)),
    }),
    StoresSelection: stores
      .sort(byName(({ Name }) => Name))
      .map(({ Id, Name, ExternalId }) =>
        StoreStrRec({ StoreId: Id, StoreName: Name, ExternalId, IsSelected: true }),
      ),
    GUID,
    IsToSendNotification: !post.IsDraft || post.IsToSendFeed,
  };
}

/** A draft that names a store which its writer has left since could not be placed. */
async function audienceToEdit(userId: number, post: Post) {
  const entries = await audienceOf([post.Id]);
  // A placed post keeps all its entries, also those that this user could not have chosen.
  if (!post.IsDraft) return entries;
  const mayName = await sharingRights(userId, post);
  // The rights are awaited for all entries first, because filter cannot wait for a promise; the
  // index then ties each answer to its entry.
  const isAllowed = await Promise.all(entries.map(mayName));
  return entries.filter((_, i) => isAllowed[i]);
}

/** Who sees a post may open it in the editor; saving is another matter. */
async function visible(userId: number, PostId: number): Promise<Post | undefined> {
  if (!PostId) return undefined;
  // The row is read without regard to the user, and then needs one of two grounds: the user can
  // find the post, or may change it. A missing post and a forbidden one get the same text.
  const post = await Post.first((q) => q.where('Id', '=', PostId));
  if (post && ((await findPost(userId, PostId)) || (await mayChange(userId, post)))) return post;
  throw new Refusal('Het bericht is niet meer beschikbaar.');
}

/**
 * A new post gives empty lists and an empty video record.
 */
export async function attachmentsToEdit({ userId }: Actor, PostId: number) {
  const post = await visible(userId, PostId);
  const stored = post ? await attachmentsOf(PostId) : [];
  const { image, file, video } = PostAttachmentType;
  // The rows are built with the app's own addAttachment, one after the other, in the order in
  // which they are stored.
  const listOf = (type: number) =>
    stored
      .filter((one) => one.PostAttachmentTypeId === type)
      .reduce<PostEditAttachmentRec[]>(
        (rows, one) => addAttachment(rows, { PostAttachmentId: one.Id, FileImageStr: shownAttachment(one) }),
        [],
      );
  const film = stored.find((one) => one.PostAttachmentTypeId === video);
  const Video = PostVideoAttachmentRec(
    film && { PostAttachmentId: film.Id, FileName: film.FileName, MimeType: film.MimeType, Size: film.Size },
  );
  return { ImageList: listOf(image), FileList: listOf(file), Video };
}

/** Marks a stored attachment as taken out in this session; it goes when the session is saved. */
export async function takeOutAttachment({ userId }: Actor, PostAttachmentId: number, TakenOutGUID: string) {
  // An attachment that does not exist ends in the refusal below. For one that does, the user must
  // first be able to open its post and then also be allowed to change it, since opening alone
  // gives no right to take anything out.
  const attachment = await PostAttachment.first((q) => q.where('Id', '=', PostAttachmentId));
  const post = attachment && (await visible(userId, attachment.PostId));
  if (!post) throw new Refusal('Deze bijlage is er niet meer.');
  await mustChange(userId, post);
  await PostAttachment.update({ TakenOutGUID }, { Id: PostAttachmentId });
}

serve(GetPostById, signedIn, async ({ PostId, FeedViewTypeId }, caller) => {
  const edited = await postToEdit(caller, PostId, FeedViewTypeId);
  // For a new post or a draft, the store that the caller is in decides whether videos can be
  // shared.
  const { Id, IsDraft, StoreId } = edited.Post.Post;
  // a post belongs to the store in which it is placed
  const IsVideoSharingEnabled = await isVideoSharingEnabled(Id && !IsDraft ? StoreId : caller.storeId);
  return { ...edited, IsVideoSharingEnabled };
});
serve(GetAttachments, signedIn, ({ PostId }, caller) => attachmentsToEdit(caller, PostId));

serve(TemporaryBlob_Save, signedIn, async (picked, caller) => ({
  TemporaryBlobId: await parkUpload(caller, picked),
}));
serve(TemporaryBlob_DeleteById, signedIn, async ({ TemporaryBlobId, GUID }, caller) => {
  await dropUpload(caller, TemporaryBlobId, GUID);
  return {};
});
serve(TemporaryBlob_Unsave, signedIn, async ({ PostAttachmentId, GUID }, caller) => {
  await takeOutAttachment(caller, PostAttachmentId, GUID);
  return {};
});

// Answers an empty list when the post is not found, where the other GetPostById refuses.
serve(screen.GetPostById, signedIn, async ({ PostId }, { userId }) => {
  const post = await findPost(userId, PostId);
  return { List: post ? [{ Post: PostRec(post) }] : [] };
});
// Gives CanEdit only for an ICT post of somebody else; any other post, and one's own, gets an
// empty answer.
serve(screen.CheckCanEditICTPost, signedIn, async ({ PostId }, { userId, storeId }) => {
  const post = await findPost(userId, PostId);
  if (post?.PostTypeId !== PostType.iCTCommunication || post.CreatedBy === userId) return {};
  // The store must have the post and not have deleted it. Only then is it asked whether the caller
  // is a manager there.
  const here = await PostStore.first((q) => q.where('PostId', '=', PostId).where('StoreId', '=', storeId));
  const isHere = !!here && here.PostSharingStatusId !== PostSharingStatus.deleted;
  return { CanEdit: isHere && (await isManagerIn(userId, storeId)) };
});
