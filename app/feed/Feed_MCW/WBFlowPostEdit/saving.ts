// What the editor's main button does with the post. Neither changes anything in the editor.

import type { Ref } from 'vue';
import {
  CreateOrUpdatePost_Communication_Wrapper,
  CreateOrUpdatePost_Wrapper,
  Post_Validate,
} from '#app/feed/Feed_MCS/posts';
import { PostSharingStatus } from '#app/feed/Feed_MCS/staticLists';
import { PostSharing_StatusUpdate_All } from '../post/serverActions';
import type { Attachments } from './attachments';
import type { EditedPost } from './editedPost';

interface Held {
  edited: EditedPost;
  attachments: Attachments;
  /** Up while an attachment is on its way to the server, or out of the post. */
  IsLoading: Ref<boolean>;
}
interface Wishes {
  IsDraftPost: boolean;
  IsToSendFeed: boolean;
  ApplicationId: string;
  DesktopApplicationId: string;
}

/** Why the post cannot be saved like this, for the user to read; "" when it can. */
export function problemWith({ edited, attachments, IsLoading }: Held, IsDraftPost: boolean): string {
  const { isFetched, data } = attachments.GetAttachments;
  // without its attachments a save would take the post's video away
  const isFilled = isFetched && edited.GetPostById.isFetched && edited.GetLocalUserStore.isFetched;
  if (!isFilled) return 'Het bericht is nog niet geladen. Probeer het zo nog eens.';
  if (IsLoading.value) return 'Wacht even: een bijlage is nog onderweg.';
  if (edited.isToBePlaced.value) return '';
  if (!edited.mayChange.value) return 'Je mag dit bericht niet wijzigen.';
  return Post_Validate({ ...data, Post: edited.handedOver(IsDraftPost) }).ErrorMessage;
}

export async function save(held: Held, { IsToSendFeed, ...wishes }: Wishes) {
  const { edited, attachments } = held;
  const problem = problemWith(held, wishes.IsDraftPost);
  if (problem) return { Success: false, ErrorMessage: problem };
  const Post = edited.handedOver(wishes.IsDraftPost);
  const StoreId = edited.storeInSession();
  if (edited.isToBePlaced.value) {
    const placing = { PostId: Post.Post.Id, StoreId, PostSharingStatusId_New: PostSharingStatus.posted };
    const { Result, ErrorMessage } = await PostSharing_StatusUpdate_All(placing);
    return { Success: Result, ErrorMessage };
  }
  await attachments.parkRest();
  const { ImageList, FileList, Video: VideoAttachment } = attachments.GetAttachments.data;
  const { GUID } = edited.GetPostById.data;
  const written = { ...wishes, Post, ImageList, FileList, VideoAttachment, GUID, StoreId };
  return edited.isForStore.value
    ? CreateOrUpdatePost_Wrapper({ ...written, IsToSendFeed })
    : CreateOrUpdatePost_Communication_Wrapper(written);
}
