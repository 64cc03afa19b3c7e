// The post in the editor: as it came, as it is now, and whom and which stores it is for.
import { computed, ref } from 'vue';
import { mergeStoreRequests, type StoreMode, storeMode, storeRequests } from '#app/feed/Feed_MCS/audience';
import { canChangePost } from '#app/feed/Feed_MCS/postRules';
import { PostEditStrRec } from '#app/feed/Feed_MCS/records';
import { PostSharingOption, PostType } from '#app/feed/Feed_MCS/staticLists';
import { currentUserId } from '#app/platform';
import { useSource } from '#app/platform/blocks/blocks';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { BooleanBooleanLocalUserStoreRecord } from '../records';
import { CheckIfCurrentUserIs_KOVAAdmin, CheckIfCurrentUserIs_KOVAManager, managesStore } from '../roles';
import * as server from './serverActions';

/**
 * The whole object goes along with the request for the post. The name and avatar also serve as
 * author for a post that comes without one.
 */
interface Inputs {
  PostId: number;
  FeedViewTypeId: number;
  CurrentUserName: string;
  CurrentUserAvatar: Uint8Array;
}

/** "12,7,30" without 7 is "12,30"; without a number that it does not hold it stays as it is. */
export function RemoveIdFromPostSharingRequests(IdsList: string, ValueToRemove: string): string {
  // Splitting compares whole numbers, so removing 7 leaves 17 alone. In "12,7,30" the 7 is at
  // index 1 and only that place is dropped. A number that is not there gives -1, which matches no
  // index, and removing 7 from "7" leaves an empty text.
  const ids = IdsList.split(',');
  const first = ids.indexOf(ValueToRemove);
  return ids.filter((_, i) => i !== first).join(',');
}

/**
 * Holds the editor's state around one fetched post. The form edits the fetched record in place,
 * while PostEditCopy and wasToSendNotification keep how it came; isChanged compares the two. Each
 * fetch sets this starting point anew.
 */
export function useEditedPost(own: Inputs) {
  let PostEditCopy = PostEditStrRec();
  let wasToSendNotification = true;
  const StoreSelection = ref<StoreMode>('All');
  const GetPostById = useSource(server.GetPostById.outputs(), () => server.GetPostById(own), {
    after: OnAfterFetch_GetPostById,
  });
  // The store in session comes first, and at most 50 stores are read from the local table.
  const GetLocalUserStore = useSource([], async () => {
    const stores = await LocalUserStore.rows((q) => q.orderBy('IsInSession', 'desc').limit(50));
    return stores.map((row) => BooleanBooleanLocalUserStoreRecord({ Show: true, LocalUserStore: row }));
  });
  const post = computed(() => GetPostById.data.Post);
  const isICT = computed(() => post.value.Post.PostTypeId === PostType.iCTCommunication);
  const mayChange = computed(() =>
    canChangePost(post.value.Post, {
      UserId: currentUserId(),
      IsAdmin: CheckIfCurrentUserIs_KOVAAdmin(),
      IsManager: CheckIfCurrentUserIs_KOVAManager(),
    }),
  );

  // The copy is made before the author is filled in, which is why that step has to write to both
  // records.
  function OnAfterFetch_GetPostById() {
    PostEditCopy = PostEditStrRec.copy(post.value);
    wasToSendNotification = GetPostById.data.IsToSendNotification;
    StoreSelection.value = storeMode(GetPostById.data.StoresSelection);
    fillInAuthor();
  }
  /** In the copy too, so that it is no change. */
  function fillInAuthor() {
    // An author that is already known is never replaced. As long as the name is empty, a later
    // call fills it in again.
    if (post.value.User_Name) return;
    const author = { User_Name: own.CurrentUserName, UserAvatar_BinaryData: own.CurrentUserAvatar };
    for (const one of [post.value, PostEditCopy]) Object.assign(one, author);
  }

  // Removing a store's entry must also take its id out of the requests, or the post would still
  // ask for that store. Removing store 7 turns EntityIds "12,7" into "12"; for a channel the
  // requests stay untouched.
  function OnClick_RemoveChannel(RowNum: number) {
    const [{ PostSharingOptionId, PostSharingEntityId }] = post.value.PostSharingStrList.splice(RowNum, 1);
    if (PostSharingOptionId !== PostSharingOption.store) return;
    for (const request of post.value.PostSharingRequestsList)
      request.EntityIds = RemoveIdFromPostSharingRequests(request.EntityIds, String(PostSharingEntityId));
  }
  const OnClick_RemoveStore = (RowNum: number) => GetPostById.data.StoresSelection.splice(RowNum, 1);

  /** A copy for checking and saving. An ICT post goes to the stores that the form shows, whatever its requests said. */
  function handedOver(IsDraft: boolean): PostEditStrRec {
    // IsDraft and the merged requests are set on the copy, so that handing over does not itself
    // change the post in the form or make isChanged true.
    const copy = PostEditStrRec.copy(post.value);
    copy.Post.IsDraft = IsDraft;
    if (isICT.value) {
      const shown = storeRequests(StoreSelection.value, GetPostById.data.StoresSelection, own.PostId);
      copy.PostSharingRequestsList = mergeStoreRequests(copy.PostSharingRequestsList, shown);
    }
    return copy;
  }

  return {
    GetPostById,
    GetLocalUserStore,
    StoreSelection,
    post,
    isICT,
    mayChange,
    isForStore: computed(() => post.value.Post.PostTypeId === PostType.storeInternal),
    hasSeveralStores: computed(() => GetLocalUserStore.data.length > 1),
    /** Somebody else's ICT post, opened by who may put it on the store's feed. */
    isToBePlaced: computed(() => isICT.value && !mayChange.value && managesStore()),
    // Gives 0 while the stores are not loaded, and also when none of them is in session.
    storeInSession: () =>
      GetLocalUserStore.data.find((row) => row.LocalUserStore.IsInSession)?.LocalUserStore.StoreId ?? 0,
    // The notification flag lies outside the post record, so it needs a comparison of its own.
    isChanged: () =>
      GetPostById.data.IsToSendNotification !== wasToSendNotification ||
      !PostEditStrRec.equal(PostEditCopy, post.value),
    fillInAuthor,
    OnClick_RemoveChannel,
    OnClick_RemoveStore,
    handedOver,
  };
}
export type EditedPost = ReturnType<typeof useEditedPost>;
