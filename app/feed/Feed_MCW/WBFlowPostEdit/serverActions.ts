// What the editor of posts and its choices ask the server.
import {
  DepartmentSelectionStrRec,
  PostEditAttachmentRec,
  PostEditStrRec,
  PostVideoAttachmentRec,
  PostVisibilityTimeSpanStrRec,
  StoreStrRec,
} from '#app/feed/Feed_MCS/records';
import {
  binary,
  boolean,
  dateTime,
  integer,
  list,
  longInteger,
  outcome,
  serverModule,
  startingAt,
  text,
} from '#app/platform';
import { PostEditConversationRec, RoleIdentifierTextBooleanRecord, StoreStrBooleanRecord } from '../records';

const action = serverModule('Feed_MCW', 10);
const dataOf = (at: string) => ({ at, kind: 'DataAction' }) as const;

const editor = 'MainFlow/WB_PostEdit';

/** The post with the name of a new editing session; for identifier 0 a new post that fits the view. */
export const GetPostById = action(
  'GetPostById',
  'c4Yq0mVtRk2Hn8sLw1ZpDg',
  { PostId: longInteger, FeedViewTypeId: integer },
  {
    Post: PostEditStrRec,
    StoresSelection: list(StoreStrRec),
    GUID: text,
    IsVideoSharingEnabled: boolean,
    /** As the writer left it in a draft. */
    IsToSendNotification: startingAt(boolean, true),
  },
  dataOf(editor),
);
export const GetAttachments = action(
  'GetAttachments',
  'Jt7eB3xUQf9aKd5Mv0NrhA',
  { PostId: longInteger },
  {
    ImageList: list(PostEditAttachmentRec),
    FileList: list(PostEditAttachmentRec),
    Video: PostVideoAttachmentRec,
  },
  dataOf(editor),
);

/** Parks a picked image or document until the post is saved. */
export const TemporaryBlob_Save = action(
  'TemporaryBlob_Save',
  'p2Wn6GdyS_8cTq4Lh7XkEw',
  { SessionGUID: text, BinaryData: binary, FileName: text, MimeType: text, AttachmentTypeId: integer },
  { TemporaryBlobId: longInteger, ...outcome },
  // as long as nothing may move on a shop's line while what left the app still waits in the phone
  { at: editor, timeout: 60 },
);
export const TemporaryBlob_DeleteById = action(
  'TemporaryBlob_DeleteById',
  'Hs1uZ9bMTe-3Fy6Qa0VoCg',
  { TemporaryBlobId: longInteger, GUID: text },
  {},
  { at: editor },
);
/** A stored attachment goes when this session is saved. */
export const TemporaryBlob_Unsave = action(
  'TemporaryBlob_Unsave',
  'r8KcD5jwQx2mNi7Ub4YtLA',
  { GUID: text, PostAttachmentId: longInteger, AnotherGUID: text },
  outcome,
  { at: editor },
);

const period = 'WBFlowPostEdit/WB_PostEdit_TimeSpanSelection';

/** The period as the form shows it. */
export const CheckPostTimeSpan = action(
  'CheckPostTimeSpan',
  'f0AoR6vkSn4Ez1Pg9WdjQw',
  { PostVisibleFrom: dateTime, PostVisibleTill: dateTime },
  { Result: PostVisibilityTimeSpanStrRec },
  dataOf(period),
);
export const Post_CheckPostTimeSpans = action(
  'Post_CheckPostTimeSpans',
  'Xb3lT7qhRu5yCm2Js8GeVg',
  {
    PostVisibilityTimeSpanStr: PostVisibilityTimeSpanStrRec,
    IsEditingPost: boolean,
    OldFromDateTime: dateTime,
  },
  {
    IsFromDateValid: boolean,
    FromDateValidationMessage: text,
    /** The null date: as soon as it is placed. */
    FromDateTime: dateTime,
    IsEndDateValid: boolean,
    EndDateTime: dateTime,
    EndDateValidationMessage: text,
  },
  { at: period },
);

const audience = (variant: string) => dataOf(`WBFlowPostEdit/WB_PostEdit_ChannelSelection_${variant}`);

export const GetRoles = action(
  'GetRoles',
  'n5IgY1pzQc7Ow3Hf6BsaKw',
  {},
  { List: list(RoleIdentifierTextBooleanRecord) },
  audience('ICT'),
);
export const GetDepartments = action(
  'GetDepartments',
  'Ue9vM4atTj0Lk8Rx2DqnFA',
  {},
  { List: list(DepartmentSelectionStrRec) },
  audience('ICT'),
);

// the channels of the user's stores
const conversations = ['GetConversations', 'w6ShP2ceRy1Zb5Nt7AmiJg', {}] as const;
const channels = list(PostEditConversationRec);
export const GetConversations_ICT = action(...conversations, { List: channels }, audience('ICT'));
export const GetConversations_MultiStore = action(
  ...conversations,
  { PostEditConversations: channels },
  audience('MultiStore'),
);
export const GetConversations_SingleStore = action(
  ...conversations,
  { PostEditConversations: channels },
  audience('SingleStore'),
);

/** Every store of the chain; those that are named come ticked. */
export const GetStores = action(
  'GetStores',
  'Lq4dE8orSw6Xg0Cu3TzbMQ',
  { StoreSelectionIds: text },
  { List: list(StoreStrBooleanRecord) },
  dataOf('WBFlowPostEdit/WB_PostEdit_StoreSelection_ICTRole'),
);
