import { PostSharingStoreStatusStrRec } from '#app/feed/Feed_MCS/shownRecords';
import { list, longInteger, serverModule } from '#app/platform';

const action = serverModule('Feed_MCW', 10);

/** Every store that a post was sent to, with what it did. */
export const GetPostSharingsByStatus = action(
  'GetPostSharingsByStatus',
  'mvaMSwhzotNtRKEOS5jjYw',
  { PostId: longInteger },
  { List: list(PostSharingStoreStatusStrRec) },
  { at: 'WebblockFlow/WB_PostStoreList', kind: 'DataAction' },
);
