/*
 * Shows the users who liked one post, under a title made from the number of likes. That number is
 * handed over by the opening screen, so the title is there before the list has loaded; the list
 * itself is left to WB_LikedByUsers.
 */
import { defineComponent } from 'vue';
import { WB_LikedByUsers } from '#app/feed/Feed_MCW/likes/WB_LikedByUsers';
import { Format_NumberLikes } from '#app/feed/Feed_MCW/texts';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { integer, longInteger } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { navigateBack, Transition } from '#app/platform/screens/navigation';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';

/**
 * Shared by the cross in the header and the device's back button, so that both leave with the same
 * transition.
 */
const Handler_Back = () => navigateBack(Transition.slideFromTop);

/** Who gave a post a Vorje, in whichever store. */
export const PostLikeDetail = defineComponent({
  name: 'PostLikeDetail',
  props: inputs({ StoreId: longInteger, PostId: longInteger, TotalLikesCount: integer }),
  // The props are read inside the inner function, which runs at each render, so changed values
  // reach the title and the list.
  setup: (props) => () => (
    <Layout BackButtonPressed={Handler_Back}>
      {{
        header: () => (
          <HeaderFullLayout>
            {{
              headerLeft: () => (
                <MenuIcon IsSymbolACross BackButtonHasDifferentBehavior BackButton={Handler_Back} />
              ),
              title: () => Format_NumberLikes(props.TotalLikesCount, true),
            }}
          </HeaderFullLayout>
        ),
        content: () => (
          <WB_LikedByUsers
            PostId={props.PostId}
            TotalLikesCount={props.TotalLikesCount}
            IsOnline={isOnline()}
          />
        ),
      }}
    </Layout>
  ),
});
