// Writing posts: who may, what belongs into them, and what follows.
import { longestTitle, problemIn } from '#app/feed/Feed_MCS/postRules';
import type { PostEditStrRec } from '#app/feed/Feed_MCS/records';
import { Post_CreateOrUpdate, Post_CreateOrUpdate_Communication } from '#app/feed/Feed_MCS/serverActions';
import { PostSharingRec } from '#app/feed/Feed_MCS/serverRecords';
import { PostContentType, PostSharingStatus, PostType } from '#app/feed/Feed_MCS/staticLists';
import { type DateTime, laterOf, nullDateTime } from '#app/platform';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction, type Within } from '../core/database';
import { inTurn } from '../core/turns';
import { everyHour } from '../core/upkeep';
import { type Actor, momentOf } from '../users/actor';
import { Store } from '../users/tables';
import { announcePosts } from './announcing';
import { attachmentsOf, changesIn, deleteFilesOf, keepOrder, type Lists } from './attachments';
import { checkAudience, distinct } from './audience';
import { mayCreatePostsIn } from './features';
import { problemWithEnd } from './period';
import { deletePoll } from './polls';
import { audienceOf, readerOf } from './readers';
import { communicationTypeOf, mustChange } from './rights';
import { putInStores, storesFor } from './stores';
import {
  Post,
  PostAttachment,
  PostComment,
  PostLike,
  PostSharing,
  PostSharingRequest,
  PostStore,
} from './tables';

export interface Written extends Lists {
  Post: PostEditStrRec;
  StoreId: number;
  IsDraftPost: boolean;
  /** Its readers get an alert. */
  IsToSendFeed?: boolean;
  SaveNumber?: number;
}

/** A post that is sent twice is one post, and what two people do to a post does not get mixed up. */
const oneByOne = <T>(change: () => Promise<T>) => inTurn('posts', change);

/** The newest save of each editing session: one that a dead line brings after it must not undo it. */
const newestSaves = new Map<string, number>();
let old: string[] = [];
everyHour(async () => {
  for (const GUID of old) newestSaves.delete(GUID);
  old = [...newestSaves.keys()];
});
/** Its writer could not delete the draft, and has kept it since: that deletion comes too late. */
export const isKeptSince = (GUID: string, SaveNumber: number): boolean =>
  SaveNumber > 0 && SaveNumber < (newestSaves.get(GUID) ?? 0);
/** What its writer has let go does not come back with a save that is still on its way. */
export const endSession = (GUID: string): void => void newestSaves.set(GUID, Infinity);

/** Saves a new or changed post and answers its identifier. */
export const savePost = (actor: Actor, written: Written, isCommunication = false): Promise<number> =>
  oneByOne(() => save(actor, written, isCommunication));

async function save(actor: Actor, written: Written, isCommunication: boolean): Promise<number> {
  const { PostSharingRequestsList: requests } = written.Post;
  const audience = distinct(written.Post.PostSharingStrList);
  const former = await formerPost(actor.userId, written.Post.Post.Id, written.GUID);
  const { GUID, SaveNumber = 0 } = written;
  const newest = newestSaves.get(GUID);
  // also the very same one: the phone sent it again, and the first try arrives after all
  if (newest && SaveNumber <= newest) return former?.Id ?? 0;
  if (former) {
    await mustChange(actor.userId, former);
    if (isWrittenElsewhere(former, { GUID: written.GUID, CreatedOn: written.Post.Post.CreatedOn }))
      throw new Refusal(
        'Je hebt dit concept ergens anders al verder geschreven of geplaatst. Kopieer je tekst en verwijder dit: wat je daar hebt bewaard, blijft staan.',
      );
  } else if (written.IsDraftPost) await mustHaveNoDraft(actor.userId);
  const post = await postFrom(actor, written, former, isCommunication);
  const problem = !post.IsDraft && problemIn(written.Post, post.PostTypeId === PostType.iCTCommunication);
  if (problem) throw new Refusal(problem);

  const isNew = !former || former.IsDraft;
  // a draft may name a store that its writer has left since: it is judged when it is placed
  if (!post.IsDraft)
    await checkAudience(actor.userId, post, audience, isNew ? [] : await audienceOf([former.Id]));
  const storeIds = post.IsDraft ? [] : await storesFor(post, audience, requests);
  if (!post.IsDraft && storeIds.length === 0) throw new Refusal('Kies minstens één winkel.');
  if (!post.IsDraft && post.PostTypeId === PostType.storeInternal)
    await mustAllowPosts(isNew ? [post.StoreId, ...storeIds] : await newTo(post.Id, storeIds));
  const { added, removed } = await changesIn(actor, post, written);

  await transaction(async (within) => {
    if (post.Id) await Post.createOrUpdate(post, within);
    else post.Id = await Post.create(post, within);
    const PostId = post.Id;
    await PostSharing.delete({ PostId }, within);
    await PostSharing.createOrUpdateAll(
      audience.map((entry) =>
        PostSharingRec({ ...entry, PostId, PostSharingStatusId: PostSharingStatus.posted }),
      ),
      within,
    );
    await PostSharingRequest.delete({ PostId }, within);
    await PostSharingRequest.createOrUpdateAll(
      requests.map((request) => PostSharingRequest.rec({ ...request, Id: 0, PostId })),
      within,
    );
    await putInStores(actor, post, storeIds, within);
    for (const { Id } of removed) await PostAttachment.delete({ Id }, within);
    for (const one of added) {
      if (one.Id) await PostAttachment.update({ PostId }, { Id: one.Id }, within);
      else await PostAttachment.create({ ...one, PostId }, within);
    }
    await keepOrder(PostId, written, within);
  });
  if (GUID) newestSaves.set(GUID, SaveNumber);
  await deleteFilesOf(removed);
  await announcePosts();
  return post.Id;
}

async function formerPost(userId: number, Id: number, GUID: string): Promise<Post | undefined> {
  if (Id) {
    const post = await Post.first((q) => q.where('Id', '=', Id));
    if (!post)
      throw new Refusal(
        'Dit bericht is intussen verwijderd. Kopieer je tekst, sluit dit en begin een nieuw bericht.',
      );
    return post;
  }
  // the answer to its first save may have got lost
  return GUID ? Post.first((q) => q.where('GUID', '=', GUID).where('CreatedBy', '=', userId)) : undefined;
}

/** Who has a draft goes on with it: only an editor that was open before knows nothing of one. */
async function mustHaveNoDraft(userId: number) {
  const draft = await Post.first((q) => q.where('CreatedBy', '=', userId).where('IsDraft', '=', true));
  if (draft)
    throw new Refusal(
      'Je hebt al een ander concept. Plaats dit bericht, of kopieer je tekst en verwijder dit: je andere concept blijft staan en opent bij een nieuw bericht.',
    );
}

/**
 * Whether its writer has gone on with a draft, or placed it, on another phone since this editor opened it: a draft counts
 * from its last save, and names the editing session that made it. One that never heard of the draft has no moment.
 */
export const isWrittenElsewhere = (post: Post, opened: { CreatedOn: DateTime; GUID: string }): boolean =>
  !!opened.GUID && opened.CreatedOn < post.CreatedOn && opened.GUID !== post.SavedGUID;

async function postFrom(
  actor: Actor,
  { Post: { Post: sent }, GUID, StoreId, IsDraftPost, IsToSendFeed = false }: Written,
  former: Post | undefined,
  isCommunication: boolean,
): Promise<Post> {
  const UpdatedOn = momentOf(actor);
  const { Title, Text, VisibleTo } = sent;
  if (Title.length > longestTitle)
    throw new Refusal(`Een titel mag hoogstens ${longestTitle} tekens lang zijn.`);
  const changed = { Title, Text, VisibleTo, UpdatedBy: actor.userId, UpdatedOn };
  const isPlaced = former && !former.IsDraft;
  const begin = isPlaced ? former.VisibleFrom : laterOf(sent.VisibleFrom, UpdatedOn);
  const problem = !IsDraftPost && VisibleTo !== nullDateTime && problemWithEnd(begin, VisibleTo, UpdatedOn);
  if (problem) throw new Refusal(problem);
  if (isPlaced) {
    if (IsDraftPost) throw new Refusal('Dit bericht is al geplaatst.');
    return { ...former, ...changed };
  }
  return Post.rec({
    ...former,
    ...changed,
    GUID: former?.GUID ?? GUID,
    SavedGUID: GUID,
    IsDraft: IsDraftPost,
    IsToSendFeed,
    PostTypeId: isCommunication ? await communicationType(actor.userId) : PostType.storeInternal,
    PostContentTypeId: former?.PostContentTypeId ?? PostContentType.message,
    // a draft may stay with a store that its writer has left
    StoreId: IsDraftPost ? StoreId : await homeOf(actor, StoreId),
    CreatedBy: actor.userId,
    // a draft counts from the moment that it is placed
    CreatedOn: UpdatedOn,
    VisibleFrom: IsDraftPost ? sent.VisibleFrom : begin,
  });
}

/** Where its writer works by now: a phone may still name the store that they have left. */
async function homeOf({ userId, storeId = 0 }: Actor, wanted: number): Promise<number> {
  const own = (await readerOf(userId)).places.map(({ StoreId }) => StoreId);
  const home = [wanted, storeId].find((id) => own.includes(id)) ?? own[0];
  if (!home)
    throw new Refusal(
      'Je werkt nu in geen winkel. Vraag je leidinggevende om je toe te voegen. Een nieuw bericht kun je als concept bewaren.',
    );
  return home;
}

async function communicationType(userId: number): Promise<number> {
  const type = await communicationTypeOf(userId);
  if (!type) throw new Refusal('Alleen ICT-communicatie en het hoofdkantoor mogen dit bericht plaatsen.');
  return type;
}

async function newTo(PostId: number, storeIds: number[]): Promise<number[]> {
  const known = await PostStore.rows((q) => q.where('PostId', '=', PostId));
  return storeIds.filter((id) => !known.some(({ StoreId }) => StoreId === id));
}

async function mustAllowPosts(storeIds: number[]) {
  for (const { Id, Name } of await Store.rows((q) => q.where('Id', 'in', storeIds)))
    if (!(await mayCreatePostsIn(Id)))
      throw new Refusal(`In deze winkel kun je geen berichten plaatsen: ${Name}.`);
}

/** Answers the attachments that it had: their files go once the deletion is certain. */
async function deleteRows(PostId: number, within: Within) {
  const attachments = await attachmentsOf(PostId, within);
  await deletePoll(PostId, within);
  for (const table of [PostSharing, PostSharingRequest, PostStore, PostAttachment, PostComment, PostLike])
    await (table as typeof PostLike).delete({ PostId }, within);
  await Post.delete({ Id: PostId }, within);
  return attachments;
}

/** With everything that people answered to it. */
export const removePost = ({ userId }: Actor, PostId: number): Promise<void> =>
  oneByOne(async () => {
    const post = await Post.first((q) => q.where('Id', '=', PostId));
    if (!post) return;
    await mustChange(userId, post);
    await deleteFilesOf(await transaction((within) => deleteRows(PostId, within)));
  });

serve(Post_CreateOrUpdate, signedIn, async (written, caller) => {
  await savePost(caller, written);
  return {};
});
serve(Post_CreateOrUpdate_Communication, signedIn, async (written, caller) => {
  await savePost(caller, written, true);
  return {};
});
