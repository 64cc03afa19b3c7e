/*
 * Shows the stores that one post was sent to, narrowed by the status picked in a row of segments.
 * The server action takes just the post, so its answer holds the stores of all statuses. Picking a
 * segment changes a local ref, and the computed list filters the rows already fetched without a
 * new call. Changed inputs refresh the source instead and leave the picked status as it was.
 */
import { computed, defineComponent, ref } from 'vue';
import type { PostSharingStoreStatusStrRec } from '#app/feed/Feed_MCS/shownRecords';
import { PostSharingStatus } from '#app/feed/Feed_MCS/staticLists';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Segments } from '#app/look/Segments';
import { SourceView } from '#app/look/SourceView';
import { longInteger } from '#app/platform';
import { inputs, plain, useBlock, useSource } from '#app/platform/blocks/blocks';
import { LongList } from '#app/platform/blocks/LongList';
import { Format_StoreNameWithoutPrefix } from '#app/users/UserManagement_CS/storeName';
import * as server from './serverActions';

/**
 * `Id` 0 means no filter, so no sharing status may have 0 as its identifier.
 */
const filters = [
  { Id: 0, Label: 'Alle' },
  { Id: PostSharingStatus.waitingToBePosted, Label: 'Wacht' },
  { Id: PostSharingStatus.posted, Label: 'Geplaatst' },
  { Id: PostSharingStatus.markedAsRead, Label: 'Gelezen' },
];

function row({ StoreName, ExternalId, City, PostSharingStatusId }: PostSharingStoreStatusStrRec) {
  // The lookup may find no row; the badge is then drawn without class or label.
  const status = PostSharingStatus.row(PostSharingStatusId);
  return (
    <WB_ListItemContentRow_v2>
      {{
        title: () => Format_StoreNameWithoutPrefix(StoreName),
        // An empty part drops out with its separator: without a `City` just the `ExternalId`
        // remains, with no dot behind it.
        content: () => [ExternalId, City].filter(Boolean).join(' · '),
        badge: () => <span class={['tag', status?.CSSClass]}>{status?.Label}</span>,
      }}
    </WB_ListItemContentRow_v2>
  );
}

/** The stores that a post was sent to, with what each did. */
export const WB_PostStoreList = defineComponent({
  name: 'WB_PostStoreList',
  props: inputs({ PostId: longInteger }),
  setup(props) {
    const { own } = useBlock(props, {
      // Names a constant declared further down, which works because the arrow reads it when
      // called, not while `useBlock` is being set up.
      OnParametersChanged: (): unknown => GetPostSharingsByStatus.refresh(),
    });
    const GetPostSharingsByStatus = useSource(
      server.GetPostSharingsByStatus.outputs(),
      () => server.GetPostSharingsByStatus({ PostId: own.PostId }),
      { live: true },
    );
    const PostSharingStatusId_Selected = ref(0);
    const stores = computed(() => {
      const wanted = PostSharingStatusId_Selected.value;
      // With 0 picked `!wanted` holds for every row, so all pass.
      return plain(GetPostSharingsByStatus.data).List.filter(
        (one) => !wanted || one.PostSharingStatusId === wanted,
      );
    });
    function OnChange_PostSharingStatus(PostSharingStatusId: number) {
      PostSharingStatusId_Selected.value = PostSharingStatusId;
    }
    // `isEmpty` looks at the filtered rows, so the empty text also appears when the post has
    // stores but none with the picked status.
    return () => (
      <>
        <Segments
          options={filters}
          chosen={PostSharingStatusId_Selected.value}
          onChoose={OnChange_PostSharingStatus}
        />
        <SourceView
          source={GetPostSharingsByStatus}
          isEmpty={stores.value.length === 0}
          emptyTitle="Geen winkels"
          emptyText="Geen winkel heeft deze status."
        >
          {() => <WB_Section>{{ content: () => <LongList rows={stores.value} draw={row} /> }}</WB_Section>}
        </SourceView>
      </>
    );
  },
});
