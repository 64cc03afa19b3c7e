// Who may see a post. Its audience names stores, channels, departments and roles; the rows of `PostStore` say in
// which stores it is.
import type { PostSharingRec } from '#app/feed/Feed_MCS/serverRecords';
import { PostSharingOption, PostSharingStatus, PostType } from '#app/feed/Feed_MCS/staticLists';
import { OS_KOVA_ICT_Communication } from '#app/libraries/DOvuri_Lib/roles';
import { now, nullDateTime } from '#app/platform';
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
    return {
      userId,
      roleIds: held.map((one) => one.Role.Id),
      conversationIds: members.filter(({ UserId }) => UserId === userId).map((one) => one.ConversationId),
      places: places.filter(({ UserId }) => UserId === userId),
      isICT: held.some((one) => one.Role.Identity === OS_KOVA_ICT_Communication.identity),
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

export const isShownNow = ({ IsDraft, VisibleFrom, VisibleTo }: Post, moment = now()): boolean =>
  !IsDraft && VisibleFrom <= moment && (VisibleTo === nullDateTime || VisibleTo > moment);

/** Authors see their posts before others do, and after. */
const isOwn = ({ userId, isICT }: Reader, { CreatedBy, PostTypeId, IsDraft }: Post) =>
  CreatedBy === userId || (isICT && !IsDraft && PostTypeId !== PostType.storeInternal);

export function maySee(reader: Reader, post: Post, audience: PostSharingRec[], stores: PostStore[]): boolean {
  if (isOwn(reader, post)) return true;
  const { deleted } = PostSharingStatus;
  return (
    isShownNow(post) &&
    stores.some(
      ({ StoreId, PostSharingStatusId }) =>
        PostSharingStatusId !== deleted && isMeant(reader, audience, StoreId, post),
    )
  );
}

export const audienceOf = (postIds: number[]) =>
  PostSharing.rows((q) => q.where('PostId', 'in', postIds).orderBy('Id'));

/** The post if this user may see it. */
export async function findPost(userId: number, PostId: number): Promise<Post | undefined> {
  const post = await Post.first((q) => q.where('Id', '=', PostId));
  if (!post) return undefined;
  const stores = await PostStore.rows((q) => q.where('PostId', '=', PostId));
  return maySee(await readerOf(userId), post, await audienceOf([PostId]), stores) ? post : undefined;
}

/** The same for somebody who wants to do something with it. */
export async function postFor(userId: number, PostId: number): Promise<Post> {
  const post = await findPost(userId, PostId);
  if (!post || post.IsDraft) throw new Refusal('Het bericht is niet meer beschikbaar.');
  return post;
}

/** Store by store, the people who see a post. */
export async function readersOf(post: Post): Promise<Map<number, number[]>> {
  const audience = await audienceOf([post.Id]);
  const stores = await PostStore.rows((q) => q.where('PostId', '=', post.Id));
  const found = new Map<number, number[]>();
  for (const { StoreId, PostSharingStatusId } of stores) {
    if (PostSharingStatusId === PostSharingStatus.deleted) continue;
    const working = await joined({ UserStore, User }, (db) =>
      db
        .selectFrom('UserStore')
        .innerJoin('User', 'User.Id', 'UserStore.UserId')
        .where('UserStore.StoreId', '=', StoreId)
        .where('User.Is_Active', '=', true),
    );
    const readers = await readersBy([...new Set(working.map((one) => one.User.Id))]);
    found.set(
      StoreId,
      readers.filter((reader) => isMeant(reader, audience, StoreId, post)).map(({ userId }) => userId),
    );
  }
  return found;
}
