// The module's client actions as a script of a page calls them: plain values in order, the outputs by name.
// Nothing here is put on `window`; a script is handed the table.
import { boolean, type Fields, integer, list, longInteger, text, type Values } from '#app/platform';
import { Wrapper_DeleteDraftPost, Wrapper_GetDraftPostByUserId } from './drafts';
import {
  LocalUserStoreFeedFeatures_CreateOrUpdateAll,
  LocalUserStoreFeedFeatures_DeleteAll,
  SyncUserStoreFeedFeatures,
} from './features';
import { CreateOrUpdatePost_Communication_Wrapper, CreateOrUpdatePost_Wrapper, Post_Validate } from './posts';
import { ProcessNotification_PostCreationConfigurationChang } from './pushes';
import {
  LocalUserStoreFeedFeaturesRec,
  PostEditAttachmentRec,
  PostEditStrRec,
  PostVideoAttachmentRec,
} from './records';
import { Format_AddHttptoURL, Format_NumberComments } from './texts';

/** A missing argument takes its default. `output` names what an action answers as a bare value. */
const entry =
  <I extends Fields>(inputs: I, action: (given: Values<I>) => unknown, output?: string) =>
  async (...values: unknown[]) => {
    // Arguments are matched by place: the order of the keys in `inputs` is the order in which a
    // script passes them, so moving a key changes what existing scripts mean.
    const given = Object.entries(inputs).map(([name, field], i) => {
      // `??` replaces only null and undefined; a given 0, false or "" is kept.
      const value = values[i] ?? field.make();
      // Only text and booleans are converted, so 12 becomes "12" for a URL; numbers, lists and
      // records pass as they came.
      return [name, field === text ? String(value) : field === boolean ? Boolean(value) : value];
    });
    const answer = await action(Object.fromEntries(given));
    // With an output name even 0 is wrapped, as in `{ PostId: 0 }`. Without one a record passes
    // unchanged, and an action that answers nothing gives an empty object.
    return output ? { [output]: answer } : (answer ?? {});
  };

const edited = {
  Post: PostEditStrRec,
  ImageList: list(PostEditAttachmentRec),
  FileList: list(PostEditAttachmentRec),
};
/**
 * Spread first, these fields take the first five places: post, images, files, video and GUID.
 */
const saved = { ...edited, VideoAttachment: PostVideoAttachmentRec, GUID: text };

/**
 * The two save entries differ after the fifth place: `StoreId` is the sixth argument of the
 * communication one and the ninth of the other. Keep each order as it is.
 */
export const pageScripts = {
  CreateOrUpdatePost_Communication_Wrapper: entry(
    { ...saved, StoreId: longInteger, ApplicationId: text, DesktopApplicationId: text, IsDraftPost: boolean },
    CreateOrUpdatePost_Communication_Wrapper,
  ),
  CreateOrUpdatePost_Wrapper: entry(
    {
      ...saved,
      DesktopApplicationId: text,
      ApplicationId: text,
      IsToSendFeed: boolean,
      StoreId: longInteger,
      IsDraftPost: boolean,
    },
    CreateOrUpdatePost_Wrapper,
  ),
  Format_AddHttptoURL: entry({ URL: text }, ({ URL }) => Format_AddHttptoURL(URL), 'FormattedURL'),
  Format_NumberComments: entry(
    { count: integer },
    ({ count }) => Format_NumberComments(count),
    'FormattedNumberOfComments',
  ),
  LocalUserStoreFeedFeatures_CreateOrUpdateAll: entry(
    { rows: list(LocalUserStoreFeedFeaturesRec) },
    ({ rows }) => LocalUserStoreFeedFeatures_CreateOrUpdateAll(rows),
  ),
  LocalUserStoreFeedFeatures_DeleteAll: entry({}, LocalUserStoreFeedFeatures_DeleteAll),
  Post_Validate: entry(edited, Post_Validate),
  ProcessNotification_PostCreationConfigurationChang: entry(
    { PushNotificationTypeId: integer, StoreId: longInteger },
    ProcessNotification_PostCreationConfigurationChang,
  ),
  SyncUserStoreFeedFeatures: entry({}, SyncUserStoreFeedFeatures),
  Wrapper_DeleteDraftPost: entry({ PostId: longInteger }, ({ PostId }) => Wrapper_DeleteDraftPost(PostId)),
  Wrapper_GetDraftPostByUserId: entry(
    { UserId: integer },
    ({ UserId }) => Wrapper_GetDraftPostByUserId(UserId),
    'PostId',
  ),
};
