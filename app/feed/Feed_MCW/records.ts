// Rows and small pieces of state of the feed's blocks. A wrapper or list that follows the rule is not written out:
// `wrapper('PostOptions', PostOptionsRec)` and `PostOptionsRec[]` are it.
import {
  binary,
  boolean,
  dateTime,
  integer,
  longInteger,
  type RecordOf,
  record,
  reference,
  text,
  wire,
  wrapper,
} from '#app/platform';
import { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { ChannelStrRec, LocalUserStoreFeedFeaturesRec, StoreStrRec } from '../Feed_MCS/records';

// reading

/** The author line of a post. */
export const PostUserInfo_v2Rec = record('PostUserInfo_v2Rec', {
  UserAvatarUrl: text,
  UserName: text,
  /** When the post counts as published. */
  CreatedOn: dateTime,
  UpdatedOn: dateTime,
});
export type PostUserInfo_v2Rec = RecordOf<typeof PostUserInfo_v2Rec>;

/** The sheet with the options of a post. */
export const PostOptionsRec = record('PostOptionsRec', {
  ShowActionSheet: boolean,
  /** An `ActionSheetCaller`. */
  ActionSheetId: reference,
  PostId: reference,
});
export type PostOptionsRec = RecordOf<typeof PostOptionsRec>;

export const CONST_IntegerRec = record('CONST_IntegerRec', { Value: integer });

/** The likes of a post, counted. */
export const LongIntegerRecord = record('LongIntegerRecord', { Count: longInteger });
export type LongIntegerRecord = RecordOf<typeof LongIntegerRecord>;

// what the editor offers to choose from; a row that does not match the search stays in its list, hidden

export const SearchMultiSelectItemRec = record('SearchMultiSelectItemRec', {
  Id: longInteger,
  Title: text,
  Description: text,
  Avatar: binary,
  IsSelected: boolean,
  IsShow: boolean,
});
export type SearchMultiSelectItemRec = RecordOf<typeof SearchMultiSelectItemRec>;

export const PostEditConversationRec = record('PostEditConversationRec', {
  ConversationStr: ChannelStrRec,
  IsSelected: boolean,
  Show: boolean,
  StoreName: text,
  StoreId: longInteger,
});
export type PostEditConversationRec = RecordOf<typeof PostEditConversationRec>;

/** One of the user's own stores. */
export const BooleanBooleanLocalUserStoreRecord = record('BooleanBooleanLocalUserStoreRecord', {
  IsSelected: boolean,
  Show: boolean,
  LocalUserStore: LocalUserStoreRec,
});
export type BooleanBooleanLocalUserStoreRecord = RecordOf<typeof BooleanBooleanLocalUserStoreRecord>;

export const RoleIdentifierTextBooleanRecord = record('RoleIdentifierTextBooleanRecord', {
  RoleId: integer,
  RoleName: text,
  IsSelected: boolean,
});
export type RoleIdentifierTextBooleanRecord = RecordOf<typeof RoleIdentifierTextBooleanRecord>;

/** A store that a communication post can go to. */
export const StoreStrBooleanRecord = record('StoreStrBooleanRecord', {
  StoreStr: StoreStrRec,
  Show: boolean,
});
export type StoreStrBooleanRecord = RecordOf<typeof StoreStrBooleanRecord>;

export const LocalUserStoreFeedFeaturesLocalUserStoreRecord = record(
  'LocalUserStoreFeedFeaturesLocalUserStoreRecord',
  { LocalUserStoreFeedFeatures: LocalUserStoreFeedFeaturesRec, LocalUserStore: LocalUserStoreRec },
);
export type LocalUserStoreFeedFeaturesLocalUserStoreRecord = RecordOf<
  typeof LocalUserStoreFeedFeaturesLocalUserStoreRecord
>;

// part of the model, without a reader

export const PostUserInfoRec = record('PostUserInfoRec', {
  UserAvatar: binary,
  UserName: text,
  CreatedOn: dateTime,
  UpdatedOn: dateTime,
});
export const UserLikeInfoRec = record('UserLikeInfoRec', {
  UserId: integer,
  UserName: text,
  UserAvatarUrl: text,
  DepartmentChannels: text,
  IsOnline: boolean,
  IsDND: boolean,
});
export const WB_Feed_GetFeedForUserInSessionRec = record('WB_Feed_GetFeedForUserInSessionRec', {
  UserId: text,
  StoreId: longInteger,
  IsFirstLoad: boolean,
  AmountPosts: integer,
  PostTypeId: integer,
  MoreOnServer: boolean,
  FeedViewType: text,
});
export const WB_PostDetail_OnAFterFetch_GetPostBYId_Rec = record(
  'WB_PostDetail_OnAFterFetch_GetPostBYId_Rec',
  {
    UserId: text,
    StoreId: longInteger,
  },
);
export const WB_PostDetail_OnAFterFetch_GetPostBYId_Record = wrapper(
  'WB_PostDetail_OnAFterFetch_GetPostBYId_',
  WB_PostDetail_OnAFterFetch_GetPostBYId_Rec,
);
export { PostTypeIdentifierRecord, RoleIdentifierTextBooleanBooleanRecord } from '../Feed_MCS/serverRecords';

export const FeatureToggleRec = record('FeatureToggleRec', { Id: text, Order: integer });
export const FeatureToggleRecord = wrapper('FeatureToggle', FeatureToggleRec);

// the server's own toggles never reach the phone, which knows nothing of what they hold
const ServerFeatureToggleRec = record('FeatureToggle2Rec', {});
export const FeatureToggle2Record = wrapper('FeatureToggle', ServerFeatureToggleRec, 'FeatureToggle2');
export const FeatureToggle2FeatureToggle_FeatureGroupFeatureGroupFeatureGroup_StoreRecord = record(
  'FeatureToggle2FeatureToggle_FeatureGroupFeatureGroupFeatureGroup_StoreRecord',
  {
    FeatureToggle: wire('FeatureToggle2', ServerFeatureToggleRec),
    FeatureToggle_FeatureGroup: record('FeatureToggle_FeatureGroupRec', {}),
    FeatureGroup: record('FeatureGroupRec', {}),
    FeatureGroup_Store: record('FeatureGroup_StoreRec', {}),
  },
);
