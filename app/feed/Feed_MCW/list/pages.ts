// The posts on screen are pages behind each other, newest first.
import { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { type DateTime, isNullDateTime } from '#app/platform';

export interface Pages {
  posts: PostStr_ForSessionUserRec[];
  /** There are older posts than the last of these. */
  MoreOnServer: boolean;
}

/**
 * A page takes the place of what it covers: from its cursor to its last post, or to the end when it is the last.
 * `beyond` are the posts before which others are missing: there was more news than the page holds.
 */
export function withPage(
  list: Pages,
  cursor: DateTime,
  page: Pages,
): Pages & { beyond: PostStr_ForSessionUserRec[] } {
  const known = new Map(list.posts.map((post) => [post.Post_Id, post]));
  // a post that did not change stays the same object, whose card is not drawn again and asks nothing
  const posts = page.posts.map((post) => {
    const former = known.get(post.Post_Id);
    return former && PostStr_ForSessionUserRec.equal(former, post) ? former : post;
  });
  const ids = new Set(page.posts.map(({ Post_Id }) => Post_Id));
  const others = list.posts.filter(({ Post_Id }) => !ids.has(Post_Id));
  const isNewer = (post: PostStr_ForSessionUserRec) =>
    !isNullDateTime(cursor) && post.Post_OrderDateTime >= cursor;
  const end = page.posts.at(-1)?.Post_OrderDateTime ?? '';
  const older = page.MoreOnServer ? others.filter((post) => post.Post_OrderDateTime < end) : [];
  const connects = list.posts.some((post) => post.Post_OrderDateTime >= end && !isNewer(post));
  return {
    posts: [...others.filter(isNewer), ...posts, ...older],
    MoreOnServer: older.length ? list.MoreOnServer : page.MoreOnServer,
    beyond: connects ? [] : older,
  };
}
