// A post, as it is written and as it is sent out. What the feed shows stands in `shownRecords.ts`, what only the
// server speaks of in `serverRecords.ts`.
import { PostVideoAttachmentRec as LibraryVideoRec } from '#app/libraries/DOvuri_Lib/records';
import {
  binary,
  boolean,
  currentTime,
  date,
  dateTime,
  decimal,
  fileContent,
  integer,
  list,
  longInteger,
  type RecordOf,
  record,
  reference,
  startingAt,
  text,
  time,
  todayDate,
  wrapper,
} from '#app/platform';

/** What a store of the user offers in the feed; a row of the local table. */
export const LocalUserStoreFeedFeaturesRec = record('LocalUserStoreFeedFeaturesRec', {
  StoreId: longInteger,
  IsPostCreationAvailable: boolean,
});
export type LocalUserStoreFeedFeaturesRec = RecordOf<typeof LocalUserStoreFeedFeaturesRec>;

// the post

export const PostRec = record('PostRec', {
  /** 0 until it is saved. */
  Id: longInteger,
  PostTypeId: reference,
  PostContentTypeId: reference,
  Title: text,
  Text: text,
  StoreId: reference,
  IsDraft: boolean,
  CreatedBy: reference,
  CreatedOn: dateTime,
  UpdatedBy: reference,
  UpdatedOn: dateTime,
  VisibleFrom: dateTime,
  /** The null date: it stays. */
  VisibleTo: dateTime,
});
export type PostRec = RecordOf<typeof PostRec>;

/** The period in which a post is shown, as the form edits it. */
export const PostVisibilityTimeSpanStrRec = record('PostVisibilityTimeSpanStrRec', {
  FromDate: todayDate,
  FromTime: currentTime,
  HasFromDate: boolean,
  EndDate: date,
  EndTime: time,
  HasEndDate: boolean,
});
export type PostVisibilityTimeSpanStrRec = RecordOf<typeof PostVisibilityTimeSpanStrRec>;

// attachments

export const AttachmentStrRec = record('AttachmentStrRec', {
  URL: text,
  /** A small copy of a picture. */
  LQURL: text,
  FileName: text,
  MimeType: text,
  Size: decimal,
});
export type AttachmentStrRec = RecordOf<typeof AttachmentStrRec>;

/** A stored attachment, a new upload (it has a `TemporaryBlobId`), or the tile that adds one. */
export const PostEditAttachmentRec = record('PostEditAttachmentRec', {
  PostAttachmentId: longInteger,
  TemporaryBlobId: longInteger,
  FileContent: binary,
  GUID: text,
  IsAddAttachment: boolean,
  FileImageStr: AttachmentStrRec,
});
export type PostEditAttachmentRec = RecordOf<typeof PostEditAttachmentRec>;

export const PostAttachmentToAddStrRec = record('PostAttachmentToAddStrRec', {
  BinaryData: binary,
  PostAttachmentTypeId: integer,
  FileName: text,
  MimeType: text,
  Size: decimal,
});
export const PostAttachmentToDeleteStrRec = record('PostAttachmentToDeleteStrRec', {
  PostAttachmentId: longInteger,
  GUID: text,
});

const { FileContent: _, ...videoWithoutContent } = LibraryVideoRec.fields;
/** A post has one video at most; without one the record is empty. */
export const PostVideoAttachmentRec = record('PostVideoAttachmentRec', {
  PostAttachmentId: longInteger,
  FileContent: fileContent,
  ...videoWithoutContent,
});
export type PostVideoAttachmentRec = RecordOf<typeof PostVideoAttachmentRec>;
export const PostVideoAttachmentNoBinaryRec = record('PostVideoAttachmentNoBinaryRec', {
  PostAttachmentId: longInteger,
  ...videoWithoutContent,
});
export const PostVideoAttachment2Record = wrapper(
  'PostVideoAttachment',
  LibraryVideoRec,
  'PostVideoAttachment2',
);

// whom it is for

/** One entry of the audience. */
export const PostSharingStrRec = record('PostSharingStrRec', {
  PostSharingOptionId: integer,
  /** A store, conversation, role or department, as the option says. */
  PostSharingEntityId: longInteger,
  EntityName: text,
  PostSharingStatusId: integer,
});
export type PostSharingStrRec = RecordOf<typeof PostSharingStrRec>;

/** Sends a post to all stores or to some. */
export const PostSharingRequestStrRec = record('PostSharingRequestStrRec', {
  Id: longInteger,
  PostId: longInteger,
  PostSharingRequestTypeId: integer,
  /** The chosen stores, joined by ",". */
  EntityIds: text,
});
export type PostSharingRequestStrRec = RecordOf<typeof PostSharingRequestStrRec>;

/** A post with its author line and audience, as the editor holds it. */
export const PostEditStrRec = record('PostEditStrRec', {
  UserAvatar_BinaryData: binary,
  User_Name: text,
  Post: PostRec,
  PostSharingStrList: list(PostSharingStrRec),
  PostSharingRequestsList: list(PostSharingRequestStrRec),
});
export type PostEditStrRec = RecordOf<typeof PostEditStrRec>;

// what the choices offer

export const ChannelStrRec = record('ChannelStrRec', {
  ConversationId: longInteger,
  StoreId: longInteger,
  StoreName: text,
  Name: text,
  Avatar: binary,
  TotalOfParticipants: integer,
});
export type ChannelStrRec = RecordOf<typeof ChannelStrRec>;

export const DepartmentSelectionStrRec = record('DepartmentSelectionStrRec', {
  DepartmentId: longInteger,
  DepartmentName: text,
  IsSelected: boolean,
  Show: startingAt(boolean, true),
});
export type DepartmentSelectionStrRec = RecordOf<typeof DepartmentSelectionStrRec>;

export const StoreStrRec = record('StoreStrRec', {
  StoreId: longInteger,
  StoreName: text,
  ExternalId: text,
  IsSelected: boolean,
});
export type StoreStrRec = RecordOf<typeof StoreStrRec>;
