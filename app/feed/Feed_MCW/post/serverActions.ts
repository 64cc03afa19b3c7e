// What the card in the feed and the post on its own page ask the server, each at its own address.
import { PostContentRec } from '#app/feed/Feed_MCS/shownRecords';
import { integer, list, longInteger, outcome, serverModule, text } from '#app/platform';
import { LongIntegerRecord } from '../records';

const action = serverModule('Feed_MCW', 10);
const card = 'WebblockFlow/WB_PostFeedItem';
const view = 'WebblockFlow/WB_PostShow';

const post = { PostId: longInteger };
const like = { ...post, StoreId: longInteger, ApplicationId: text, DesktopApplicationId: text };

const likeActions = (at: string) => ({
  PostLike_Create_Wrapper: action(
    'PostLike_Create_Wrapper',
    'cbVb7oaUaQeU1gVAlVeYXw',
    like,
    { PostLikeId: longInteger, ...outcome },
    { at },
  ),
  PostLike_Delete_Wrapper: action(
    'PostLike_Delete_Wrapper',
    'AunUAZVwo68yeStRrAnKhg',
    { ...like, PostLikeId: longInteger },
    {},
    { at },
  ),
});
export type LikeActions = ReturnType<typeof likeActions>;

export const ofCard = {
  ...likeActions(card),
  GetFilesAndImages: action('GetFilesAndImages', 'VCqfZsdQ8tevSi0qUYO5Tg', post, PostContentRec.fields, {
    at: card,
    kind: 'DataAction',
  }),
  /** One row, which counts all Vorjes of the post. */
  GetPostLikesByPostId: action(
    'GetPostLikesByPostId',
    '2vobkQMFHzwwccgOewdzvw',
    post,
    { List: list(LongIntegerRecord) },
    { at: card, kind: 'ScreenDataSet' },
  ),
};

const { VideoIdentifier: _, ...withoutVideo } = PostContentRec.fields;
export const ofView = {
  ...likeActions(view),
  GetFilesAndImages: action('GetFilesAndImages', 'rO4ztzuj47n50vPoWltqtA', post, withoutVideo, {
    at: view,
    kind: 'DataAction',
  }),
};

/** A store places a post that waits for it, or has read it. */
export const PostSharing_StatusUpdate_All = action(
  'PostSharing_StatusUpdate_All',
  'HNhEwlz65whKRtFtuos8UA',
  { ...post, StoreId: longInteger, PostSharingStatusId_New: integer },
  outcome,
  { at: card, alsoAt: ['screenservices/Feed_MCW/MainFlow/WB_Feed/ActionPostSharing_StatusUpdate_All'] },
);
