/*
 * Leads the user through up to three steps: tapping a colleague to start a conversation, or
 * choosing members and then naming the group. The parent owns the step: this block asks for
 * another one by event and reacts when it comes back as an input. The choice lives in the
 * colleagues helper, the name in GroupName, and the picture goes to the server ahead of the rest
 * under the same SessionGUID. Both ways of finishing come together in save, which lets one run
 * through at a time and also waits for a picture that is under way.
 */
import { defineComponent, ref } from 'vue';
import { JS_SetFocus } from '#app/libraries/DOvuri_Lib/pageElements';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_AvatarSelectedPeople_v2 } from '#app/libraries/DOvuri_Pat/WB_AvatarSelectedPeople_v2';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Button } from '#app/look/Button';
import { Field } from '#app/look/Field';
import { SearchField } from '#app/look/SearchField';
import { EmptyState, SourceView } from '#app/look/SourceView';
import { boolean, integer, longInteger, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { closeOldMessage } from '#app/platform/screens/messages';
import { holdWork } from '#app/platform/screens/navigation';
import { tellChanged } from '../../Chatting_MCS/arrivals';
import { LocalConversation_StartOrChange } from '../../Chatting_MCS/conversations';
import { ConversationType, ConversationStartViewType as Step } from '../../Chatting_MCS/staticLists';
import { longestGroupName } from '../../Chatting_MCS/texts';
import { ApplicationId } from '../application';
import { isUnreached, showReason } from '../failures';
import { PersonRow } from '../panel/PersonRow';
import type { ConversationUser_DisplayRec } from '../records';
import { ColleagueList } from './ColleagueList';
import './chooser.css';
import { shortInfoOf, useColleagues } from './colleagues';
import * as server from './serverActions';
import { WB_ConversationDetailEditImage } from './WB_ConversationDetailEditImage';

/**
 * The input of the server call. save takes it without the keys that thisRun adds, so a caller
 * cannot forget or overrule those.
 */
type Wish = Parameters<typeof LocalConversation_StartOrChange>[0];

/** Starts a conversation with a colleague, or makes or changes a group: first its members, then its name and picture. */
export const WB_ChooseContactFromList = defineComponent({
  name: 'WB_ChooseContactFromList',
  props: {
    ...inputs({
      StoreId: longInteger,
      IsOnline: boolean,
      /** 0 for a new one. */
      ConversationId: longInteger,
      ConversationStartViewTypeId: integer,
      DesktopApplicationId: text,
    }),
    ConversationStartViewTypeChanged: event<[ConversationStartViewTypeId: number]>(),
    ConversationCreated: event<[LocalConversationId: number]>(),
    ConnectionError: event(),
  },
  setup(props) {
    const { own, raise, alive } = useBlock(props, { OnParametersChanged });
    const GroupName = ref('');
    const isSubmitting = ref(false);
    let IsImageToBeDeleted = false;
    let IsImageChanged = false;
    // Kept by hand, because OnParametersChanged sees the new step and has to know which one it
    // came from.
    let Previous_ConversationStartViewTypeId = own.ConversationStartViewTypeId;
    const colleagues = useColleagues(own);
    // Compares with the fetched name exactly, so an added space counts as a change here, although
    // it is trimmed on saving.
    const isRenamed = () => GroupName.value !== GetConversationById.data.ConversationName;
    // The test is a function because the two image flags are plain variables: they have to be read
    // at the moment of asking.
    holdWork({
      isUnsaved: () => colleagues.isChanged() || isRenamed() || IsImageToBeDeleted || IsImageChanged,
    });
    // Read once, at setup. A block that opens offline fetches nothing by itself;
    // OnParametersChanged gets what is missing once IsOnline turns true.
    const onDemand = !own.IsOnline;
    const GenerateGUID = useSource({ SessionGUID: '' }, () => server.GenerateGUID({}), { onDemand });
    const GetConversationById = useSource(
      server.GetConversationById.outputs(),
      () => server.GetConversationById({ ConversationId: own.ConversationId }),
      { onDemand, after: OnAfterFetch_GetConversationById },
    );

    function OnAfterFetch_GetConversationById() {
      // Fills an empty field only. If the user has typed "Kassa" before the answer "Team" comes
      // in, "Kassa" stays and counts as a new name.
      GroupName.value ||= GetConversationById.data.ConversationName;
    }
    async function OnParametersChanged() {
      // Returns before the previous step is overwritten, so a step that changes while offline is
      // still noticed when the connection is back.
      if (!own.IsOnline) return;
      // The step now and the step before. From members to name neither is startConversation, so
      // only missing data is fetched; from startConversation to members the code below starts
      // afresh.
      const steps = [own.ConversationStartViewTypeId, Previous_ConversationStartViewTypeId];
      Previous_ConversationStartViewTypeId = own.ConversationStartViewTypeId;
      // A search belongs to one step. Other changes of the inputs, such as the connection coming
      // back, leave the search word alone.
      if (steps[0] !== steps[1]) colleagues.SearchKeyword.value = '';
      // between the two steps of a group the choice and the name stay
      if (!steps.includes(Step.startConversation)) return fetchWhatIsMissing();
      // The choice is kept as differences from the server's marks, so it has to be cleared before
      // new marks come in, or old differences would turn those round.
      colleagues.forgetChoice();
      // Has to be empty before the refresh below, since the fetched name does not replace one that
      // is there.
      GroupName.value = '';
      await Promise.all([GetConversationById.refresh(), colleagues.source.refresh()]);
      // Gets the GUID if it never came. One that did come is kept, so a picture handed over under
      // it still belongs to this run.
      await fetchWhatIsMissing();
    }
    // Asks again for the sources without an answer, and serves as the retry of the colleague list
    // too. One that is already loading is not asked twice, and is not waited for either.
    async function fetchWhatIsMissing() {
      const missing = [GenerateGUID, GetConversationById, colleagues.source].filter((one) => !one.isFetched);
      await Promise.all(missing.map((one) => one.isLoading || one.refresh()));
    }
    const Screen_SetConversationStartViewTypeId = (step: number) =>
      raise(props.ConversationStartViewTypeChanged, step);
    // One flag for two kinds of work: saving, and the upload of a picture. While it is true the
    // overlay shows and save refuses to start.
    function Screen_SetSubmittingStatus(IsSubmitting: boolean) {
      isSubmitting.value = IsSubmitting;
    }
    // Ends the wait that OnChangeImage began. isToBeDeleted goes along when saving; isChanged
    // merely counts as unsaved work, since the server already has the picture.
    function Handler_ImageChanged(isToBeDeleted: boolean, isChanged: boolean) {
      IsImageToBeDeleted = isToBeDeleted;
      IsImageChanged = isChanged;
      Screen_SetSubmittingStatus(false);
    }
    // The same list serves two steps. In the first a tap saves a one-on-one conversation at once;
    // later it puts the colleague into the group or takes them out.
    function OnClick_Record(colleague: ConversationUser_DisplayRec) {
      if (!isAt(Step.startConversation)) return colleagues.toggle(colleague.UserId);
      const pair = {
        ConversationTypeId: ConversationType.oneOnOne,
        UserShortInfoList: [shortInfoOf(colleague)],
      };
      return save({ ...pair, LocalConversationId: 0, UserIdsToDeleteList: [], ConversationTitle: '' });
    }
    /** A group that is there keeps its name without one: another may have changed it, or a lost call kept it away. */
    const isNameKept = () => own.ConversationId > 0 && !isRenamed();
    // Spaces alone are no name. A new group with "  " lacks one, and so does an existing "Team"
    // whose field was emptied, because that counts as renamed. An existing group whose name never
    // arrived has '' on both sides and may be saved.
    const lacksName = () => !GroupName.value.trim() && !isNameKept();
    async function OnClick_CreateGroup() {
      if (lacksName()) return JS_SetFocus('Input_GroupName');
      const group = { LocalConversationId: own.ConversationId, ConversationTypeId: ConversationType.group };
      // An empty title stands for the kept name, so saving other members does not write back a
      // name that was fetched earlier.
      const ConversationTitle = isNameKept() ? '' : GroupName.value.trim();
      return save({ ...group, ...colleagues.changes(), ConversationTitle });
    }
    async function save(wish: Omit<Wish, keyof ReturnType<typeof thisRun>>) {
      // Stops a second tap while the first is under way, which could otherwise make a second
      // conversation, and a save during an upload, which would miss the picture.
      if (isSubmitting.value || !own.IsOnline) return;
      closeOldMessage();
      Screen_SetSubmittingStatus(true);
      try {
        const saved = await LocalConversation_StartOrChange({ ...wish, ...thisRun() });
        const id = saved.LocalConversationId_CreatedOrUpdated;
        // The user may have left before the answer came. Then the parent is not told, and the id
        // goes to tellChanged instead. The await keeps the overlay up until the parent has dealt
        // with the new conversation.
        if (saved.Result) return alive() ? await raise(props.ConversationCreated, id) : tellChanged(id);
        await showReason(saved.ErrorMessage);
        // Comes after the reason has been shown, and just for a call that did not reach the
        // server; a refusal by the server leaves the parent out of it.
        if (isUnreached(saved.ErrorMessage)) await raise(props.ConnectionError);
      } finally {
        // Runs after success, refusal and a thrown error alike, so the overlay cannot stay behind.
        Screen_SetSubmittingStatus(false);
      }
    }
    // Made anew for every save, because the GUID may arrive and the image flag may change while
    // the block is open.
    const thisRun = () => ({
      StoreId: own.StoreId,
      ApplicationId,
      DesktopApplicationId: own.DesktopApplicationId,
      // the server knows a group by it whose answer got lost; while its own name is still to come, no picture bears that
      SessionGUID: GenerateGUID.data.SessionGUID || crypto.randomUUID(),
      IsImageToBeDeleted,
    });

    const isAt = (step: number) => own.ConversationStartViewTypeId === step;
    const newGroup = () => (
      <div class="section">
        <MenuRow
          icon="group_add"
          title="Nieuwe groep"
          Click={() => Screen_SetConversationStartViewTypeId(Step.selectGroupMembers)}
        />
      </div>
    );
    // Toggling is enough to remove somebody here: everyone shown is chosen, so it can only take
    // them out.
    const chosenPeople = () => (
      <div class="chosen-people">
        {colleagues.selected.value.map(({ UserId, Name, BinaryData }) => (
          <WB_AvatarSelectedPeople_v2
            key={UserId}
            UserId={UserId}
            Name={Name}
            Image={BinaryData}
            UserRemove={colleagues.toggle}
          />
        ))}
        {colleagues.selected.value.length === 0 && <p class="small text2">Kies wie er in de groep komen.</p>}
      </div>
    );
    // The list gets its own refresh, so that trying again also fetches a name or GUID that failed
    // to come. In the first step `selected` is undefined, which leaves out the marks.
    const colleagueList = () => (
      <SourceView
        source={{ ...colleagues.source, refresh: fetchWhatIsMissing }}
        isEmpty={colleagues.found.value.length === 0}
        emptyTitle="Niemand gevonden"
        emptyText={
          colleagues.SearchKeyword.value
            ? 'Probeer op iets anders te zoeken'
            : "Je hebt hier nog geen collega's."
        }
        rows={6}
      >
        {() => (
          <ColleagueList
            colleagues={colleagues.found.value}
            selected={isAt(Step.startConversation) ? undefined : colleagues.selected.value}
            Click={OnClick_Record}
          />
        )}
      </SourceView>
    );
    // Offline, a list fetched earlier stays in sight and only the search is closed. The empty
    // state is for a block that has never had a list.
    const choosing = () => (
      <div class="content">
        <SearchField
          id="Input_SearchKeyword"
          label="Zoek op naam of afdeling"
          maxlength={50}
          disabled={!own.IsOnline}
          {...bound(colleagues.SearchKeyword)}
        />
        {isAt(Step.startConversation) ? newGroup() : chosenPeople()}
        {own.IsOnline || colleagues.source.isFetched ? (
          colleagueList()
        ) : (
          <EmptyState title="Nog niets opgehaald" text="Je collega's komen zodra je weer verbinding hebt." />
        )}
      </div>
    );
    // The user's own row comes from UserShortInfo and stands first; the chosen colleagues follow
    // in the order of the list.
    function participants() {
      const { UserDisplayName, UserAvatar, DepartmentChannels } = colleagues.source.data.UserShortInfo;
      return [
        <PersonRow person={{ Name: UserDisplayName, BinaryData: UserAvatar, DepartmentChannels }} isUser />,
        colleagues.selected.value.map((one) => <PersonRow key={one.UserId} person={one} />),
      ];
    }
    // it stays in the page, and with it the picture that the server already holds
    const naming = () => (
      <div class={['content', !isAt(Step.selectGroupName) && 'hidden']}>
        <div class="group-picture">
          {GenerateGUID.isFetched ? (
            <WB_ConversationDetailEditImage
              IsOnline={own.IsOnline}
              SessionGUID={GenerateGUID.data.SessionGUID}
              ConversationId={own.ConversationId}
              OnChangeImage={() => Screen_SetSubmittingStatus(true)}
              ImageChanged={Handler_ImageChanged}
            />
          ) : (
            <WB_Loading_DualRIng />
          )}
        </div>
        <Field label="Naam van de groep">
          {() => <input id="Input_GroupName" maxlength={longestGroupName} {...bound(GroupName)} />}
        </Field>
        <WB_Section HasTitle>
          {{
            // The user is not counted among the chosen, hence the extra one: four chosen
            // colleagues give "5 deelnemers".
            title: () => `${colleagues.selected.value.length + 1} deelnemers`,
            // The section is rendered in the other steps too, though hidden; this test saves
            // building its rows there.
            content: () => isAt(Step.selectGroupName) && participants(),
          }}
        </WB_Section>
      </div>
    );
    /** A group that is changed must not look as if it had no name; one that is being written stays in sight. */
    const isNameComing = () =>
      isAt(Step.selectGroupName) &&
      own.ConversationId > 0 &&
      GetConversationById.isLoading &&
      !GroupName.value;
    const OnClick_ParticipantsSelected = () => Screen_SetConversationStartViewTypeId(Step.selectGroupName);
    // A group needs at least one colleague besides the user, also when an existing group is
    // changed.
    const next = () => (
      <Button
        disabled={colleagues.selected.value.length === 0 || !own.IsOnline}
        onClick={OnClick_ParticipantsSelected}
      >
        {() => 'Volgende'}
      </Button>
    );
    // without a name it only looks disabled: a tap leads to the field
    const create = () => (
      <Button class={lacksName() && 'button-waiting'} disabled={!own.IsOnline} onClick={OnClick_CreateGroup}>
        {() => (own.ConversationId ? 'Opslaan' : 'Groep maken')}
      </Button>
    );
    // The choosing part is removed at the last step, while the naming part is merely hidden in the
    // others. The first step has no footer, because a tap on a colleague already finishes it.
    return () => (
      <div class="chooser">
        {!isAt(Step.selectGroupName) && choosing()}
        {naming()}
        {!isAt(Step.startConversation) && (
          <div class="footer">{isAt(Step.selectGroupName) ? create() : next()}</div>
        )}
        {(isSubmitting.value || isNameComing()) && <WB_LoaderPageOverlay />}
      </div>
    );
  },
});
