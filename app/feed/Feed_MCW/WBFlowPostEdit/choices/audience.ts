// What the three choices of an audience share.
import { tickChannels } from '#app/feed/Feed_MCS/audience';
import { wholeStore } from '#app/feed/Feed_MCS/postRules';
import { type PostSharingRequestStrRec, PostSharingStrRec } from '#app/feed/Feed_MCS/records';
import { PostSharingOption, PostSharingStatus } from '#app/feed/Feed_MCS/staticLists';
import { list } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import type { PostEditConversationRec } from '../../records';
import type { Option } from './OptionRows';
import { choiceProps, type TickList } from './tickList';

const { store, conversation } = PostSharingOption;

/**
 * In the event, the requests are filled only when several stores can be chosen, and the boolean
 * tells whether the store option was taken rather than the channels.
 */
export const audienceProps = {
  ...choiceProps,
  ...inputs({ PostSharingSelectionList: list(PostSharingStrRec) }),
  SaveChannelSelection: event<[PostSharingStrRec[], PostSharingRequestStrRec[], IsWholeStore: boolean]>(),
};

/**
 * The Id is the sharing option itself, so the row that the user picks can be compared with the
 * options in stored entries without translation.
 */
export const wholeStoreOption: Option = {
  Id: store,
  icon: 'storefront',
  title: wholeStore,
  description: 'Iedereen die er werkt',
};
export const channelsOption: Option = {
  Id: conversation,
  icon: 'groups',
  title: 'Kanalen',
  description: 'Alleen wie in de gekozen kanalen zit',
};

export const entryFor = (PostSharingOptionId: number, PostSharingEntityId: number, EntityName: string) =>
  PostSharingStrRec({
    PostSharingOptionId,
    PostSharingEntityId,
    EntityName,
    PostSharingStatusId: PostSharingStatus.posted,
  });

/**
 * Option and id must both match, because ids of stores and channels are separate: store 7 is not
 * channel 7.
 */
export const isNamed = (audience: PostSharingStrRec[], option: number, id: number): boolean =>
  audience.some((entry) => entry.PostSharingOptionId === option && entry.PostSharingEntityId === id);

/** With a new choice, what this writer was not offered stays: the channels of another store, say. */
export const keepOthers = (
  audience: PostSharingStrRec[],
  chosen: PostSharingStrRec[],
  offers: { store(id: number): boolean; channel(id: number): boolean },
): PostSharingStrRec[] => {
  // Every option other than store is treated as a channel.
  const isOffered = ({ PostSharingOptionId, PostSharingEntityId: id }: PostSharingStrRec) =>
    PostSharingOptionId === store ? offers.store(id) : offers.channel(id);
  // Take an audience of store 3, channel 40 and channel 55, where store 3 and channel 40 are on
  // offer. Choosing channel 41 gives channel 55 first and then channel 41. An empty choice
  // therefore removes all that was on offer and nothing else.
  return [...audience.filter((entry) => !isOffered(entry)), ...chosen];
};

/**
 * Asks the local table, not the server, which store the user is working in now.
 */
export const storeInSession = async (): Promise<number> =>
  (await LocalUserStore.firstOrEmpty((q) => q.where('IsInSession', '=', true))).StoreId;

export const channelEntry = ({ ConversationStr: { ConversationId, Name } }: PostEditConversationRec) =>
  entryFor(conversation, ConversationId, Name);

/** The channels, with those of the audience ticked. Every store has the same ones: several need their store's name. */
export const channelList = (
  fetch: () => Promise<PostEditConversationRec[]>,
  audience: () => PostSharingStrRec[],
  { withStores }: { withStores: boolean },
): TickList<PostEditConversationRec> => ({
  // The audience is a function, so that each fetch ticks by the audience of that moment. A refresh
  // starts from those ticks, not from what the writer ticked in the former rows.
  fetch: async () => tickChannels(await fetch(), audience()),
  prompt: 'Zoeken op kanaal',
  emptyTitle: 'Er zijn nog geen kanalen',
  // The second text is the store's name where several stores are mixed, else the number of
  // members: 1 gives "1 deelnemer", 0 and 5 give "0 deelnemers" and "5 deelnemers".
  itemOf({ ConversationStr: { ConversationId, Name, Avatar, TotalOfParticipants: count }, StoreName }) {
    const members = count === 1 ? '1 deelnemer' : `${count} deelnemers`;
    return { Id: ConversationId, Title: Name, Avatar, Description: withStores ? StoreName : members };
  },
  namesOf: (row) => [row.ConversationStr.Name, row.StoreName],
  // Here the row itself carries IsSelected.
  tickOf: (row) => row,
});
