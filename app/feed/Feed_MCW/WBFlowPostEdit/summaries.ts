// What the form says about the audience, the stores and the period that were chosen.
import type { PostRec } from '#app/feed/Feed_MCS/records';
import { PostSharingOption } from '#app/feed/Feed_MCS/staticLists';
import { Format_PlannedDateTime } from '#app/libraries/DOvuri_Pat/dates';
import { type DateTime, isNullDateTime } from '#app/platform';
import { isAhead } from '#app/platform/blocks/day';
import type { EditedPost } from './editedPost';

/** "De hele winkel" says too little to somebody with several stores: they read its name. */
export function audienceNames({
  post,
  isForStore,
  hasSeveralStores,
  GetLocalUserStore,
}: EditedPost): string[] {
  const stores = isForStore.value && hasSeveralStores.value ? GetLocalUserStore.data : [];
  const storeName = (id: number) =>
    stores.find((row) => row.LocalUserStore.StoreId === id)?.LocalUserStore.StoreName;
  return post.value.PostSharingStrList.map(
    ({ PostSharingOptionId, PostSharingEntityId, EntityName }) =>
      (PostSharingOptionId === PostSharingOption.store && storeName(PostSharingEntityId)) || EntityName,
  );
}

export const storeNames = ({ StoreSelection, GetPostById }: EditedPost): string[] =>
  StoreSelection.value === 'All'
    ? ['Alle winkels']
    : GetPostById.data.StoresSelection.map(({ StoreName }) => StoreName);

/** "Vanaf nu, zonder einddatum", "Vanaf 03-06-2026 12:00, tot 10-06-2026 23:59" */
export function periodLine({ Id, IsDraft, VisibleFrom, VisibleTo }: PostRec): string {
  const written = (moment: DateTime) => Format_PlannedDateTime(moment).toLowerCase();
  const beginsNow = (!Id || IsDraft) && !isAhead(VisibleFrom);
  const end = isNullDateTime(VisibleTo) ? 'zonder einddatum' : `tot ${written(VisibleTo)}`;
  return `Vanaf ${beginsNow ? 'nu' : written(VisibleFrom)}, ${end}`;
}
