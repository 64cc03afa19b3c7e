// The sheet with the options of a post in the feed.
import { reactive } from 'vue';
import type { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { useBusy } from '#app/platform/blocks/busy';
import { optionsFor } from '../post/options';
import { PostOptionsRec } from '../records';

type Choice = (PostId: number) => unknown;

/**
 * The host calls open with a post and draws sheet() in its own output. A button of the sheet calls
 * run with its index, which ends in edit or remove for the PostId that open has put in
 * PostOptions.
 */
export function usePostOptions({ edit, remove }: { edit: Choice; remove: Choice }) {
  const PostOptions = reactive(PostOptionsRec());
  function close() {
    PostOptions.ShowActionSheet = false;
  }
  /** Both sheets begin with the way to the editor; only one goes on to deleting. */
  const { isBusy, run } = useBusy((ButtonIndex: number) => {
    // The sheet goes before the work begins. PostId is still there for the next line, as close
    // changes nothing but ShowActionSheet.
    close();
    // Index 1 edits and every other index removes, so a further button in a sheet needs its own
    // case here.
    return (ButtonIndex === 1 ? edit : remove)(PostOptions.PostId);
  });
  return {
    open(post: PostStr_ForSessionUserRec) {
      Object.assign(PostOptions, {
        ShowActionSheet: true,
        ActionSheetId: optionsFor(post),
        PostId: post.Post_Id,
      });
    },
    sheet: () => (
      <>
        {isBusy.value && <WB_LoaderPageOverlay />}
        <WB_ActionSheet
          ActionSheetCallerId={PostOptions.ActionSheetId}
          IsOpen={PostOptions.ShowActionSheet}
          Action={run}
          Cancel={close}
        />
      </>
    ),
  };
}
