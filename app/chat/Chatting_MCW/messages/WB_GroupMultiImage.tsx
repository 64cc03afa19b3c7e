/*
 * Draws a group of pictures as one button that opens the whole collage. The first pictures and the
 * total are read together, and again when the parameters change; a tap hands the group's guid to
 * the host.
 */
import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import type { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import { StoredPicture } from '../viewers/StoredPicture';
import { GetLocalConversationMessagesByGroupImageGUID, GetTotalMsgByGroupImageGuid } from './queries';

/**
 * Limits both the query and the tiles. With 7 pictures, 4 are drawn and the last carries a count
 * of 3; with exactly 4 there is no count.
 */
const shown = 4;

/** Pictures that were sent together, in a box that has its size before they are there. */
export const WB_GroupMultiImage = defineComponent({
  name: 'WB_GroupMultiImage',
  props: {
    /** `Version` is another text whenever a picture of the group has come, gone or changed. */
    ...inputs({ GroupImageGuid: text, Version: text }),
    Event_OpenCollage: event<[GroupImageGuid: string]>(),
  },
  setup(props) {
    // Version is not read anywhere in this block: its change alone brings about the refresh.
    const { own, raise } = useBlock(props, { OnParametersChanged: (): unknown => GetGroup.refresh() });
    const GetGroup = useSource<[LocalConversationMessageRec[], number]>([[], 0], () =>
      Promise.all([
        GetLocalConversationMessagesByGroupImageGUID(own.GroupImageGuid, shown),
        GetTotalMsgByGroupImageGuid(own.GroupImageGuid),
      ]),
    );
    const OnClick_OpenCollage = () => raise(props.Event_OpenCollage, own.GroupImageGuid);
    return () => {
      const [pictures, Count] = GetGroup.data;
      // One picture without a FileURL is enough to mark the whole box as busy.
      const ShowAllGroupImage = pictures.every(({ FileURL }) => FileURL);
      return (
        <button
          type="button"
          class="collage"
          aria-label={`${Count} foto's bekijken`}
          aria-busy={!ShowAllGroupImage}
          onClick={OnClick_OpenCollage}
        >
          {pictures.map(({ Id, FileURL, LQFileURL }, i) => (
            <span key={Id}>
              <StoredPicture FileURL={FileURL} LQFileURL={LQFileURL} />
              {i === shown - 1 && Count > shown && <b class="collage-more" data-count={Count - shown} />}
            </span>
          ))}
        </button>
      );
    };
  },
});
