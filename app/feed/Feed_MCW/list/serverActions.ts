/*
 * Declares the calls that the feed makes to the server: a page of posts, the counts under one
 * post, the number of waiting posts and the removal of a post. Each call states the types of its
 * inputs and outputs, and all but the removal are of the kind DataAction.
 */
import { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { boolean, dateTime, integer, list, longInteger, serverModule, startingAt, text } from '#app/platform';

const action = serverModule('Feed_MCW', 10);
const at = 'MainFlow/WB_Feed';
const data = { at, kind: 'DataAction' } as const;

/** The posts of a view that are older than `MaximumUpdatedOn`; the newest for the null date. */
export const GetFeedsForUserInSession = action(
  'GetFeedsForUserInSession',
  'Q69a-M6FZMlzhKA_4RnpmQ',
  { StoreId: longInteger, FeedViewTypeId: integer, MaximumUpdatedOn: dateTime },
  { SessionUserPostsStrList: list(PostStr_ForSessionUserRec), MoreOnServer: boolean },
  data,
);

const post = { PostId: longInteger };
/**
 * Both count actions answer in this shape, and updateCounts in useFeed copies the three values
 * onto the post in every list. A field that is renamed here must be renamed there too.
 */
const counts = {
  NumberOfLikes: integer,
  LikedByCurrentUser_PostLikeId: longInteger,
  NumberOfComments: integer,
};
export const GetTotalLikesCountByPostId = action(
  'GetTotalLikesCountByPostId',
  'LIPE3h_3_6D31u9zrnvYPQ',
  post,
  counts,
  data,
);
export const GetTotalLikesCountByPostIdForFirebaseNotification = action(
  'GetTotalLikesCountByPostIdForFirebaseNotification',
  'd20rFKR9qdGcQ6f14U6B0w',
  post,
  counts,
  data,
);

export const CountICTPostsWaiting = action(
  'CountICTPostsWaiting',
  'KHrd4saaPQqFIyLakBNpKw',
  { StoreId: longInteger },
  { Count: integer },
  data,
);

/**
 * Success is declared with true as its starting value, so it is an explicit false that tells of a
 * refusal.
 */
export const Post_Remove = action(
  'Post_Remove',
  'z5jOy29vyNMS_zCpMNQ-CA',
  { ...post, ApplicationId: text, DesktopApplicationId: text },
  { Success: startingAt(boolean, true), ErrorMessage: text },
  { at },
);
