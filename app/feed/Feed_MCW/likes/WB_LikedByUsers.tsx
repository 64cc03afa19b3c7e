/*
 * Fetches the people who liked one post and lists them, or says that there are none yet. The fetch
 * starts at initialization; `SourceView` is given the source and calls its child to draw the
 * section, whose content comes from `people`.
 */
import { defineComponent } from 'vue';
import type { PostLikeStrRec } from '#app/feed/Feed_MCS/shownRecords';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { WB_ListItem_EmptyList } from '#app/libraries/DOvuri_Pat/WB_ListItem_EmptyList';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { WB_UserAvatar_URL } from '#app/libraries/DOvuri_Pat/WB_UserAvatar_URL';
import { SourceView } from '#app/look/SourceView';
import { boolean, integer, longInteger } from '#app/platform';
import { inputs, plain, useBlock, useSource } from '#app/platform/blocks/blocks';
import { LongList } from '#app/platform/blocks/LongList';
import * as server from './serverActions';

/**
 * It stands outside the component because it needs nothing but its row, so `LongList` gets the
 * same function at each draw.
 */
const row = ({ User_Name, UserAvatarUrl, DepartmentChannels }: PostLikeStrRec) => (
  <WB_ListItemContentRow_v2>
    {{
      left: () => <WB_UserAvatar_URL URL={UserAvatarUrl} Name={User_Name} />,
      title: () => User_Name,
      content: () => DepartmentChannels,
    }}
  </WB_ListItemContentRow_v2>
);

/** Who gave a post a Vorje. */
export const WB_LikedByUsers = defineComponent({
  name: 'WB_LikedByUsers',
  props: inputs({ PostId: longInteger, IsOnline: boolean, TotalLikesCount: integer }),
  setup(props) {
    const { own } = useBlock(props, {
      OnInitialize: (): unknown => GetLikedByUsers.refresh().catch(unlessUnreachable),
    });
    const GetLikedByUsers = useSource(
      server.GetLikedByUsers.outputs(),
      () => server.GetLikedByUsers({ PostId: own.PostId }),
      { onDemand: true, live: true },
    );

    // Called as a slot inside `SourceView`, so the choice between list and empty text is made from
    // the data at the time of drawing.
    function people() {
      const { UserList } = plain(GetLikedByUsers.data);
      if (UserList.length > 0) return <LongList rows={UserList} draw={row} />;
      return <WB_ListItem_EmptyList Text="Nog niemand gaf een Vorje" MaterialIconNameId="eco" />;
    }
    // The count the host already knows sets the number of rows: 3 likes give 3, 20 give 8, and 0
    // gives 1 through the `|| 1`.
    return () => (
      <SourceView source={GetLikedByUsers} rows={Math.min(own.TotalLikesCount, 8) || 1}>
        {() => <WB_Section>{{ content: people }}</WB_Section>}
      </SourceView>
    );
  },
});
