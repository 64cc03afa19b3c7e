/*
 * Offers one final action for a conversation: leaving for a member of a group, deleting in the
 * other cases, and nothing at all for a channel. A press on the row only calls `ask`; the request
 * stands in the action handed to `useConfirmed`. Both actions pass their outcome to `tell`, which
 * shows why it failed or reports the success.
 */
import { defineComponent } from 'vue';
import { useConfirmed } from '#app/libraries/DOvuri_Pat/confirmed';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { boolean, integer, longInteger, type Outcome, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { tellChanged } from '../../Chatting_MCS/arrivals';
import { LocalConversation_Leave, LocalConversationWrapper_Delete } from '../../Chatting_MCS/conversations';
import { ConversationType } from '../../Chatting_MCS/staticLists';
import { ApplicationId } from '../application';
import { showReason } from '../failures';

/** The way out of a conversation: a group is left first and can then be deleted; a channel follows the department. */
export const ConversationEnding = defineComponent({
  name: 'ConversationEnding',
  props: {
    ...inputs({
      ConversationId: longInteger,
      ConversationTypeId: integer,
      IsUserPartOfConversation: boolean,
      DesktopApplicationId: text,
    }),
    UserLeftConversation: event(),
    ConversationDeleted: event(),
  },
  setup(props) {
    const { own, raise, alive } = useBlock(props);
    // Without a `Result` the reason is shown and no event is raised, so the host is not told of a
    // departure or deletion that did not happen. A success goes to the host while `alive()` holds,
    // and otherwise through `tellChanged`, so that it is reported either way.
    async function tell({ Result, ErrorMessage }: Outcome, done?: () => unknown) {
      if (!Result) await showReason(ErrorMessage);
      else if (alive()) await raise(done);
      else tellChanged(own.ConversationId);
    }
    const leaving = useConfirmed(ActionSheetCaller.chatLeave, async () =>
      tell(await LocalConversation_Leave({ ...own, ApplicationId }), props.UserLeftConversation),
    );
    const deleting = useConfirmed(ActionSheetCaller.chatDeleteConversation, async () => {
      // A group that was left before gives true here; a conversation of two in which the user
      // still takes part gives false.
      const wish = { ...own, ApplicationId, UserAlreadyLeftConversation: !own.IsUserPartOfConversation };
      await tell(await LocalConversationWrapper_Delete(wish), props.ConversationDeleted);
    });

    return () => {
      if (own.ConversationTypeId === ConversationType.channel) return null;
      // A group member gets only the row for leaving. Once `IsUserPartOfConversation` turns false,
      // the same place holds the row for deleting.
      const mayLeave = own.ConversationTypeId === ConversationType.group && own.IsUserPartOfConversation;
      return (
        <>
          <div class="section">
            {mayLeave ? (
              <MenuRow icon="logout" title="Groep verlaten" isFinal needsNetwork Click={leaving.ask} />
            ) : (
              <MenuRow
                icon="delete_outline"
                title="Gesprek verwijderen"
                isFinal
                needsNetwork
                Click={deleting.ask}
              />
            )}
          </div>
          {leaving.sheet()}
          {deleting.sheet()}
          {(leaving.isBusy.value || deleting.isBusy.value) && <WB_LoaderPageOverlay />}
        </>
      );
    };
  },
});
