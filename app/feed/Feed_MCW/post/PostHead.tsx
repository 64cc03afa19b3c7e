/*
 * Draws the row at the top of a post by filling the left, title, content and right places of a
 * general list row. It holds no state: all it shows comes from its props, and taps go to the
 * callbacks of its host.
 */
import { defineComponent } from 'vue';
import { PostStr_DetailsRec } from '#app/feed/Feed_MCS/shownRecords';
import { PostType } from '#app/feed/Feed_MCS/staticLists';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_UserAvatar_URL } from '#app/libraries/DOvuri_Pat/WB_UserAvatar_URL';
import { dateTime } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { Format_PostDateTime } from '../texts';

/** Who wrote a post, when, and from where if not from the store. It has options while its host listens for them. */
export const PostHead = defineComponent({
  name: 'PostHead',
  props: {
    ...inputs({ Post: PostStr_DetailsRec, Date: dateTime }),
    Click: event(),
    ClickPostOptions: event(),
  },
  // The props are read inside the drawing function, so each drawing sees the present post. Taken
  // apart in setup itself, they would stay at their first values.
  setup: (props) => () => {
    const { User_Name, UserAvatar_BinaryURL, PostTypeId } = props.Post;
    return (
      <WB_ListItemContentRow_v2 class="post-head" Click={props.Click}>
        {{
          left: () => <WB_UserAvatar_URL URL={UserAvatar_BinaryURL} Name={User_Name} />,
          title: () => User_Name,
          // The time element carries the unformatted date next to the readable one. A type that
          // has no row in PostType gives an empty label and no error.
          content: () => (
            <>
              <time datetime={props.Date}>{Format_PostDateTime(props.Date)}</time>
              {PostTypeId !== PostType.storeInternal && (
                <span class="post-origin">{PostType.row(PostTypeId)?.Label}</span>
              )}
            </>
          ),
          // The callback being there is what makes the button appear. It is called through a
          // function of its own, so that the click event is not passed on to the host.
          right: () =>
            props.ClickPostOptions && (
              <button
                type="button"
                class="icon-button"
                aria-label="Opties van het bericht"
                onClick={() => props.ClickPostOptions?.()}
              >
                <Icon name="more_horiz" />
              </button>
            ),
        }}
      </WB_ListItemContentRow_v2>
    );
  },
});
