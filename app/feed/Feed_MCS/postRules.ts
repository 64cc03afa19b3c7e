// What holds for a post, on the phone and on the server.
import { type DateTime, laterOf } from '#app/platform';
import type { PostEditStrRec, PostRec } from './records';
import type { PostStr_DetailsRec } from './shownRecords';
import { PostSharingOption, PostSharingRequestTypeId, PostType } from './staticLists';

/** Why a post cannot be placed, for the user to read; "" when it can. */
export function problemIn(
  { Post, PostSharingStrList, PostSharingRequestsList }: PostEditStrRec,
  isForStores: boolean,
): string {
  if (!Post.Title.trim() && !Post.Text.trim()) return 'Vul een titel of een tekst in.';
  if (PostSharingStrList.length === 0) return 'Kies wie het bericht mag zien.';
  const choosesNone = PostSharingRequestsList.some(
    (request) =>
      request.PostSharingRequestTypeId === PostSharingRequestTypeId.storeSelection && !request.EntityIds,
  );
  return isForStores && choosesNone ? 'Kies minstens één winkel.' : '';
}

interface Editor {
  UserId: number;
  IsAdmin: boolean;
  IsManager: boolean;
}

/** A store's post belongs to the store, a communication post to its author alone. */
export function canChangePost(
  { Id, PostTypeId, CreatedBy }: Pick<PostRec, 'Id' | 'PostTypeId' | 'CreatedBy'>,
  { UserId, IsAdmin, IsManager }: Editor,
): boolean {
  if (!Id || CreatedBy === UserId) return true;
  return PostTypeId === PostType.storeInternal && (IsAdmin || IsManager);
}

/** The date at the head of a post; the null date when there is no post any more. */
export const postDate = ({
  Post_VisibleFrom,
  Post_CreatedOn,
}: Pick<PostStr_DetailsRec, 'Post_VisibleFrom' | 'Post_CreatedOn'>): DateTime =>
  laterOf(Post_VisibleFrom, Post_CreatedOn);

export const wholeStore = 'De hele winkel';

/** For a writer with several stores: each of them has the same channels. */
export const channelInStore = (channel: string, store: string) => `${channel} (${store})`;

/** Whom a post is for, in one line. */
export function audienceLine(
  post: Pick<
    PostStr_DetailsRec,
    'PostSharing_OptionId' | 'PostSharing_OptionId_2' | 'PostSharing_Roles' | 'PostSharing_Channels'
  >,
): string {
  if (post.PostSharing_OptionId !== PostSharingOption.store)
    return post.PostSharing_Channels || post.PostSharing_Roles;
  return post.PostSharing_OptionId_2 === PostSharingOption.role ? post.PostSharing_Roles : wholeStore;
}

/** In signs. */
export const longestTitle = 200;
