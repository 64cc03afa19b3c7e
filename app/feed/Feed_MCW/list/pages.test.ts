/*
 * Runs withPage over short lists written as digits and compares the merged posts, their
 * MoreOnServer flag and the posts in beyond with what each row expects. A row holds its title, the
 * list, the day of the cursor, the page, the result and, where posts are missing in between, the
 * beyond posts.
 */
import { expect, test } from 'vitest';
import { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { nullDateTime } from '#app/platform';
import { withPage } from './pages';

/**
 * The day must be one digit: then all these strings are equally long, and comparing them as text
 * orders them by time.
 */
const on = (day: string) => `2026-03-0${day}T09:00:00.000Z`;
/** "9 8 7 …": posts by the day of their place in the feed, and whether there are more. "8=2" is post 2 on day 8. */
const pages = (written: string) => ({
  MoreOnServer: written.endsWith('…'),
  posts: [...written.matchAll(/(\d)(?:=(\d))?/g)].map(([, day, id = day]) =>
    PostStr_ForSessionUserRec({ Post_Id: Number(id), Post_OrderDateTime: on(day) }),
  ),
});

// Where '9 8 …' meets '4 3', the page ends on day 8 and no post in the list is that new. So 4 and
// 3 stay behind it, are also expected in beyond, and keep the list's own end without '…'.
test.each([
  ['the next page comes behind', '9 8 …', '8', '7 6 …', '9 8 7 6 …'],
  ['a page that comes again is there once', '9 8 7 6 …', '8', '7 6 …', '9 8 7 6 …'],
  ['news comes on top, and the end stays the end', '7 6 5 4', '', '8 7 …', '8 7 6 5 4'],
  ['what was deleted goes', '9 8 7 6 …', '', '9 7 …', '9 7 6 …'],
  ['the last page takes everything behind it', '9 8 7 6 …', '8', '7', '9 8 7'],
  ['a post that was placed moves up', '7 6 5 …', '', '9=5 7 …', '9=5 7 6 …'],
  ['more news than a page takes nothing from who reads on', '4 3', '', '9 8 …', '9 8 4 3', '4 3'],
  ['what was missing comes page by page', '9 8 4 3', '8', '7 6 …', '9 8 7 6 4 3', '4 3'],
  ['until it is whole', '9 8 7 6 4 3', '6', '5 4 …', '9 8 7 6 5 4 3'],
  ['an empty feed', '4 3 …', '', '', ''],
])('%s', (_case, list, cursor, page, result, beyond = '') => {
  // An empty cursor becomes the null date, for which withPage counts no post as newer than the
  // page.
  expect(withPage(pages(list), cursor ? on(cursor) : nullDateTime, pages(page))).toEqual({
    ...pages(result),
    beyond: pages(beyond).posts,
  });
});
