// What the editor of posts begins with.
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
  PostAttachmentType,
  PostContentType,
  PostSharingRequestTypeId,
  PostType,
} from '#app/feed/Feed_MCS/staticLists';
import { Refusal } from '../core/actions';
import type { Actor } from '../users/actor';
import { profileOf } from '../users/profile';
import { Store } from '../users/tables';
import { attachmentsOf } from './attachments';
import { nameEntries } from './audience';
import { shownAttachment } from './details';
import { audienceOf, readerOf } from './readers';
import { mustChange } from './rights';
import { Post, PostAttachment, PostSharingRequest } from './tables';

/** A post with its author line, and the name of a new editing session; a new post for identifier 0. */
export async function postToEdit({ userId }: Actor, PostId: number) {
  const GUID = randomUUID();
  const post = await changeable(userId, PostId);
  if (!post) {
    const { isICT } = await readerOf(userId);
    const PostTypeId = isICT ? PostType.iCTCommunication : PostType.storeInternal;
    const fresh = PostRec({ PostTypeId, PostContentTypeId: PostContentType.message });
    return { Post: PostEditStrRec({ Post: fresh }), StoresSelection: [], GUID };
  }
  const entries = await audienceOf([PostId]);
  const nameOf = await nameEntries(entries);
  const requests = await PostSharingRequest.rows((q) => q.where('PostId', '=', PostId).orderBy('Id'));
  const chosen = requests
    .filter((one) => one.PostSharingRequestTypeId === PostSharingRequestTypeId.storeSelection)
    .flatMap(({ EntityIds }) => EntityIds.split(',').map(Number));
  const stores = await Store.rows((q) => q.where('Id', 'in', chosen).orderBy('Name'));
  const author = await profileOf(post.CreatedBy);
  return {
    Post: PostEditStrRec({
      User_Name: author.Name,
      UserAvatar_BinaryData: author.BinaryDataAvatar,
      Post: PostRec(post),
      PostSharingStrList: entries.map((entry) => PostSharingStrRec({ ...entry, EntityName: nameOf(entry) })),
      PostSharingRequestsList: requests.map((request) => PostSharingRequestStrRec(request)),
    }),
    StoresSelection: stores.map(({ Id, Name, ExternalId }) =>
      StoreStrRec({ StoreId: Id, StoreName: Name, ExternalId, IsSelected: true }),
    ),
    GUID,
  };
}

async function changeable(userId: number, PostId: number): Promise<Post | undefined> {
  if (!PostId) return undefined;
  const post = await Post.first((q) => q.where('Id', '=', PostId));
  if (!post) throw new Refusal('Het bericht is niet meer beschikbaar.');
  await mustChange(userId, post);
  return post;
}

export async function attachmentsToEdit({ userId }: Actor, PostId: number) {
  const post = await changeable(userId, PostId);
  const stored = post ? await attachmentsOf(PostId) : [];
  const { image, file, video } = PostAttachmentType;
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
  const attachment = await PostAttachment.first((q) => q.where('Id', '=', PostAttachmentId));
  if (!attachment?.PostId) throw new Refusal('Deze bijlage is er niet meer.');
  await changeable(userId, attachment.PostId);
  await PostAttachment.update({ TakenOutGUID }, { Id: PostAttachmentId });
}
