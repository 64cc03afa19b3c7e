/*
 * Draws the conversation page and stacks four layers over it: collage, file viewer, attachment
 * step and details panel. The conversation's row, the updates and the picked files come from three
 * composables; this component keeps which layer is open and wires the handlers between them. What
 * a layer reports changes a ref, and the next render works out anew which layers are open and
 * covered. Back closes the topmost layer first and leaves the page only when none is open.
 */
import { defineComponent, ref } from 'vue';
import { UnsentFiles } from '#app/chat/Chatting_MCW/attachments/UnsentFiles';
import { WB_UploadBackgroundStep2_WithMessage } from '#app/chat/Chatting_MCW/attachments/WB_UploadBackgroundStep2_WithMessage';
import { WB_ChatWriteDisabled } from '#app/chat/Chatting_MCW/compose/WB_ChatWriteDisabled';
import { WB_ChatWriteMessage } from '#app/chat/Chatting_MCW/compose/WB_ChatWriteMessage';
import { WB_ChatWriteMessage_Dummy } from '#app/chat/Chatting_MCW/compose/WB_ChatWriteMessage_Dummy';
import { isIOS } from '#app/chat/Chatting_MCW/messages/pageHelpers';
import { WB_Chat } from '#app/chat/Chatting_MCW/messages/WB_Chat';
import { WB_ConversationDetail } from '#app/chat/Chatting_MCW/panel/WB_ConversationDetail';
import { WB_ShowAttachmentOnChat } from '#app/chat/Chatting_MCW/viewers/WB_ShowAttachmentOnChat';
import { showGenericError } from '#app/libraries/DOvuri_Lib/failures';
import { boolean, isNullDateTime, longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isSyncing } from '#app/platform/calls/sync';
import { isOnline } from '#app/platform/phone/network';
import {
  navigatedFromHistory,
  navigateTo,
  Transition,
  takeBackAsKey,
} from '#app/platform/screens/navigation';
import { WB_UserPhoneNumberShow } from '#app/settings/Velaro_UserManagement_MCW/profile/WB_UserPhoneNumberShow';
import { Sync_ConversationCounter } from '../background/counters';
import { Layout } from '../Common/Layout';
import { CONST_DesktopApplicationName } from '../constants';
import { CollageView } from './CollageView';
import { ConversationHeader, isPartnerGone } from './ConversationHeader';
import './conversation.css';
import { useConversation } from './conversationRow';
import { Layer } from './Layer';
import { usePickedFiles } from './pickedFiles';
import { useUpdates } from './updates';

/** One open conversation: its messages, the compose bar, and whatever lies over them. */
export const ConversationDetail = defineComponent({
  name: 'ConversationDetail',
  props: inputs({
    LocalConversationId: longInteger,
    IsSyncing: boolean,
    /** From a screen that belongs to the conversation: the reader finds their place again. */
    IsReturning: boolean,
  }),
  setup(props) {
    // The Back callback uses layers, which is declared at the end of setup, so it may only be
    // called once setup has finished.
    const { later, alive } = useBlock(props, {
      OnInitialize: () => takeBackAsKey(() => layers().some(({ IsOpen }) => IsOpen)),
      OnDestroy: Sync_ConversationCounter, // also for a tapped notification, which asks no Back
    });
    // Read once, without following the prop: the composables below are tied to this id, so another
    // conversation needs a new instance of the screen.
    const { LocalConversationId } = props;
    const IsSyncing = props.IsSyncing && isSyncing(); // the address outlives the sync
    // Coming here through the history counts as returning too, even if the address does not say
    // so.
    const IsReturning = props.IsReturning || navigatedFromHistory();
    const DesktopApplicationId = CONST_DesktopApplicationName();
    const common = { LocalConversationId, DesktopApplicationId };
    const { row, presence, IsVideoSharingEnabled, askServer } = useConversation(LocalConversationId, later);
    // The handlers that are left over are gathered in on. Chat is the ref that the message list is
    // bound to below, so it is empty until that list is mounted.
    const { Chat, updates, ...on } = useUpdates({ LocalConversationId, IsSyncing, readRow: row.refresh });
    const { picked, RefreshMsg, ...picking } = usePickedFiles(LocalConversationId);
    // Empty means no reply. The chat sets it, the compose bar shows it, and sending an attachment
    // clears it.
    const ReplyLocalConversationMessageId = ref('');
    const IsConversationDetailOpen = ref(false);
    // A counter, not a state: raising it tells the open panel that Back was pressed, and the panel
    // decides whether to go back a step within itself or to close.
    const Refresh_ConversationDetailsGoBackButton = ref(0);
    /** The message whose file is open, and the group whose collage is; "" for none. */
    const openFile = ref('');
    const GroupImageGuidCollage = ref('');
    const IsFirstMessage = () => isNullDateTime(row.data.LastMessageDateTime);

    // The order mirrors layers() from top to bottom, and the two must change together. With a
    // picture opened from a collage both refs are filled: the first Back clears openFile, the
    // second closes the collage, the third leaves for the list.
    async function Handler_BackButton() {
      if (IsConversationDetailOpen.value) Refresh_ConversationDetailsGoBackButton.value += 1;
      else if (picked.value) picking.Handler_SelectAnotherFile();
      else if (openFile.value) Handler_ToggleChatFileOpen('', false);
      else if (GroupImageGuidCollage.value) Handler_OpenCollage();
      else {
        // Leaving waits for the counter. The user may have gone elsewhere in the meantime, for
        // instance through a notification, and without the check on alive this late navigation
        // would pull them away from there.
        await Sync_ConversationCounter();
        if (alive()) await navigateTo('/Velaro/ConversationList', {}, { transition: Transition.fade });
      }
    }
    // Opening only sets the flag. Closing also reads the row and the messages again, side by side,
    // because the panel may have changed either.
    async function Handler_ToggleConversationDetails(IsOpen: boolean) {
      IsConversationDetailOpen.value = IsOpen;
      // a group that was changed or left has a line about it
      if (!IsOpen) await Promise.all([row.refresh(), on.Handler_MembersChanged()]);
    }
    const Handler_UserLeftConversation = () => Handler_ToggleConversationDetails(false);
    // Does not wait for the counter as Back does; OnDestroy calls it anyway when the screen goes.
    const Handler_DeleteConversation = () =>
      navigateTo('/Velaro/ConversationList', {}, { transition: Transition.default });
    const Handler_ConversationSearch = () =>
      navigateTo('/Velaro/ConverstionSearch', { LocalConversationId }, { transition: Transition.none });
    const Handler_ChatConversationMessageInfoClick = (ConversationMessageGUID: string) =>
      navigateTo(
        '/Velaro/ConversationMessageDetail',
        { ConversationTypeId: row.data.ConversationTypeId, ConversationMessageGUID },
        { transition: Transition.slideFromBottom },
      );
    // Opening also sets where the chat scrolls to. The collage passes an id alone, so ElementId is
    // empty and an earlier target is wiped. Closing leaves the target as it is.
    function Handler_ToggleChatFileOpen(id: string, IsOpen = true, ElementId = '') {
      openFile.value = IsOpen ? id : '';
      if (IsOpen) updates.ScrollToElementId = ElementId;
    }
    // The viewer is closed before the deletion is passed on, so it does not stay open on a message
    // that is gone.
    function Handler_FileDeleted(id: string) {
      openFile.value = '';
      return on.Handler_FileDeletedFromGallery(id);
    }
    const Handler_ChatFileErrorOpening = showGenericError;
    function Handler_ChatReplyMsg(id: string) {
      ReplyLocalConversationMessageId.value = id;
    }
    const Handler_RemoveReply = Handler_ChatReplyMsg;
    // Called without a guid it closes the collage, so the same function serves the chat, the Back
    // button and the collage's own cross.
    function Handler_OpenCollage(guid = '') {
      GroupImageGuidCollage.value = guid;
    }
    // Ends the reply and puts the attachment step away before the chat is told. SendFinished goes
    // straight to on.Handler_MessageSent instead, so it leaves alone a reply or file that was
    // chosen in the meantime.
    function Handler_MessageWithAttachmentSent() {
      ReplyLocalConversationMessageId.value = '';
      picking.Handler_SelectAnotherFile();
      return on.Handler_MessageSent();
    }
    // Runs on each reported change without looking at its direction, and starts both calls at
    // once.
    const Handler_NetworkStatusChanged = () => Promise.all([askServer(), on.syncThisConversation()]);
    // Chat may still be empty when the keyboard goes, hence the optional call. On other systems
    // than iOS nothing is scrolled.
    const Handler_KeyboardDidHide = () => isIOS() && Chat.value?.handler_ScrollDOWN();

    // The header shows the sync only while there is a connection, so a sync that was cut off does
    // not keep saying that messages are being fetched.
    const header = () => (
      <ConversationHeader
        conversation={row.data}
        IsUserStatusOnline={presence.IsUserStatusOnline}
        OutOfOfficeText={presence.OutOfOfficeText}
        IsSyncing={updates.IsSyncing && isOnline()}
        BackButton={Handler_BackButton}
        OpenDetails={() => Handler_ToggleConversationDetails(true)}
      />
    );
    const content = () => (
      <WB_Chat
        ref={Chat}
        {...common}
        IsOnline={isOnline()}
        IsReturning={IsReturning}
        IsUserPartOfConversation={row.data.IsUserPartOfConversation}
        IsPartnerGone={isPartnerGone(row.data)}
        PushNotificationTypeId={updates.PushNotificationTypeId}
        ScrollToElementId={updates.ScrollToElementId}
        OnReadyEvent={on.Handler_ChatOnReadyFired}
        ReplyMsg={Handler_ChatReplyMsg}
        OpenCollage={Handler_OpenCollage}
        FileOpen={Handler_ToggleChatFileOpen}
        ConversationMessageInfoClick={Handler_ChatConversationMessageInfoClick}
      />
    );
    // The order of the checks matters. A row without an Id has not been read yet, so its other
    // fields mean nothing and the dummy bar holds the place; otherwise a notice that the user is
    // no longer in the conversation could flash by. Having left comes before the partner being
    // gone, so only one notice is shown.
    function bottom() {
      if (!row.data.Id) return <WB_ChatWriteMessage_Dummy />;
      if (!row.data.IsUserPartOfConversation)
        return (
          <WB_ChatWriteDisabled DisabledMessage="Je zit niet meer in dit gesprek en kunt geen berichten versturen." />
        );
      if (isPartnerGone(row.data))
        return (
          <WB_ChatWriteDisabled DisabledMessage="Jullie werken niet meer samen in de winkel van dit gesprek. Je kunt hier geen berichten versturen." />
        );
      return [
        <UnsentFiles LocalConversationId={LocalConversationId} Open={picking.Handler_UnsentFilesOpened} />,
        <WB_ChatWriteMessage
          {...common}
          IsOnline={isOnline()}
          IsFirstMessage={IsFirstMessage()}
          RefreshMsg={RefreshMsg.value}
          ReplyLocalMessageConversationId={ReplyLocalConversationMessageId.value}
          IsVideoSharingEnabled={IsVideoSharingEnabled.value}
          FileSelected={picking.Handler_FileSelected}
          VideoSelected={picking.Handler_VideoSelected}
          FileSelectorClosed={on.Handler_FileSelectorClosed}
          EventRemoveReply={Handler_RemoveReply}
          SendFinished={on.syncThisConversation}
        />,
      ];
    }
    const collage = () => (
      <CollageView
        GroupImageGuidCollage={GroupImageGuidCollage.value}
        Refresh={updates.Refresh_ConversationDetails}
        FileOpen={Handler_ToggleChatFileOpen}
        Close={Handler_OpenCollage}
      />
    );
    const viewer = () => (
      <WB_ShowAttachmentOnChat
        {...common}
        LocalConversationMessageId={openFile.value}
        FileClose={() => Handler_ToggleChatFileOpen('', false)}
        FileDeleted={Handler_FileDeleted}
        FileErrorOpening={Handler_ChatFileErrorOpening}
      />
    );
    // The guard makes this fit to be called with nothing picked, and lets the fields below be read
    // without further checks.
    function attachmentStep() {
      if (!picked.value) return null;
      // Both sizes are kept out of the spread. Vue puts a prop that a component does not declare
      // on its root element as an attribute.
      const { FileSize: _size, MaxImageSize: _limit, ...file } = picked.value.file;
      return (
        <WB_UploadBackgroundStep2_WithMessage
          {...file}
          DesktopApplicationId={DesktopApplicationId}
          FilesStructure={picked.value.FilesStructure}
          Unsent={picked.value.Unsent}
          IsFirstMessage={IsFirstMessage()}
          MessageSent={Handler_MessageWithAttachmentSent}
          SendFinished={on.Handler_MessageSent}
          CancelEvent={picking.Handler_SelectAnotherFile}
        />
      );
    }
    // Leaving the group takes the same way as closing the panel, so the row is read again and the
    // compose bar gives way to the notice. Deleting the conversation goes to the list instead, as
    // there is nothing left to show here.
    const panel = () => (
      <WB_ConversationDetail
        ConversationId={LocalConversationId}
        ConversationTypeId={row.data.ConversationTypeId}
        IsUserPartOfConversation={row.data.IsUserPartOfConversation}
        StoreId={row.data.StoreId}
        DesktopApplicationId={DesktopApplicationId}
        OutOfOfficeText={presence.OutOfOfficeText}
        Refresh_GoBackButton={Refresh_ConversationDetailsGoBackButton.value}
        Refresh={updates.Refresh_ConversationDetails}
        ConversationDetailClose={() => Handler_ToggleConversationDetails(false)}
        UserLeftConversation={Handler_UserLeftConversation}
        ConversationDeleted={Handler_DeleteConversation}
        ConversationSearch={Handler_ConversationSearch}
        ConversationMessageInfoClick={Handler_ChatConversationMessageInfoClick}
        FileDeleted={on.Handler_FileDeletedFromGallery}
      >
        {{ contact: () => <WB_UserPhoneNumberShow PhoneNumber={presence.PhoneNumber} /> }}
      </WB_ConversationDetail>
    );

    // From the lowest layer to the highest: a later entry lies over an earlier one. The rendering
    // derives from this order what is covered, and Handler_BackButton follows it in reverse.
    const layers = () => [
      { IsOpen: GroupImageGuidCollage.value !== '', draw: collage },
      { IsOpen: openFile.value !== '', draw: viewer },
      { IsOpen: picked.value !== undefined, draw: attachmentStep },
      { IsOpen: IsConversationDetailOpen.value, draw: panel },
    ];
    return () => {
      // Taken once per render, so that the page and the layers judge by the same state. With
      // collage and viewer open, the page is inert, the collage at index 0 is covered by index 1,
      // and the viewer is not covered. With all layers closed the page can be used again.
      const stack = layers();
      return (
        <>
          <div class="overlay conversation" inert={stack.some(({ IsOpen }) => IsOpen)}>
            <Layout
              AddKeyboardHeightWhenKeyboardOpen
              StoreId={row.data.StoreId}
              FirebaseNewNotification={on.Handler_Firebase}
              OnSyncStart={on.Handler_OnSyncStart}
              OnSyncComplete={on.Handler_OnSyncComplete}
              OnSyncError={on.Handler_OnSyncError}
              NetworkStatusChanged={Handler_NetworkStatusChanged}
              BackButtonPressed={Handler_BackButton}
              KeyboardDidHide={Handler_KeyboardDidHide}
            >
              {{ header, content, bottom }}
            </Layout>
          </div>
          {stack.map(({ IsOpen, draw }, i) => (
            <Layer IsOpen={IsOpen} isCovered={stack.slice(i + 1).some((above) => above.IsOpen)}>
              {draw}
            </Layer>
          ))}
        </>
      );
    };
  },
});
