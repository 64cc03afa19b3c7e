// Who may see a post. Its audience names stores, channels, departments and roles; the rows of `PostStore` say in
// which stores it is.
import type { PostSharingRec } from '#app/feed/Feed_MCS/serverRecords';
import { PostSharingOption, PostSharingStatus, PostType } from '#app/feed/Feed_MCS/staticLists';
import { OS_KOVA_Admin, OS_KOVA_ICT_Communication, OS_KOVA_Manager } from '#app/libraries/DOvuri_Lib/roles';
import { type Role as AppRole, now, nullDateTime } from '#app/platform';
import type { UserStoreRec } from '#app/users/UserManagement_CS/storeRecords';
import { Member } from '../chat/tables';
import { Refusal } from '../core/actions';
import { joined } from '../core/database';
import { Role, User, User_Role, UserStore } from '../users/tables';
import { Post, PostSharing, PostStore } from './tables';

/** What decides about a user's feed. */
export interface Reader {
  userId: number;
  roleIds: number[];
  conversationIds: number[];
  places: UserStoreRec[];
  /** Writes the posts that go to stores, and sees them all. */
  isICT: boolean;
  /** A manager or administrator: decides about those posts for their stores. */
  isManager: boolean;
}

async function readersBy(userIds: number[]): Promise<Reader[]> {
  const roles = await joined({ User_Role, Role }, (db) =>
    db
      .selectFrom('User_Role')
      .innerJoin('Role', 'Role.Id', 'User_Role.Role_Id')
      .where('User_Role.User_Id', 'in', userIds),
  );
  const members = await Member.rows((q) =>
    q.where('UserId', 'in', userIds).where('LeftOn', '=', nullDateTime),
  );
  const places = await UserStore.rows((q) => q.where('UserId', 'in', userIds));
  return userIds.map((userId) => {
    const held = roles.filter(({ User_Role: { User_Id } }) => User_Id === userId);
    const holds = ({ identity }: AppRole) => held.some((one) => one.Role.Identity === identity);
    return {
      userId,
      roleIds: held.map((one) => one.Role.Id),
      conversationIds: members.filter(({ UserId }) => UserId === userId).map((one) => one.ConversationId),
      places: places.filter(({ UserId }) => UserId === userId),
      isICT: holds(OS_KOVA_ICT_Communication),
      isManager: holds(OS_KOVA_Manager) || holds(OS_KOVA_Admin),
    };
  });
}

export const readerOf = async (userId: number): Promise<Reader> => (await readersBy([userId]))[0];

/** Whether the audience names somebody as one who works in this store. */
export function isMeant(
  { roleIds, conversationIds, places }: Reader,
  audience: PostSharingRec[],
  StoreId: number,
  { PostTypeId }: Pick<Post, 'PostTypeId'>,
): boolean {
  const place = places.find((one) => one.StoreId === StoreId);
  if (!place) return false;
  const named = (option: number) =>
    audience
      .filter((entry) => entry.PostSharingOptionId === option)
      .map((entry) => entry.PostSharingEntityId);
  const { store, role, department, conversation } = PostSharingOption;
  const [stores, roles] = [named(store), named(role)];
  // the stores of a communication post are chosen apart: there the entry means "whichever store it is"
  const isWhole = stores.length > 0 && (PostTypeId !== PostType.storeInternal || stores.includes(StoreId));
  const holdsRole = roles.some((id) => roleIds.includes(id));
  if (stores.length ? isWhole && (roles.length === 0 || holdsRole) : holdsRole) return true;
  return (
    named(department).includes(place.DepartmentId) ||
    named(conversation).some((id) => conversationIds.includes(id))
  );
}

export const isShownNow = ({ IsDraft, VisibleFrom, VisibleTo }: Post): boolean =>
  !IsDraft && VisibleFrom <= now() && (VisibleTo === nullDateTime || VisibleTo > now());

const { posted, deleted } = PostSharingStatus;

/** Whether somebody sees a post as one who works in this store of it. */
function seesIn(reader: Reader, post: Post, audience: PostSharingRec[], here: PostStore): boolean {
  const { StoreId, PostSharingStatusId } = here;
  if (PostSharingStatusId === deleted || !reader.places.some((one) => one.StoreId === StoreId)) return false;
  // authors see their posts before others do, and after
  if (post.CreatedBy === reader.userId) return true;
  if (!isShownNow(post)) return false;
  if (post.PostTypeId === PostType.iCTCommunication && reader.isManager) return true;
  return PostSharingStatusId === posted && isMeant(reader, audience, StoreId, post);
}

export function maySee(reader: Reader, post: Post, audience: PostSharingRec[], stores: PostStore[]): boolean {
  if (post.IsDraft) return post.CreatedBy === reader.userId;
  if (reader.isICT && post.PostTypeId !== PostType.storeInternal) return true;
  return stores.some((here) => seesIn(reader, post, audience, here));
}

/** The stores that a post is in, or waits for. */
export const storesOfPost = (PostId: number): Promise<PostStore[]> =>
  PostStore.rows((q) =>
    q.where('PostId', '=', PostId).where('PostSharingStatusId', '!=', deleted).orderBy('StoreId'),
  );

export const audienceOf = (postIds: number[]) =>
  PostSharing.rows((q) => q.where('PostId', 'in', postIds).orderBy('Id'));

/** The post if this user may see it. */
export async function findPost(userId: number, PostId: number): Promise<Post | undefined> {
  const post = await Post.first((q) => q.where('Id', '=', PostId));
  if (!post) return undefined;
  const stores = await storesOfPost(PostId);
  return maySee(await readerOf(userId), post, await audienceOf([PostId]), stores) ? post : undefined;
}

/** The same for somebody who wants to do something with it. */
export async function postFor(userId: number, PostId: number): Promise<Post> {
  const post = await findPost(userId, PostId);
  if (!post || post.IsDraft) throw new Refusal('Het bericht is niet meer beschikbaar.');
  return post;
}

/** Those of the user's stores in which they see a post. */
export async function storesShowing(userId: number, post: Post): Promise<number[]> {
  const [reader, audience] = [await readerOf(userId), await audienceOf([post.Id])];
  const stores = await storesOfPost(post.Id);
  return stores.filter((here) => seesIn(reader, post, audience, here)).map(({ StoreId }) => StoreId);
}

/** Store by store, the people who see a post. An author who sees it from elsewhere stands under their own stores. */
export async function readersOf(post: Post): Promise<Map<number, Reader[]>> {
  const audience = await audienceOf([post.Id]);
  const stores = await storesOfPost(post.Id);
  const found = new Map<number, Reader[]>();
  for (const here of stores) {
    const working = await joined({ UserStore, User }, (db) =>
      db
        .selectFrom('UserStore')
        .innerJoin('User', 'User.Id', 'UserStore.UserId')
        .where('UserStore.StoreId', '=', here.StoreId)
        .where('User.Is_Active', '=', true),
    );
    const readers = await readersBy([...new Set(working.map((one) => one.User.Id))]);
    found.set(
      here.StoreId,
      readers.filter((reader) => maySee(reader, post, audience, [here])),
    );
  }
  const author = await readerOf(post.CreatedBy);
  if (maySee(author, post, audience, []))
    for (const { StoreId } of author.places) if (!found.has(StoreId)) found.set(StoreId, [author]);
  return found;
}
