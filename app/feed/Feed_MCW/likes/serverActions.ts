import { PostLikeStrRec } from '#app/feed/Feed_MCS/shownRecords';
import { list, longInteger, serverModule } from '#app/platform';

const action = serverModule('Feed_MCW', 10);

/** Who gave a post a Vorje, the latest first. */
export const GetLikedByUsers = action(
  'GetLikedByUsers',
  'EdTIkQiBpAqq-ANb2Hme3Q',
  { PostId: longInteger },
  { UserList: list(PostLikeStrRec) },
  { at: 'WBFlowLikes/WB_LikedByUsers', kind: 'DataAction' },
);
