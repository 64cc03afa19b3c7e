// Choosing whom a post is for. Nothing here changes what it is given.
import { Filter_ConditionFormat } from '#app/libraries/DOvuri_Lib/texts';
import { wholeStore } from './postRules';
import { PostSharingRequestStrRec, PostSharingStrRec, type StoreStrRec } from './records';
import { PostSharingOption, PostSharingRequestTypeId, PostSharingStatus } from './staticLists';

/** Everybody in the store in session. */
export const wholeStoreChoice = ({ StoreId, PostId }: { StoreId: number; PostId: number }) => ({
  PostSharingStrList: [
    PostSharingStrRec({
      PostSharingOptionId: PostSharingOption.store,
      PostSharingEntityId: StoreId,
      EntityName: wholeStore,
      PostSharingStatusId: PostSharingStatus.posted,
    }),
  ],
  PostSharingRequestsList: storeRequests('All', [], PostId),
});

export type StoreMode = 'All' | 'SelectedStores';

/** How the choice of stores starts; a store without an identifier stands for all. */
export const storeMode = (chosen: StoreStrRec[]): StoreMode =>
  chosen.length === 0 || chosen.some(({ StoreId }) => !StoreId) ? 'All' : 'SelectedStores';

export function storeRequests(mode: StoreMode, chosen: StoreStrRec[], PostId: number) {
  const { allStores, storeSelection } = PostSharingRequestTypeId;
  return [
    mode === 'All'
      ? PostSharingRequestStrRec({ PostId, PostSharingRequestTypeId: allStores })
      : PostSharingRequestStrRec({
          PostId,
          PostSharingRequestTypeId: storeSelection,
          EntityIds: chosen.map(({ StoreId }) => StoreId).join(','),
        }),
  ];
}

/** A new choice of stores takes the place of the former one; other requests stay, in front. */
export function mergeStoreRequests(
  requests: PostSharingRequestStrRec[],
  chosen: PostSharingRequestStrRec[],
): PostSharingRequestStrRec[] {
  const aboutStores: number[] = [PostSharingRequestTypeId.allStores, PostSharingRequestTypeId.storeSelection];
  const others = requests.filter((request) => !aboutStores.includes(request.PostSharingRequestTypeId));
  return [...others, ...chosen];
}

/** Ticks the channels that the audience names already. */
export function tickChannels<R extends { ConversationStr: { ConversationId: number }; IsSelected: boolean }>(
  rows: R[],
  audience: PostSharingStrRec[],
): R[] {
  const named = audience
    .filter((entry) => entry.PostSharingOptionId === PostSharingOption.conversation)
    .map((entry) => entry.PostSharingEntityId);
  return rows.map((row) =>
    named.includes(row.ConversationStr.ConversationId) ? { ...row, IsSelected: true } : row,
  );
}

/** Shows the rows of which one of the names holds the keyword; what is ticked stays ticked. */
export function searchRows<R extends { Show: boolean }>(
  rows: R[],
  Keyword: string,
  namesOf: (row: R) => string[],
): R[] {
  return rows.map((row) => ({
    ...row,
    Show: namesOf(row).some((Text) => Filter_ConditionFormat({ Text, Keyword })),
  }));
}
