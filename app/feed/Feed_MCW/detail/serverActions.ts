import { PostCommentStrRec, PostStr_DetailsRec } from '#app/feed/Feed_MCS/shownRecords';
import { integer, list, longInteger, outcome, serverModule, text } from '#app/platform';

const action = serverModule('Feed_MCW', 10);
const ofDetail = { at: 'MainFlow/WB_PostDetail', kind: 'DataAction' } as const;
const comments = 'WBFlowPostDetail/WB_Comments';

const post = { PostId: longInteger };
const place = { ...post, StoreId: longInteger, DesktopApplicationId: text };

/** As the store has it. A post that is gone, or not for this user, has null dates. */
export const GetPostById = action(
  'GetPostById',
  'lBCqfzPIgB-Pqy9w4oPMOg',
  { ...post, StoreId: longInteger },
  { Post_Out: PostStr_DetailsRec },
  ofDetail,
);

export const GetTotalLikesCountByPostId = action(
  'GetTotalLikesCountByPostId',
  'CLiNQD5P91yayEyQDUfVng',
  post,
  { NumberOfLikes: integer, LikedByCurrentUser_PostLikeId: longInteger },
  ofDetail,
);

/** The newest comments, the oldest of them first. */
export const GetPostComments = action(
  'GetPostComments',
  'vO4ye0CGyhy1H5lv0NBjeA',
  { ...post, MaxRecords: integer },
  { PostComments: list(PostCommentStrRec) },
  { at: comments, kind: 'DataAction' },
);

export const WB_Wrapper_PostCommentDelete = action(
  'WB_Wrapper_PostCommentDelete',
  'SyCu-eFUkJ4OvQuLANGSng',
  { PostCommentId: longInteger, ...place, ApplicationId: text },
  outcome,
  { at: comments },
);

export const WB_Wrapper_CreatePostComment = action(
  'WB_Wrapper_CreatePostComment',
  'Bb_Std6nE-Of-5Psm-znOw',
  {
    Comment: text,
    ...place,
    /** Stays the same when the writer sends the same words again, because no answer came. */
    GUID: text,
  },
  outcome,
  { at: 'WBFlowPostDetail/WB_PostWriteComment', isOnlyOnce: ({ GUID }) => !GUID },
);
