// What the screen around the editor asks the server.
import { PostRec } from '#app/feed/Feed_MCS/records';
import { boolean, list, longInteger, serverModule, wrapper } from '#app/platform';

const action = serverModule('Velaro', 30);
const at = 'FeedFlow/PostEdit';

/** Empty for a new post and for one that the user does not see. */
export const GetPostById = action(
  'GetPostById',
  'g7VkA0smQd3Ry9Ew5HcxTA',
  { PostId: longInteger },
  { List: list(wrapper('Post', PostRec)) },
  { at, kind: 'ScreenDataSet' },
);

/** Whether the user may place this ICT post in the store in session. */
export const CheckCanEditICTPost = action(
  'CheckCanEditICTPost',
  'Zy2fO6nuTb8Ji4Ks1PlwBg',
  { PostId: longInteger },
  { CanEdit: boolean },
  { at, kind: 'DataAction' },
);
