// What the phone knows of the news while the app runs: the list of every view that was shown, in each store, and what
// its user writes under a post. It is never stored, and a logout forgets it.
import { reactive, shallowReactive } from 'vue';
import type { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import type { Pages } from './pages';

/** Where the reader is in a list. */
const newPlace = () => ({
  /** A list that is read anew is drawn anew. */
  key: Symbol(),
  scrollTop: 0,
  /** The posts in sight or close to it. */
  near: shallowReactive(new Set<number>()),
  /** Of each post when it was last looked at. */
  heights: shallowReactive(new Map<number, number>()),
});
export type Place = ReturnType<typeof newPlace>;

const emptyFeed = () => ({
  posts: [] as Pages['posts'],
  MoreOnServer: false,
  /** The server has told what the list holds, be it nothing. */
  isKnown: false,
  /** The posts that came since the reader did; the others may have changed on the server. */
  fresh: shallowReactive(new Set<number>()),
  place: newPlace(),
});
export type ShownFeed = ReturnType<typeof emptyFeed> & { StoreId: number; FeedViewTypeId: number };

/** The one that was opened last comes first. */
let feeds: ShownFeed[] = [];

/** The list of a view, the same at every visit. */
export function feedOf(StoreId: number, FeedViewTypeId: number): ShownFeed {
  const known = feeds.find((feed) => feed.StoreId === StoreId && feed.FeedViewTypeId === FeedViewTypeId);
  if (known) return known;
  const feed = shallowReactive({ StoreId, FeedViewTypeId, ...emptyFeed() });
  feeds = [feed, ...feeds];
  return feed;
}
/** The reader comes to a list: to its top, or where they left it. */
export function openFeed(feed: ShownFeed, isBack: boolean): void {
  feeds = [feed, ...feeds.filter((other) => other !== feed)];
  feed.fresh.clear();
  if (!isBack) feed.place = newPlace();
}
export const emptyOut = (feed: ShownFeed): void => void Object.assign(feed, emptyFeed());
/** The view in which the reader of a store's news was last. */
export const lastView = (StoreId: number): number | undefined =>
  feeds.find((feed) => feed.StoreId === StoreId)?.FeedViewTypeId;

/** What the phone learns of a post holds for every list; one that is gone leaves them. */
export function changePost(
  PostId: number,
  changed: (post: PostStr_ForSessionUserRec) => PostStr_ForSessionUserRec | undefined,
): void {
  for (const feed of feeds)
    if (feed.posts.some(({ Post_Id }) => Post_Id === PostId))
      feed.posts = feed.posts.flatMap((post) => (post.Post_Id === PostId ? (changed(post) ?? []) : post));
}

interface Writing {
  Comment: string;
  /** What the server did not take, and came back into it. */
  returned?: { GUID: string; Comment: string };
  /** The GUIDs of the user's comments that the list shows. */
  arrived: string[];
}
const writings = new Map<number, Writing>();

/** The comment that the user is writing under a post. */
export function commentOn(PostId: number): Writing {
  const writing = writings.get(PostId) ?? reactive<Writing>({ Comment: '', arrived: [] });
  writings.set(PostId, writing);
  return writing;
}

export function forgetFeed(): void {
  feeds = [];
  writings.clear();
}
