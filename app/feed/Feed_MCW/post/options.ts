// What a user may do with a post in the feed. The server checks it again.
import { canChangePost } from '#app/feed/Feed_MCS/postRules';
import type { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { PostContentType, PostSharingStatus } from '#app/feed/Feed_MCS/staticLists';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId } from '#app/platform';
import { CheckIfCurrentUserIs_KOVAAdmin, CheckIfCurrentUserIs_KOVAManager, managesStore } from '../roles';

const { waitingToBePosted, markedAsRead } = PostSharingStatus;

/** A post that the store has only read can still be placed. */
export const canPlace = ({ PostSharingStatusId }: PostStr_ForSessionUserRec): boolean =>
  [waitingToBePosted, markedAsRead].includes(PostSharingStatusId) && managesStore();

/** The action sheet with the user's options; 0 when there are none. */
export function optionsFor(post: PostStr_ForSessionUserRec): number {
  if (post.Post_ContentTypeId === PostContentType.survey) return 0;
  const canChange = canChangePost(
    { Id: post.Post_Id, PostTypeId: post.PostTypeId, CreatedBy: post.User_Id },
    {
      UserId: currentUserId(),
      IsAdmin: CheckIfCurrentUserIs_KOVAAdmin(),
      IsManager: CheckIfCurrentUserIs_KOVAManager(),
    },
  );
  if (canChange) return ActionSheetCaller.postOptions;
  return canPlace(post) ? ActionSheetCaller.postPlaceOptions : 0;
}
