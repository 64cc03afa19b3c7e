// What the phone asks the server about the feed. Screens have more calls of their own.
import { boolean, dateTime, integer, list, longInteger, serverModule, startingAt, text } from '#app/platform';
import {
  LocalUserStoreFeedFeaturesRec,
  PostEditAttachmentRec,
  PostEditStrRec,
  PostVideoAttachmentRec,
} from './records';

const action = serverModule('Feed_MCS', 10);

const outcome = { Success: startingAt(boolean, true), ErrorMessage: text };

/** An address that the browser can open; "" for one that it should not. */
export const Format_AddHttptoURL = action(
  'Format_AddHttptoURL',
  'aaV84XX8JV1nx2q9O1Bbu8',
  { URL: text },
  { FormattedURL: text },
);
export const Post_GetDraftByUserId = action(
  'Post_GetDraftByUserId',
  'fV1FF_XpaqJwcwbqd8NGPf',
  { UserId: integer },
  { PostId: longInteger },
);
export const Post_DeleteDraft = action(
  'Post_DeleteDraft',
  'i8SOaTHR5v5uIBYrO8gtAg',
  /**
   * The editing session names a draft whose identifier the phone does not know. `CreatedOn` is as it was opened, and
   * `SaveNumber` counts on from the session's saves.
   */
  { PostId: longInteger, GUID: text, CreatedOn: dateTime, SaveNumber: integer },
  outcome,
);
/** Those of the user's stores that a post went to as a whole. */
export const Post_GetStoresLevelSharingForUserInSession = action(
  'Post_GetStoresLevelSharingForUserInSession',
  'F1r0RFT_ZP9njQrm731Jt1',
  { PostId: longInteger },
  { StoreIdList: list(longInteger) },
);
export const SyncStores = action(
  'SyncStores',
  'gXQ_xPVqjUlSNViC_OQqPf',
  {},
  { UserStoreFeedFeatures: list(LocalUserStoreFeedFeaturesRec) },
);

const edited = {
  Post: PostEditStrRec,
  ImageList: list(PostEditAttachmentRec),
  FileList: list(PostEditAttachmentRec),
  VideoAttachment: PostVideoAttachmentRec,
  /** The editing session, under which new uploads wait, and by which a new post is known when it is saved again. */
  GUID: text,
  /** Rises with every save of the session. */
  SaveNumber: integer,
};
const unlessNamed = { isOnlyOnce: ({ GUID }: { GUID: string }) => !GUID };
export const Post_CreateOrUpdate = action(
  'Post_CreateOrUpdate',
  'FPnxEmJzHtRIE3fKMCyVx9',
  {
    ...edited,
    DesktopApplicationId: text,
    ApplicationId: text,
    IsToSendFeed: boolean,
    StoreId: longInteger,
    IsDraftPost: boolean,
  },
  outcome,
  unlessNamed,
);
export const Post_CreateOrUpdate_Communication = action(
  'Post_CreateOrUpdate_Communication',
  '3+M+uZovdUmCV9ziWKzgFf',
  {
    ...edited,
    StoreId: longInteger,
    ApplicationId: text,
    DesktopApplicationId: text,
    IsDraftPost: boolean,
  },
  outcome,
  unlessNamed,
);
