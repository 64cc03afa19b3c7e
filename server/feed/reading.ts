// The calls of those who read the feed and respond to it; the rules stand in the files that they call.
import * as detail from '#app/feed/Feed_MCW/detail/serverActions';
import { GetLikedByUsers } from '#app/feed/Feed_MCW/likes/serverActions';
import * as list from '#app/feed/Feed_MCW/list/serverActions';
import * as poll from '#app/feed/Feed_MCW/poll/serverActions';
import { ofCard, ofView, PostSharing_StatusUpdate_All } from '#app/feed/Feed_MCW/post/serverActions';
import { GetPostSharingsByStatus } from '#app/feed/Feed_MCW/stores/serverActions';
import { OS_KOVA_ICT_Communication } from '#app/libraries/DOvuri_Lib/roles';
import { serve, signedIn, withRole } from '../core/actions';
import { contentOf, postDetails } from './details';
import { countWaitingPosts, feedPage } from './feed';
import { answerPoll, pollOf, pollStatusOf } from './polls';
import { removePost } from './posts';
import {
  addComment,
  commentsOf,
  countsOf,
  deleteComment,
  likePost,
  likersOf,
  likesOf,
  unlikePost,
} from './responses';
import { handleForStore, storeStatusesOf } from './stores';

// the feed and its posts

serve(list.GetFeedsForUserInSession, signedIn, (request, caller) => feedPage(caller, request));
// Handlers that only read mostly pass on the userId, but the count, like the feed, depends on the
// caller as a whole.
serve(list.CountICTPostsWaiting, signedIn, async ({ StoreId }, caller) => ({
  Count: await countWaitingPosts(caller, StoreId),
}));
// Rights are not checked here: removePost throws a refusal, and the empty record means that it
// worked.
serve(list.Post_Remove, signedIn, async ({ PostId }, caller) => {
  await removePost(caller, PostId);
  return {};
});
// The store goes along because the date of an ICT post differs by store: the open post must show
// the date of the card it was opened from.
serve(detail.GetPostById, signedIn, async ({ PostId, StoreId }, { userId }) => ({
  Post_Out: await postDetails(userId, PostId, StoreId),
}));
// Card and open post each have an action of this name; both must be served, and with the same
// answer.
serve(ofCard.GetFilesAndImages, signedIn, ({ PostId }, { userId }) => contentOf(userId, PostId));
serve(ofView.GetFilesAndImages, signedIn, ({ PostId }, { userId }) => contentOf(userId, PostId));

// posts that go to stores

serve(
  PostSharing_StatusUpdate_All,
  signedIn,
  async ({ PostSharingStatusId_New: status, ...place }, caller) => {
    // What remains in place is the post and the store. The status comes from the phone as it is,
    // and handleForStore refuses all but two values.
    await handleForStore(caller, { ...place, status });
    return {};
  },
);
// The role is asked for here because storeStatusesOf itself checks no more than that the user can
// see the post.
serve(GetPostSharingsByStatus, withRole(OS_KOVA_ICT_Communication), async ({ PostId }, { userId }) => ({
  List: await storeStatusesOf(userId, PostId),
}));

// likes

for (const { PostLike_Create_Wrapper, PostLike_Delete_Wrapper } of [ofCard, ofView]) {
  serve(PostLike_Create_Wrapper, signedIn, async (place, caller) => ({
    PostLikeId: await likePost(caller, place),
  }));
  // Both identifiers are numbers, so the compiler would not notice them swapped: the like comes
  // first, then the post.
  serve(PostLike_Delete_Wrapper, signedIn, async ({ PostLikeId, PostId }, caller) => {
    await unlikePost(caller, PostLikeId, PostId);
    return {};
  });
}
// Both get likes and comments together, as they stand under a card.
for (const action of [
  list.GetTotalLikesCountByPostId,
  list.GetTotalLikesCountByPostIdForFirebaseNotification,
])
  serve(action, signedIn, ({ PostId }, { userId }) => countsOf(userId, PostId));
// Same name as the action of the list, but another answer: the user's own like is in it and the
// number of comments is not.
serve(detail.GetTotalLikesCountByPostId, signedIn, ({ PostId }, { userId }) => likesOf(userId, PostId));
// The card expects a list with one row, also when there are no likes or the post cannot be seen:
// then Count is 0.
serve(ofCard.GetPostLikesByPostId, signedIn, async ({ PostId }, { userId }) => ({
  List: [{ Count: (await likesOf(userId, PostId)).NumberOfLikes }],
}));
serve(GetLikedByUsers, signedIn, async ({ PostId }, { userId }) => ({
  UserList: await likersOf(userId, PostId),
}));

// comments

serve(detail.GetPostComments, signedIn, async ({ PostId, MaxRecords }, { userId }) => ({
  PostComments: await commentsOf(userId, PostId, MaxRecords),
}));
// The phone's Comment becomes Text. The GUID must go along, since addComment recognises a repeated
// sending by it.
serve(detail.WB_Wrapper_CreatePostComment, signedIn, async ({ Comment, PostId, StoreId, GUID }, caller) => {
  await addComment(caller, { PostId, StoreId, Text: Comment, GUID });
  return {};
});
// The comment's identifier is enough: deleteComment finds the post through it and judges the
// rights there.
serve(detail.WB_Wrapper_PostCommentDelete, signedIn, async ({ PostCommentId }, caller) => {
  await deleteComment(caller, PostCommentId);
  return {};
});

// polls

serve(poll.GetSurveyQuestionAndStatus, signedIn, async ({ PostId }, { userId }) => ({
  QuestionAndStatus: await pollStatusOf(userId, PostId),
}));
serve(poll.GetSurvey, signedIn, async ({ PostId }, { userId }) => ({
  QuestionAndOptions: await pollOf(userId, PostId),
}));
serve(
  poll.Survey_SubmitAnswerByPostId,
  signedIn,
  async ({ SelectedOptionId: OptionId, ...asked }, caller) => {
    // The rest in asked names the post and the question; the option alone changes its name.
    await answerPoll(caller, { ...asked, OptionId });
    return {};
  },
);
