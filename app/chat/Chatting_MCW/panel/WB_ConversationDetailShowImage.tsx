/*
 * Shows the picture of a conversation and, below it, the text of a colleague who is away. The row
 * on the phone comes first and gives the small picture; `askServer` then uses its id, type and
 * avatar to fetch the text and the address of the large picture. A changed input starts this by
 * refreshing the row.
 */
import { defineComponent, ref } from 'vue';
import { askAgain } from '#app/libraries/DOvuri_Lib/failures';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { SkeletonRows } from '#app/look/SourceView';
import { integer, longInteger, text } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { withPass } from '#app/platform/calls/access';
import { useConversationRow } from '../conversationRow';
import { ConversationAvatar } from '../list/ConversationAvatar';
import { Wrapper_GetIConversationImageURL } from '../serverActions';
import { GetOutOfOfficeText } from './serverActions';

/** The picture of a conversation, large, and what the colleague says who is away. */
export const WB_ConversationDetailShowImage = defineComponent({
  name: 'WB_ConversationDetailShowImage',
  props: inputs({
    ConversationId: longInteger,
    Refresh: integer,
    /** What is known already of why the colleague is away; it would push down what stands below the picture. */
    OutOfOfficeText: text,
  }),
  setup(props) {
    const { own, later } = useBlock(props, {
      OnParametersChanged: (): unknown => GetLocalConversationById.refresh(),
    });
    // Copied from the input once, at setup. After that only the server's answer changes it.
    const OutOfOfficeText = ref(own.OutOfOfficeText);
    const ImageURL = ref('');
    // Keeps the large picture hidden until the browser has loaded it, so that the small one stays
    // visible meanwhile.
    const isImageLoaded = ref(false);
    const GetLocalConversationById = useConversationRow(
      () => own.ConversationId,
      (): unknown => askServer().catch(askAgain(later, askServer)),
    );

    async function askServer() {
      const { Id: ConversationId, ConversationTypeId, Avatar } = GetLocalConversationById.data;
      // Without a row there is no id to ask about, and the request is left out.
      if (!ConversationId) return;
      // Both answers are awaited together: if one fails, neither value below is set, what is on
      // the screen stays, and the error goes to `askAgain`. An empty `Avatar` asks for no picture.
      const [away, image] = await Promise.all([
        GetOutOfOfficeText({ ConversationId }),
        Avatar.length ? Wrapper_GetIConversationImageURL({ ConversationId, ConversationTypeId }) : undefined,
      ]);
      // An empty answer counts too: it removes a text that the host had passed in.
      OutOfOfficeText.value = away.OutOfOffice_Text;
      ImageURL.value = image?.ImageURL ?? '';
    }
    function ShowImage() {
      isImageLoaded.value = true;
    }

    return () => {
      const { data: conversation, isFetched } = GetLocalConversationById;
      // Until the row has been read there is no avatar to draw, so a placeholder row takes its
      // place.
      if (!isFetched)
        return (
          <div class="comes-first">
            <SkeletonRows count={1} />
          </div>
        );
      // the phone's own small copy stands under it, and stays when the large one cannot be fetched
      return (
        <>
          <div class={['conversation-imagecontainer', conversation.Avatar.length > 0 && 'with-picture']}>
            <ConversationAvatar conversation={conversation} size={64} />
            {ImageURL.value && (
              <img
                class={!isImageLoaded.value && 'hide-img'}
                src={withPass(ImageURL.value)}
                alt=""
                onLoad={ShowImage}
              />
            )}
          </div>
          {OutOfOfficeText.value && (
            <WB_IconMessage
              Message={OutOfOfficeText.value}
              MaterialIconNameId="bedtime"
              ExtendedClass="warning"
            />
          )}
        </>
      );
    };
  },
});
