// Posts, comments and likes as the server hands them out for display. The first part of a name says whose value
// it is: the post's, its author's, its audience's, or the like of the user who asks.
import {
  boolean,
  dateTime,
  integer,
  list,
  longInteger,
  type RecordOf,
  record,
  reference,
  text,
} from '#app/platform';
import { SurveySimplified_QuestionAndUserStatusRec } from '../Survey_MCS/records';
import { AttachmentStrRec } from './records';

/** What hangs on a post, and the address in its text. */
export const PostContentRec = record('PostContentRec', {
  ImageStrList: list(AttachmentStrRec),
  FileStrList: list(AttachmentStrRec),
  YoutubeEmbedUrl: text,
  Link_Url: text,
  VideoIdentifier: text,
});
export type PostContentRec = RecordOf<typeof PostContentRec>;

/** One post on its own page. */
export const PostStr_DetailsRec = record('PostStr_DetailsRec', {
  Post_Id: longInteger,
  Post_Title: text,
  Post_Text: text,
  Post_ContentTypeId: reference,
  PostTypeId: reference,
  Post_NumberOfLikes: integer,
  Post_NumberOfComments: integer,
  Post_CreatedOn: dateTime,
  Post_UpdatedOn: dateTime,
  Post_VisibleFrom: dateTime,
  User_Id: integer,
  User_Name: text,
  UserAvatar_BinaryURL: text,
  /** 0 without a like. */
  PostLike_IdOfUserInSession: longInteger,
  PostSharing_OptionId: reference,
  PostSharing_OptionId_2: reference,
  PostSharing_Roles: text,
  PostSharing_Channels: text,
  /** These two come along, so that the post has its whole height from its first drawing. */
  Post_Content: PostContentRec,
  Post_Poll: SurveySimplified_QuestionAndUserStatusRec,
});
export type PostStr_DetailsRec = RecordOf<typeof PostStr_DetailsRec>;

/** One post in the feed. */
export const PostStr_ForSessionUserRec = record('PostStr_ForSessionUserRec', {
  ...PostStr_DetailsRec.fields,
  Post_VisibleTo: dateTime,
  /** Its place in the feed; the next page starts behind the last one. */
  Post_OrderDateTime: dateTime,
  /** How the store in session handled it; 0 when it did not have to. */
  PostSharingStatusId: reference,
  NumberOfStoresSelection: integer,
  NumberOfTimesPosted: integer,
  NumberOfTimesMarkedAsRead: integer,
});
export type PostStr_ForSessionUserRec = RecordOf<typeof PostStr_ForSessionUserRec>;

/** How a store handled a post that it was sent. */
export const PostSharingStoreStatusStrRec = record('PostSharingStoreStatusStrRec', {
  StoreName: text,
  ExternalId: text,
  City: text,
  StoreId: longInteger,
  PostSharingStatusId: integer,
});
export type PostSharingStoreStatusStrRec = RecordOf<typeof PostSharingStoreStatusStrRec>;

export const PostCommentStrRec = record('PostCommentStrRec', {
  PostCommentId: longInteger,
  User_Name: text,
  PostComment_Text: text,
  PostComment_CreatedOn: dateTime,
  IsOwnComment: boolean,
  /** Of one's own: as it was sent. */
  GUID: text,
});
export type PostCommentStrRec = RecordOf<typeof PostCommentStrRec>;

/** The comments from one store, counted. */
export const PostCommentStoresStrRec = record('PostCommentStoresStrRec', {
  StoreId: longInteger,
  StoreLabel: text,
  CommentCount: longInteger,
  LastCommentDate: dateTime,
});

/** Somebody who likes a post. */
export const PostLikeStrRec = record('PostLikeStrRec', {
  UserId: integer,
  User_Name: text,
  UserAvatarUrl: text,
  PostTypeId: reference,
  DepartmentChannels: text,
  IsUserOnline: boolean,
  IsUserDND: boolean,
});
export type PostLikeStrRec = RecordOf<typeof PostLikeStrRec>;
