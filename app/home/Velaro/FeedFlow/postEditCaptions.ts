// What the header and the main button around the editor say.
import { computed, type Ref } from 'vue';
import { PostType } from '#app/feed/Feed_MCS/staticLists';
import { managesStore } from '#app/feed/Feed_MCW/roles';
import type { ChoiceName } from '#app/feed/Feed_MCW/WBFlowPostEdit/OpenChoice';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { useSource } from '#app/platform/blocks/blocks';
import * as server from './postEditActions';

const choiceTitles: Record<ChoiceName, string> = {
  stores: 'Winkels',
  audience: 'Zichtbaar voor',
  period: 'Zichtbaar van - tot',
};

interface Edited {
  own: { PostId: number };
  isUnplaced: boolean;
  choice: Ref<ChoiceName | undefined>;
  /** The editor knows it too, also when one of the calls here gets lost. */
  isToBePlaced: () => boolean;
}

/**
 * Both texts follow the same order: an open choice goes first, then what is known of the post.
 * They are computed, so they change as the calls come in.
 */
export function useCaptions({ own, isUnplaced, choice, isToBePlaced }: Edited) {
  // An unreachable server gives an empty list, so the post then does not count as an ICT post.
  const fetchPost = async () => (await server.GetPostById(own).catch(unlessUnreachable))?.List ?? [];
  const GetPostById = useSource([], fetchPost, {
    // The right to place is asked only for an ICT post, once its type is known.
    after: (): unknown => isICTPost.value && CheckCanEditICTPost.refresh().catch(unlessUnreachable),
  });
  const CheckCanEditICTPost = useSource({ CanEdit: false }, () => server.CheckCanEditICTPost(own), {
    onDemand: true,
  });
  const isICTPost = computed(() => GetPostById.data[0]?.Post.PostTypeId === PostType.iCTCommunication);

  const title = computed(() => {
    if (choice.value) return choiceTitles[choice.value];
    if (!own.PostId) return 'Nieuw bericht';
    // The server's answer wins once it is there; until then the editor decides. With CanEdit false
    // the title is 'Wijzig bericht', even if isToBePlaced() is true.
    const { isFetched, data } = CheckCanEditICTPost;
    return (isFetched ? data.CanEdit : isToBePlaced()) ? 'Bericht plaatsen op newsfeed' : 'Wijzig bericht';
  });
  const caption = computed(() => {
    if (choice.value) return 'Opslaan';
    // One of three grounds is enough; the last needs both an ICT post and a user who manages the
    // store.
    const isPlacing = isUnplaced || isToBePlaced() || (isICTPost.value && managesStore());
    return isPlacing ? 'Plaats bericht' : 'Wijzig bericht';
  });
  return { title, caption };
}
