// The post that the user is writing and has kept for later; there is one at most.
import { nullDateTime } from '#app/platform';
import { showError } from '#app/platform/screens/messages';
import { Post_DeleteDraft, Post_GetDraftByUserId } from './serverActions';

/** 0 when there is none. */
export async function Wrapper_GetDraftPostByUserId(UserId = 0): Promise<number> {
  const { PostId } = await Post_GetDraftByUserId({ UserId });
  return PostId;
}

let saves = 0;
/** Tells the server which of an editing session's saves, or its deletion, was asked for last. */
export const nextSaveNumber = (): number => ++saves;

/** What was written in it elsewhere since `CreatedOn`, as the editor opened it, stays. */
export async function Wrapper_DeleteDraftPost(
  PostId = 0,
  { GUID, CreatedOn } = { GUID: '', CreatedOn: nullDateTime },
): Promise<void> {
  const { Success, ErrorMessage } = await Post_DeleteDraft({
    ...{ PostId, GUID, CreatedOn },
    SaveNumber: nextSaveNumber(),
  });
  if (!Success) showError(ErrorMessage);
}
