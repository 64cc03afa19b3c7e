// Who may write which post.
import { canChangePost } from '#app/feed/Feed_MCS/postRules';
import { PostSharingStatus, PostType } from '#app/feed/Feed_MCS/staticLists';
import { OS_KOVA_HQ_Communication, OS_KOVA_ICT_Communication } from '#app/libraries/DOvuri_Lib/roles';
import { Refusal } from '../core/actions';
import { isManagerIn } from '../users/actor';
import { rolesOf } from '../users/roles';
import { worksIn } from '../users/stores';
import { type Post, PostStore } from './tables';

/** The type of what somebody sends to the stores; undefined for who may not. ICT never passes by the stores' say. */
export async function communicationTypeOf(userId: number): Promise<number | undefined> {
  const roles = (await rolesOf(userId)) ?? [];
  if (roles.includes(OS_KOVA_ICT_Communication.identity)) return PostType.iCTCommunication;
  return roles.includes(OS_KOVA_HQ_Communication.identity) ? PostType.headquarterCommunication : undefined;
}

/** A post is judged by the stores in which it stands, wherever it was written. */
export async function mayChange(userId: number, post: Post): Promise<boolean> {
  const isAuthor = post.CreatedBy === userId;
  if (post.IsDraft) return isAuthor;
  if (post.PostTypeId !== PostType.storeInternal)
    return isAuthor && (await communicationTypeOf(userId)) === post.PostTypeId;
  const stores = await PostStore.rows((q) =>
    q.where('PostId', '=', post.Id).where('PostSharingStatusId', '!=', PostSharingStatus.deleted),
  );
  for (const { StoreId } of stores) {
    if (!(await worksIn(userId, StoreId))) continue;
    const manages = await isManagerIn(userId, StoreId);
    if (canChangePost(post, { UserId: userId, IsAdmin: manages, IsManager: manages })) return true;
  }
  return false;
}

export async function mustChange(userId: number, post: Post) {
  if (!(await mayChange(userId, post))) throw new Refusal('Je mag dit bericht niet wijzigen.');
}
