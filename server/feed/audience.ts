// What the entries of an audience name.

import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { channelInStore, wholeStore } from '#app/feed/Feed_MCS/postRules';
import type { PostSharingStrRec } from '#app/feed/Feed_MCS/records';
import type { PostSharingRec } from '#app/feed/Feed_MCS/serverRecords';
import { PostSharingOption, PostType } from '#app/feed/Feed_MCS/staticLists';
import { Conversation } from '../chat/tables';
import { Refusal } from '../core/actions';
import { joined, queryOver } from '../core/database';
import { everyHour } from '../core/upkeep';
import { Department, Role, Store } from '../users/tables';
import { readerOf } from './readers';
import { type Post, PostSharing } from './tables';

/**
 * These options say in which table an entry's id is to be looked up.
 */
const { store, conversation, role, department } = PostSharingOption;

type Entry = Pick<PostSharingRec | PostSharingStrRec, 'PostSharingOptionId' | 'PostSharingEntityId'>;
/**
 * Both fields must match, since ids come from different tables: store 5 and role 5 are different
 * entries.
 */
const isSame = (a: Entry, b: Entry) =>
  a.PostSharingOptionId === b.PostSharingOptionId && a.PostSharingEntityId === b.PostSharingEntityId;

/** Each entry once. */
export const distinct = <T extends Entry>(entries: T[]): T[] => [
  ...new Map(entries.map((one) => [`${one.PostSharingOptionId}-${one.PostSharingEntityId}`, one])).values(),
];

/** Tells of an entry whether this writer may share a post with it. */
export async function sharingRights(userId: number, { PostTypeId }: Pick<Post, 'PostTypeId'>) {
  // The writer's stores are read once, here; the function that is returned reuses them for each
  // entry it is asked about.
  const { places } = await readerOf(userId);
  const own = places.map(({ StoreId }) => StoreId);
  return async ({ PostSharingOptionId: option, PostSharingEntityId: id }: Entry): Promise<boolean> => {
    // This must come before the general store case: a store-internal post may name only the
    // writer's own stores, while the next line accepts any store that exists.
    if (option === store && PostTypeId === PostType.storeInternal) return own.includes(id);
    if (option === store) return (await Store.count((q) => q.where('Id', '=', id))) > 0;
    if (option === role) return (await Role.count((q) => q.where('Id', '=', id))) > 0;
    if (option === department) return (await Department.count((q) => q.where('Id', '=', id))) > 0;
    // An option that none of the lines above handled and that is no conversation leaves this
    // undefined, and so ends in false.
    const channel =
      option === conversation ? await Conversation.first((q) => q.where('Id', '=', id)) : undefined;
    // The conversation must be a channel, and of one of the writer's stores. Whether the writer is
    // a member of it is not asked.
    return channel?.ConversationTypeId === ConversationType.channel && own.includes(channel.StoreId);
  };
}

/** Refuses what the writer may not share with; `known` has been in the post before, and may stay. */
export async function checkAudience(
  userId: number,
  post: Pick<Post, 'PostTypeId'>,
  audience: Entry[],
  known: Entry[],
) {
  const mayName = await sharingRights(userId, post);
  // Entries that the post already had skip the check, so a writer can save a post that shares with
  // places they could not choose themselves. With store 3 known and stores 3 and 8 in the
  // audience, only store 8 is checked.
  for (const entry of audience.filter((one) => !known.some((former) => isSame(one, former)))) {
    if (!(await mayName(entry)))
      throw new Refusal(
        'Je kunt een bericht alleen delen met je eigen winkels en kanalen. Sluit het en open het opnieuw.',
      );
  }
}

// until 2026 an entry was kept as often as its writer had named it
everyHour(() =>
  queryOver({ PostSharing })
    .deleteFrom('PostSharing')
    .where('Id', 'not in', (eb) =>
      eb
        .selectFrom('PostSharing')
        .select((one) => one.fn.min('Id').as('Id'))
        .groupBy(['PostId', 'PostSharingOptionId', 'PostSharingEntityId']),
    )
    .execute(),
);

/** The roles as readers know them. */
export const peopleWith: Record<string, string> = {
  OS_KOVA_Employee: 'Medewerkers',
  OS_KOVA_Manager: 'Leidinggevenden',
  OS_KOVA_Admin: 'Beheerders',
  OS_KOVA_ICT_Communication: 'ICT-communicatie',
  OS_KOVA_HQ_Communication: 'Hoofdkantoor',
};

/** Gives entries their names for display; `withStores` tells in which store a channel is. */
export async function nameEntries(
  entries: Entry[],
  { withStores = false } = {},
): Promise<(entry: Entry) => string> {
  // Repeats go first, because the number of stores further down decides how a store is named.
  const named = distinct(entries);
  const ids = (option: number) =>
    named.filter((one) => one.PostSharingOptionId === option).map((one) => one.PostSharingEntityId);
  // Keys join option and id, as in distinct, so that a role and a department with the same id keep
  // their own names.
  const names = new Map<string, string>();
  const add = (option: number, rows: { Id: number; Name: string }[]) => {
    for (const { Id, Name } of rows) names.set(`${option}-${Id}`, Name);
  };
  add(role, await Role.rows((q) => q.where('Id', 'in', ids(role))));
  add(department, await Department.rows((q) => q.where('Id', 'in', ids(department))));
  // The inner join brings the store's name along for withStores. A conversation whose store is not
  // found drops out and ends up with an empty name.
  const channels = await joined({ Conversation, Store }, (db) =>
    db
      .selectFrom('Conversation')
      .innerJoin('Store', 'Store.Id', 'Conversation.StoreId')
      .where('Conversation.Id', 'in', ids(conversation)),
  );
  add(
    conversation,
    channels.map(({ Conversation: { Id, Name }, Store: its }) => ({
      Id,
      Name: withStores ? channelInStore(Name, its.Name) : Name,
    })),
  );
  const stores = ids(store);
  // A store gets its own name only beside another one. Entries for stores 4 and 9 show both names;
  // store 4 alone, even when listed twice, is not looked up and falls back to wholeStore below.
  if (stores.length > 1) add(store, await Store.rows((q) => q.where('Id', 'in', stores)));
  return ({ PostSharingOptionId: option, PostSharingEntityId: id }) => {
    // For other kinds of entry, an id that was not found gives an empty text rather than an error.
    const name = names.get(`${option}-${id}`) ?? (option === store ? wholeStore : '');
    // Role names are stored as codes; one that is missing from peopleWith is shown as it is
    // stored.
    return option === role ? (peopleWith[name] ?? name) : name;
  };
}
