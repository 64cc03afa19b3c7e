// What the views of the feed showed last, for the way back and for when there is no network. It is never stored.
import { shallowReactive } from 'vue';
import type { Pages } from './pages';

/** Where the reader is in a list. */
export const newPlace = () => ({
  scrollTop: 0,
  /** The posts in sight or close to it. */
  near: shallowReactive(new Set<number>()),
  /** Of each post when it was last looked at. */
  heights: shallowReactive(new Map<number, number>()),
});
export type Place = ReturnType<typeof newPlace>;

export interface ShownFeed extends Pages {
  StoreId: number;
  FeedViewTypeId: number;
  place: Place;
}

let feeds: ShownFeed[] = [];

export function rememberFeed(feed: ShownFeed): void {
  feeds = [{ ...feed }, ...feeds.filter(({ FeedViewTypeId }) => FeedViewTypeId !== feed.FeedViewTypeId)];
}
/** One for each view at most, the latest first. */
export const rememberedFeeds = (StoreId: number): ShownFeed[] =>
  feeds.filter((feed) => feed.StoreId === StoreId);
/** Comments that the server did not take, by post: they wait for its field. */
export const unsentComments = shallowReactive(new Map<number, { GUID: string; Comment: string }>());

export function forgetFeed(): void {
  feeds = [];
  unsentComments.clear();
}
