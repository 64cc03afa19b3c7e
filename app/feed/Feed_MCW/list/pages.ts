// The posts on screen are pages behind each other, newest first.
import type { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { type DateTime, isNullDateTime } from '#app/platform';

export interface Pages {
  posts: PostStr_ForSessionUserRec[];
  /** There are older posts than the last of these. */
  MoreOnServer: boolean;
}

/** A page takes the place of what it covers: from its cursor to its last post, or to the end when it is the last. */
export function withPage(list: Pages, cursor: DateTime, page: Pages): Pages {
  const ids = new Set(page.posts.map(({ Post_Id }) => Post_Id));
  const others = list.posts.filter(({ Post_Id }) => !ids.has(Post_Id));
  const newer = isNullDateTime(cursor) ? [] : others.filter((post) => post.Post_OrderDateTime >= cursor);
  const end = page.posts.at(-1)?.Post_OrderDateTime ?? '';
  // after more news than one page holds, unknown posts lie between the page and what was there
  const connects = list.posts.some((post) => post.Post_OrderDateTime >= end);
  const older = page.MoreOnServer && connects ? others.filter((post) => post.Post_OrderDateTime < end) : [];
  return {
    posts: [...newer, ...page.posts, ...older],
    MoreOnServer: older.length ? list.MoreOnServer : page.MoreOnServer,
  };
}
