/*
 * Shows one view at a time of a conversation's panel: the details, the group editor, the file list
 * or an opened file. `ScreenViewTypeId` decides which, and each change of it goes through
 * `Screen_ToggleScreenView`. Back follows `viewBefore` and raises the close event where that has
 * no entry. The count of files, the conversation's row and whether the user is admin are read as
 * separate sources, and read again when the inputs change.
 */
import { defineComponent, ref, shallowRef } from 'vue';
import { showGenericError } from '#app/libraries/DOvuri_Lib/failures';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_Modal_Layout } from '#app/libraries/DOvuri_Pat/WB_Modal_Layout';
import { boolean, integer, longInteger, text } from '#app/platform';
import { event, inputs, places, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import { ConversationStartViewType, ConversationType } from '../../Chatting_MCS/staticLists';
import { WB_ChooseContactFromList } from '../chooser/WB_ChooseContactFromList';
import { useConversationRow } from '../conversationRow';
import { GetLocalConversationFilesCount as countFiles } from '../files/queries';
import { WB_DeleteFile } from '../files/WB_DeleteFile';
import { WB_ListConversationFiles } from '../files/WB_ListConversationFiles';
import { useOlderMessages } from '../olderMessages';
import { Conversation_ScreenView as View } from '../staticLists';
import { fileShownBy, mayDeleteNow, whenTakenBack } from '../viewers/shownFile';
import { WB_ConversationMessageShortHeader } from '../viewers/WB_ConversationMessageShortHeader';
import { WB_ShowAttachmentFromURLGallery } from '../viewers/WB_ShowAttachmentFromURLGallery';
import { ConversationEnding } from './ConversationEnding';
import './panel.css';
import { isAdminOf } from './queries';
import { WB_ConversationDetailShowImage } from './WB_ConversationDetailShowImage';
import { WB_ConversationDetailsUsers } from './WB_ConversationDetailsUsers';

/**
 * The two steps of the group editor: choosing the members comes before giving the name.
 */
const { selectGroupMembers, selectGroupName } = ConversationStartViewType;

/** From the other views Back closes the panel. */
const viewBefore: Record<number, number | undefined> = {
  [View.conversation_ListFiles]: View.conversation_ViewDetails,
  [View.conversation_ViewFile]: View.conversation_ListFiles,
  [View.conversation_Search]: View.conversation_ViewDetails,
};

/**
 * So 1 gives '1 bestand', 5 gives '5 bestanden', and 0, being falsy, gives 'Geen bestanden'.
 */
const numberOfFiles = (count: number) => (count === 1 ? '1 bestand' : `${count || 'Geen'} bestanden`);

/** What there is to know about a conversation and to do with it, in a panel over it. */
export const WB_ConversationDetail = defineComponent({
  name: 'WB_ConversationDetail',
  props: {
    ...inputs({
      ConversationId: longInteger,
      ConversationTypeId: integer,
      IsUserPartOfConversation: boolean,
      DesktopApplicationId: text,
      StoreId: longInteger,
      /** Why the other one of two is away, as far as the host knows. */
      OutOfOfficeText: text,
      /** Any other number is a press of the phone's Back key. */
      Refresh_GoBackButton: integer,
      /** Any other number reads everything again. */
      Refresh: integer,
    }),
    ConversationDetailClose: event(),
    ConversationSearch: event(),
    FileDeleted: event<[LocalConversationMessageId: string]>(),
    ConversationMessageInfoClick: event<[MessageId: string, MessageTypeId: number, ElementId: string]>(),
    UserLeftConversation: event(),
    ConversationDeleted: event(),
  },
  /** How to reach the other one of two. */
  slots: places<'contact'>(),
  setup(props, { slots }) {
    const { own, raise } = useBlock(props, { OnParametersChanged: Screen_OnParametersChanged });
    const ScreenViewTypeId = ref(View.conversation_ViewDetails);
    // The step within the editor. It has a meaning only in the edit view and goes back to the
    // members whenever another view is chosen.
    const ConversationStartViewTypeId = ref(selectGroupMembers);
    /** The message whose file the file view shows. */
    const opened = shallowRef(LocalConversationMessageRec());
    // Is added to `own.Refresh` for the file list, so that either of them going up gives the list
    // a new number: with 3 from the host, a deletion here turns 3 + 0 into 3 + 1.
    const Refresh_Files = ref(0);
    // The number seen last. It starts with the host's current one, so that the value present at
    // opening does not count as a press of Back.
    let Local_RefreshGoBackButton = own.Refresh_GoBackButton;
    const GetLocalConversationById = useConversationRow(() => own.ConversationId);
    const GetLocalConversationFilesCount = useSource({ Count: 0 }, async () => ({
      Count: await countFiles(own.ConversationId),
    }));
    // Takes the id as it is at setup, whereas the sources around it read `own.ConversationId` anew
    // at each run. While older messages still come in, it has the files counted again.
    const hasMoreToCome = useOlderMessages(own.ConversationId, GetLocalConversationFilesCount.refresh);
    // Starts as false, so the row for changing the group stays away until the user is known to be
    // its admin.
    const GetConversationAdminUserId = useSource({ isUser: false }, async () => ({
      isUser: await isAdminOf(own.ConversationId),
    }));

    // Runs for a change of the inputs, whichever it was; a press of Back is recognised by
    // comparing its number with the one seen last. All three sources are then read again, one
    // after the other, so a failure in one keeps the later ones from being read.
    async function Screen_OnParametersChanged() {
      if (own.Refresh_GoBackButton !== Local_RefreshGoBackButton) {
        // Stored before the wait below, so that another run in the meantime does not take the same
        // press for a second one.
        Local_RefreshGoBackButton = own.Refresh_GoBackButton;
        await Handler_Back();
      }
      await GetLocalConversationById.refresh();
      await GetLocalConversationFilesCount.refresh();
      await GetConversationAdminUserId.refresh();
    }
    async function Screen_ToggleScreenView(view: number) {
      ScreenViewTypeId.value = view;
      // Leaving the editor forgets its step, so it opens with the members the next time.
      if (view !== View.conversation_EditDetails) ConversationStartViewTypeId.value = selectGroupMembers;
      // Searching has no content in this panel: the host is told and has to show it.
      if (view === View.conversation_Search) await raise(props.ConversationSearch);
    }
    const toView = (view: number) => () => Screen_ToggleScreenView(view);
    // Gives an id only while the file view is open, and an empty one otherwise. When the message
    // is taken back, the panel returns to the list of files.
    whenTakenBack(
      () => (shows(View.conversation_ViewFile) ? opened.value.Id : ''),
      toView(View.conversation_ListFiles),
    );
    const Handler_ConnectionError = toView(View.conversation_ViewDetails);
    // From an opened file this goes to the list, and from the list to the details. The details and
    // the editor have no entry, so there the close event is raised first. The view is then set to
    // the details, so that a panel the host keeps does not remain in the editor.
    async function Handler_Back() {
      const before = viewBefore[ScreenViewTypeId.value];
      if (!before) await raise(props.ConversationDetailClose);
      await Screen_ToggleScreenView(before ?? View.conversation_ViewDetails);
    }
    // Back in the title bar first undoes the step within the editor, from the name to the members,
    // and only then leaves the view. The phone's Back key and the cross call `Handler_Back`
    // directly and skip that step.
    async function Handler_EditPreviousButton() {
      if (ConversationStartViewTypeId.value === selectGroupName)
        ConversationStartViewTypeId.value = selectGroupMembers;
      else await Handler_Back();
    }
    function Handler_ConversationEditViewTypeChanged(step: number) {
      ConversationStartViewTypeId.value = step;
    }
    function Handler_OpenFile(message: LocalConversationMessageRec) {
      // The message is set before the view changes, because the title, the viewer and the delete
      // button all read it as soon as the file view is drawn.
      opened.value = message;
      return Screen_ToggleScreenView(View.conversation_ViewFile);
    }
    // Serves deletions from the list as well as from an opened file. The count is read again
    // before the host hears of it, so the details do not keep the old number.
    async function Handler_FileDeleted(LocalConversationMessageId: string) {
      await GetLocalConversationFilesCount.refresh();
      await raise(props.FileDeleted, LocalConversationMessageId);
    }
    // The list is told to read again and comes into view first, so the user does not wait at a
    // deleted file for the new count and the host's answer.
    async function Handler_OpenedFileDeleted(LocalConversationMessageId: string) {
      Refresh_Files.value += 1;
      await Screen_ToggleScreenView(View.conversation_ListFiles);
      await Handler_FileDeleted(LocalConversationMessageId);
    }
    const Handler_FileErrorOpening = showGenericError;

    const shows = (view: number) => ScreenViewTypeId.value === view;
    const isPair = () => own.ConversationTypeId === ConversationType.oneOnOne;
    // All three must hold: a group, the user still in it, and the user its admin. Someone who left
    // gets no edit row, even if `isUser` is still true.
    const mayEdit = () =>
      own.ConversationTypeId === ConversationType.group &&
      own.IsUserPartOfConversation &&
      GetConversationAdminUserId.data.isUser;
    // With two people the name stands here, since the title bar says 'Contact info'. In the other
    // cases the title bar has the name, and the members are listed for as long as the user is one
    // of them.
    const details = () => (
      <div class="conversation-details">
        <WB_ConversationDetailShowImage
          ConversationId={own.ConversationId}
          Refresh={own.Refresh}
          OutOfOfficeText={own.OutOfOfficeText}
        />
        {isPair() && <h3 class="h2 conversation-name">{GetLocalConversationById.data.Name}</h3>}
        {isPair() && slots.contact?.()}
        <div class="section">
          <MenuRow
            icon="perm_media"
            title="Alle media"
            line={hasMoreToCome() ? 'Laden…' : numberOfFiles(GetLocalConversationFilesCount.data.Count)}
            Click={toView(View.conversation_ListFiles)}
          />
          <MenuRow icon="search" title="Zoeken in berichten" Click={toView(View.conversation_Search)} />
          {mayEdit() && (
            <MenuRow
              icon="edit"
              title="Groep wijzigen"
              needsNetwork
              Click={toView(View.conversation_EditDetails)}
            />
          )}
        </div>
        {!isPair() && own.IsUserPartOfConversation && (
          <WB_ConversationDetailsUsers
            ConversationId={own.ConversationId}
            IsOnline={isOnline()}
            Refresh={own.Refresh}
          />
        )}
        <ConversationEnding
          ConversationId={own.ConversationId}
          ConversationTypeId={own.ConversationTypeId}
          IsUserPartOfConversation={own.IsUserPartOfConversation}
          DesktopApplicationId={own.DesktopApplicationId}
          UserLeftConversation={props.UserLeftConversation}
          ConversationDeleted={props.ConversationDeleted}
        />
      </div>
    );
    // `Handler_Back` is also what follows a finished edit: the editor has no entry in
    // `viewBefore`, so the panel closes. A connection error leads to the details instead and
    // leaves the panel open.
    const editor = () => (
      <WB_ChooseContactFromList
        StoreId={own.StoreId}
        IsOnline={isOnline()}
        ConversationId={own.ConversationId}
        ConversationStartViewTypeId={ConversationStartViewTypeId.value}
        DesktopApplicationId={own.DesktopApplicationId}
        ConversationStartViewTypeChanged={Handler_ConversationEditViewTypeChanged}
        ConversationCreated={Handler_Back}
        ConnectionError={Handler_ConnectionError}
      />
    );
    // it stays behind an opened file, and so does the place that the user had scrolled to
    const fileList = () => (
      <div class={['conversation-files', !shows(View.conversation_ListFiles) && 'hidden']}>
        <WB_ListConversationFiles
          ConversationId={own.ConversationId}
          DesktopApplicationId={own.DesktopApplicationId}
          Refresh={own.Refresh + Refresh_Files.value}
          OpenFile={Handler_OpenFile}
          FileDeleted={Handler_FileDeleted}
          ConversationMessageInfoClick={props.ConversationMessageInfoClick}
        />
      </div>
    );
    // The viewer gets the class 'self' only while `mayDeleteNow` allows this message to be
    // deleted.
    const fileView = () => (
      <WB_ShowAttachmentFromURLGallery
        FileShowStruct={fileShownBy(opened.value)}
        ExtendedClass={mayDeleteNow(opened.value) ? 'self' : ''}
        IsOnline={isOnline()}
        FileErrorOpening={Handler_FileErrorOpening}
      />
    );
    function title() {
      if (shows(View.conversation_ViewFile))
        return <WB_ConversationMessageShortHeader LocalConversationMessageId={opened.value.Id} />;
      if (shows(View.conversation_ListFiles)) return 'Alle media';
      if (shows(View.conversation_Search)) return 'Zoeken in berichten';
      return isPair() ? 'Contact info' : GetLocalConversationById.data.Name;
    }
    return () => (
      <WB_Modal_Layout>
        {{
          left: () => <MenuIcon BackButtonHasDifferentBehavior BackButton={Handler_EditPreviousButton} />,
          title,
          // Only the editor has a cross, for leaving it at once from either step.
          right: () =>
            shows(View.conversation_EditDetails) && (
              <MenuIcon IsSymbolACross BackButtonHasDifferentBehavior BackButton={Handler_Back} />
            ),
          // Vue keeps a placeholder for a false entry, so the file list stays third in this array.
          // Going from the list to a file and back therefore updates the same list instead of
          // building a new one.
          content: () => [
            shows(View.conversation_ViewDetails) && details(),
            shows(View.conversation_EditDetails) && editor(),
            (shows(View.conversation_ListFiles) || shows(View.conversation_ViewFile)) && fileList(),
            shows(View.conversation_ViewFile) && fileView(),
          ],
          // Deleting from here goes to `Handler_OpenedFileDeleted`, which also leaves the file
          // view; the list's own deletions need only `Handler_FileDeleted`.
          bottom: () =>
            shows(View.conversation_ViewFile) && (
              <WB_DeleteFile
                LocalConversationMessageId={opened.value.Id}
                LocalConversationId={own.ConversationId}
                DesktopApplicationId={own.DesktopApplicationId}
                FileDeleted={Handler_OpenedFileDeleted}
              />
            ),
        }}
      </WB_Modal_Layout>
    );
  },
});
