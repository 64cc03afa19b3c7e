/*
 * Shows one of the choices of the post form and carries its result back into the edited post. The
 * stores and the period have a block each; the audience has three, picked by whom the post is for
 * and how many stores the user has. A block gets its start values from `edited` and hands its
 * result to a handler here, which waits for `close` and then writes to the post. The host asks a
 * block to save through the `CallSelect...` inputs, so nothing is written while the user is still
 * choosing.
 */
import type { FunctionalComponent } from 'vue';
import { mergeStoreRequests, type StoreMode } from '#app/feed/Feed_MCS/audience';
import type { PostSharingRequestStrRec, PostSharingStrRec, StoreStrRec } from '#app/feed/Feed_MCS/records';
import type { DateTime } from '#app/platform';
import { WB_PostEdit_ChannelSelection_ICT } from './choices/WB_PostEdit_ChannelSelection_ICT';
import { WB_PostEdit_ChannelSelection_MultiStore } from './choices/WB_PostEdit_ChannelSelection_MultiStore';
import { WB_PostEdit_ChannelSelection_SingleStore } from './choices/WB_PostEdit_ChannelSelection_SingleStore';
import { WB_PostEdit_StoreSelection_ICTRole } from './choices/WB_PostEdit_StoreSelection_ICTRole';
import { WB_PostEdit_TimeSpanSelection } from './choices/WB_PostEdit_TimeSpanSelection';
import type { EditedPost } from './editedPost';

export type ChoiceName = 'stores' | 'audience' | 'period';

interface Props {
  choice: ChoiceName;
  edited: EditedPost;
  /** Those of the editor. */
  inputs: {
    PostId: number;
    ButtonId: string;
    IsOnline: boolean;
    CallSelectStores: boolean;
    CallSelectChannels: boolean;
    CallSelectTimeSpan: number;
  };
  close: () => Promise<void>;
  ToggleLoading: (IsLoading: boolean) => unknown;
}

/** The choice that stands in the form's place. What it hands over goes into the post once it has closed. */
export const OpenChoice: FunctionalComponent<Props> = ({ choice, edited, inputs, close, ToggleLoading }) => {
  const { PostId, ButtonId } = inputs;
  const post = edited.post.value;

  async function Handler_SaveStorelSelection(
    requests: PostSharingRequestStrRec[],
    stores: StoreStrRec[],
    mode: StoreMode,
  ) {
    // If closing fails, the lines below do not run and the post keeps its former stores. The two
    // other handlers keep this order too.
    await close();
    // The new requests are merged with those already in the post, whereas a saved audience
    // replaces the whole list.
    post.PostSharingRequestsList = mergeStoreRequests(post.PostSharingRequestsList, requests);
    // This list is also what the stores choice starts from when it is opened again.
    edited.GetPostById.data.StoresSelection = stores;
    edited.StoreSelection.value = mode;
  }
  async function Handler_SaveChannelSelection(
    entries: PostSharingStrRec[],
    requests: PostSharingRequestStrRec[],
  ) {
    await close();
    // Entries and requests belong together, so both are replaced in one go, also when the requests
    // are empty.
    Object.assign(post, { PostSharingStrList: entries, PostSharingRequestsList: requests });
  }
  async function Handler_SaveTimeSpanSelection(VisibleFrom: DateTime, VisibleTo: DateTime) {
    await close();
    Object.assign(post.Post, { VisibleFrom, VisibleTo });
  }

  // The block for the stores takes its sign to save under the name `CallSelectChannels`, so
  // `CallSelectStores` is passed there.
  if (choice === 'stores')
    return (
      <WB_PostEdit_StoreSelection_ICTRole
        {...{ PostId, ButtonId, ToggleLoading }}
        CallSelectChannels={inputs.CallSelectStores}
        IsOnline={inputs.IsOnline}
        StoreSelectionList={edited.GetPostById.data.StoresSelection}
        SaveStoreSelection={Handler_SaveStorelSelection}
      />
    );
  if (choice === 'period')
    return (
      <WB_PostEdit_TimeSpanSelection
        PostId={PostId}
        PostCreatedOn={post.Post.CreatedOn}
        PostVisibleFrom={post.Post.VisibleFrom}
        PostVisibleTill={post.Post.VisibleTo}
        CallSelectTimeSpan={inputs.CallSelectTimeSpan}
        TimeSpanSelected={Handler_SaveTimeSpanSelection}
      />
    );
  // What the three audience blocks have in common; each adds only what it needs itself.
  const audience = {
    ButtonId,
    ToggleLoading,
    CallSelectChannels: inputs.CallSelectChannels,
    PostSharingSelectionList: post.PostSharingStrList,
    SaveChannelSelection: Handler_SaveChannelSelection,
  };
  // Whether the post is for a store is asked first: the number of stores matters only for a post
  // that is.
  if (!edited.isForStore.value) return <WB_PostEdit_ChannelSelection_ICT {...audience} PostId={PostId} />;
  if (!edited.hasSeveralStores.value) return <WB_PostEdit_ChannelSelection_SingleStore {...audience} />;
  return (
    <WB_PostEdit_ChannelSelection_MultiStore
      {...audience}
      IsOnline={inputs.IsOnline}
      LocalUserStores={edited.GetLocalUserStore.data}
    />
  );
};
OpenChoice.props = ['choice', 'edited', 'inputs', 'close', 'ToggleLoading'];
