import { staticList } from '#app/platform';

/** Whole numbers that the feed works with: the identifier of a member is the number itself. */
export const CONST_Integer = staticList({
  /** Comments start with this many and grow by it. */
  postDetail_Comments_MaxRecords: { Id: 10 },
});
