// What the server keeps of the feed.
import { PostRec } from '#app/feed/Feed_MCS/records';
import {
  PostAttachmentRec,
  PostCommentRec,
  PostLikeRec,
  PostSharingRec,
  PostSharingRequestRec,
  PostSurveyRec,
  StoreFeedSettingHistoryRec,
  StoreFeedSettingRec,
} from '#app/feed/Feed_MCS/serverRecords';
import { OptionsRec, QuestionRec, SurveyRec } from '#app/feed/Survey_MCS/records';
import { boolean, dateTime, integer, record, reference, text } from '#app/platform';
import { table } from '../core/database';

export const Post = table(
  'Post',
  record('Post', {
    ...PostRec.fields,
    /** The editing session in which it was made. */
    GUID: text,
    /** The one that placed it, or kept it last as a draft. */
    SavedGUID: text,
    /** Its readers get an alert. */
    IsToSendFeed: boolean,
    /** Its readers have heard of it. */
    IsAnnounced: boolean,
  }),
  { numbered: true, indexes: [['GUID'], ['CreatedBy'], ['VisibleFrom'], ['IsAnnounced']] },
);
export type Post = ReturnType<typeof Post.rec>;

/** The stores in whose feed a post is, and what each did with it. */
export const PostStore = table(
  'PostStore',
  record('PostStore', {
    PostId: reference,
    StoreId: reference,
    PostSharingStatusId: reference,
    /** Its place in the store's feed: when it began to show there. */
    OrderDateTime: dateTime,
    /** It came to this store after the others had heard of it, and this one has not yet. */
    IsToBeAnnounced: boolean,
    UpdatedBy: reference,
    UpdatedOn: dateTime,
  }),
  {
    key: ['PostId', 'StoreId'],
    indexes: [['StoreId', 'OrderDateTime'], ['StoreId', 'PostSharingStatusId'], ['IsToBeAnnounced']],
  },
);
export type PostStore = ReturnType<typeof PostStore.rec>;

/** The entries of its audience. */
export const PostSharing = table('PostSharing', PostSharingRec, { numbered: true, indexes: [['PostId']] });
export const PostSharingRequest = table('PostSharingRequest', PostSharingRequestRec, {
  numbered: true,
  indexes: [['PostId']],
});

export const PostAttachment = table(
  'PostAttachment',
  record('PostAttachment', {
    ...PostAttachmentRec.fields,
    /** Its place among those of the post. */
    Position: integer,
  }),
  {
    numbered: true,
    indexes: [['PostId'], ['FileId'], ['SmallFileId'], ['CreatedBy', 'SessionGUID']],
  },
);
export type PostAttachment = ReturnType<typeof PostAttachment.rec>;

export const PostComment = table(
  'PostComment',
  record('PostComment', {
    ...PostCommentRec.fields,
    /** As its writer's phone named it. */
    GUID: text,
  }),
  { numbered: true, indexes: [['PostId', 'CreatedOn']] },
);
export const PostLike = table('PostLike', PostLikeRec, {
  numbered: true,
  indexes: [['PostId', 'CreatedBy']],
});

export const PostSurvey = table('PostSurvey', PostSurveyRec, { key: ['PostId'] });
export const Survey = table('Survey', SurveyRec, { numbered: true });
export const Question = table('SurveyQuestion', QuestionRec, { numbered: true, indexes: [['SurveyId']] });
export const Options = table('SurveyOptions', OptionsRec, { numbered: true, indexes: [['QuestionId']] });
/** Everybody chooses once. */
export const ChosenOption = table(
  'SurveyChosenOption',
  record('SurveyChosenOption', {
    QuestionId: integer,
    UserId: integer,
    OptionsId: integer,
    CreatedOn: dateTime,
  }),
  { key: ['QuestionId', 'UserId'] },
);

export const StoreFeedSetting = table('StoreFeedSetting', StoreFeedSettingRec, {
  numbered: true,
  indexes: [['StoreId']],
});
export const StoreFeedSettingHistory = table('StoreFeedSettingHistory', StoreFeedSettingHistoryRec, {
  numbered: true,
});
