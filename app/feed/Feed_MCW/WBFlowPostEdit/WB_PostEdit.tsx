/*
 * Runs the editing of one post: it loads the post, its attachments and the user's stores, shows
 * the form or the open choice, and saves. The host steers it in two ways, by parameters such as
 * `CallCreateOrUpdatePost` and by the exposed commands, and hears the outcome through events.
 * `useEditedPost` and `useAttachments` hold the data that the form changes and the save reads. A
 * save by way of `handlerValidatePost` goes through the check and the confirmation popup first.
 * `saveUnderWay` and `isSaved` are shared by saving, closing and the question whether something
 * would be lost.
 */
import { computed, defineComponent, type Ref, ref, watch } from 'vue';
import { FeedViewType, PostSharingStatus } from '#app/feed/Feed_MCS/staticLists';
import { JS_ToggleElementDisplayOnFocusOrBlur } from '#app/libraries/DOvuri_Lib/pageElements';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { SourceView } from '#app/look/SourceView';
import {
  binary,
  boolean,
  caught,
  type DateTime,
  integer,
  longInteger,
  ServerFailure,
  startingAt,
  text,
} from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { showError } from '#app/platform/screens/messages';
import { changePost } from '../list/memory';
import { useAttachments } from './attachments';
import { useEditedPost } from './editedPost';
import { type ChoiceName, OpenChoice } from './OpenChoice';
import { PostForm } from './PostForm';
import './postEdit.css';
import { problemWith, save } from './saving';
import { audienceNames } from './summaries';
import { WB_PostConfirmationPopup } from './WB_PostConfirmationPopup';

export interface PostEditCommands {
  /** Hides the host's main button while the user types. */
  handlerTextArea(IsFocus: boolean): void;
  /** Checks the post, asks whether its audience is right, and saves it then. */
  handlerValidatePost(): void;
  /** Whether leaving now would lose something. */
  hasChanges(): boolean;
  /** Whether the post waits for its reader to put it on the store's feed. */
  isToBePlaced(): boolean;
  /** The GUID of this editing session, and the post's moment as it was opened. */
  session(): { GUID: string; CreatedOn: DateTime };
}

/** The form of a post. Its host has the header and the main button, and says which choice is open. */
export const WB_PostEdit = defineComponent({
  name: 'WB_PostEdit',
  props: {
    ...inputs({
      PostId: longInteger,
      FeedViewTypeId: integer,
      CurrentUserName: text,
      CurrentUserAvatar: binary,
      CallCreateOrUpdatePost: boolean,
      CloseButtonClicked: boolean,
      CallSelectChannels: boolean,
      CallSelectStores: boolean,
      CallSelectTimeSpan: integer,
      ShowChannelSelection: boolean,
      ShowStoreSelection: boolean,
      ShowTimeSpanSelection: boolean,
      IsDraftPost: boolean,
      ButtonId: text,
      IsOnline: startingAt(boolean, true),
      ApplicationId: text,
      DesktopApplicationId: text,
    }),
    ToggleChannelSelection: event<[boolean]>(),
    ToggleStoreSelection: event<[boolean]>(),
    ToggleTimeSpanSelection: event<[boolean]>(),
    CloseButtonClickedEvent: event<[PostHasChanges: boolean]>(),
    PostCreateOrUpdate: event<[Success: boolean, FeedViewTypeId: number]>(),
    SetPostSharingStatus: event<[PostSharingStatusId: number]>(),
  },
  setup(props, { expose }) {
    const { own, raise, alive } = useBlock(props, { OnParametersChanged });
    const edited = useEditedPost(own);
    const { GetPostById } = edited;
    const attachments = useAttachments(own.PostId, () => GetPostById.data.GUID);
    const IsLoading = ref(false);
    const ShowConfirmationPopup = ref(false);
    // Holds the promise of the running save: it blocks a second one, keeps the veil up, and lets a
    // request to close wait for the outcome.
    const saveUnderWay = ref<Promise<void>>();
    // Once true it stays true: this session saves no more and reports no changes. It is no ref, as
    // nothing on the screen is drawn from it.
    let isSaved = false;
    // The check and the save get the same bundle. `IsLoading` goes along as a ref, so they can
    // read its value of that moment.
    const held = { edited, attachments, IsLoading };
    expose({
      handlerTextArea: Handler_TextArea,
      handlerValidatePost: ValidatePost,
      hasChanges,
      isToBePlaced: () => edited.isToBePlaced.value,
      session: () => ({ GUID: GetPostById.data.GUID, CreatedOn: edited.post.value.Post.CreatedOn }),
    } satisfies PostEditCommands);

    const openChoice = computed((): ChoiceName | undefined => {
      // The order decides if the host has more than one flag up: stores go before audience, and
      // audience before period.
      if (own.ShowStoreSelection) return 'stores';
      if (own.ShowChannelSelection) return 'audience';
      return own.ShowTimeSpanSelection ? 'period' : undefined;
    });
    /** The veil of a choice goes with it, also when it is closed before its list has come. */
    const isChoiceLoading = ref(false);
    function toggle(choice: ChoiceName, isOpen: boolean) {
      // The period gets no `ToggleLoading` from `OpenChoice`, so nothing would lower a veil that
      // was raised for it.
      isChoiceLoading.value = isOpen && choice !== 'period';
      const {
        ToggleStoreSelection: stores,
        ToggleChannelSelection: audience,
        ToggleTimeSpanSelection: period,
      } = props;
      // `toggle('audience', true)` raises `ToggleChannelSelection` with true. The choice appears
      // only when the host answers by setting its flag, as `openChoice` is worked out from those
      // flags.
      return raise({ stores, audience, period }[choice], isOpen);
    }
    const toggling = (flag: Ref<boolean>) => (isUp: boolean) => {
      flag.value = isUp;
    };
    function Handler_TextArea(IsFocus: boolean) {
      // A blur can still arrive while the form is being taken away, and the host's button must
      // then be left alone.
      if (alive()) JS_ToggleElementDisplayOnFocusOrBlur({ IsFocus, WidgetId: own.ButtonId });
    }

    async function OnParametersChanged() {
      edited.fillInAuthor();
      // This way to save skips the popup. When both flags are up, only the save is done here.
      if (own.CallCreateOrUpdatePost) await Click_SavePost();
      else if (own.CloseButtonClicked) await answerCloseRequest();
    }
    async function answerCloseRequest() {
      ShowConfirmationPopup.value = false;
      // A running save is waited for, so that `hasChanges` answers by its outcome. Its failure is
      // caught here, because the host needs an answer in that case too.
      await saveUnderWay.value?.catch(caught);
      // The flag is read again, since the host may have withdrawn its request during the wait.
      if (own.CloseButtonClicked) await raise(props.CloseButtonClickedEvent, hasChanges());
    }
    function hasChanges() {
      // Without `isSaved`, a post that has just been saved could still count as changed, because
      // the edited data are not reset after a save.
      return !isSaved && (edited.isChanged() || attachments.PostChanged.value);
    }

    // a post that is gone leaves nothing to edit; the refusal's message goes along to the feed
    const isGone = computed(
      () => GetPostById.error instanceof ServerFailure && GetPostById.error.code === 'forbidden',
    );
    // False says that there is nothing to lose, so the host need not ask before it closes. The
    // watcher stops after its first call.
    watch(isGone, () => raise(props.CloseButtonClickedEvent, false), { once: true });

    // Shows the first obstacle or opens the popup; saving itself starts only from the popup. While
    // a save runs, or after one has succeeded, the popup stays shut.
    function ValidatePost() {
      const problem = problemWith(held, false);
      if (problem) showError(problem);
      else ShowConfirmationPopup.value = !saveUnderWay.value && !isSaved;
    }
    function ConfirmationPopup_Hide() {
      ShowConfirmationPopup.value = false;
    }
    function Handler_ConfirmationPopupClick() {
      ConfirmationPopup_Hide();
      return Click_SavePost();
    }
    async function Click_SavePost() {
      // Parameters can change again while `CallCreateOrUpdatePost` is still true, and each change
      // leads here. Without this line the same post could be sent twice. After a failed save both
      // are empty again, so another try gets through.
      if (saveUnderWay.value || isSaved) return;
      saveUnderWay.value = savePost();
      await saveUnderWay.value;
    }
    async function savePost() {
      // These wishes are read before the first wait, so a tick that changes during the save has no
      // influence on it.
      const { IsDraftPost, ApplicationId, DesktopApplicationId } = own;
      const IsToSendFeed = GetPostById.data.IsToSendNotification;
      // A refusal comes back as `Success` false and shows its message. A thrown failure skips the
      // rest of this block, but `finally` still tells the host, with false, before the failure
      // goes on to the caller.
      try {
        const wishes = { IsDraftPost, ApplicationId, DesktopApplicationId, IsToSendFeed };
        const { Success, ErrorMessage } = await save(held, wishes);
        isSaved = Success;
        // the news shows it again once it has come as it is now
        if (Success) changePost(own.PostId, () => undefined);
        if (!Success) showError(ErrorMessage);
        else if (edited.isToBePlaced.value) await raise(props.SetPostSharingStatus, PostSharingStatus.posted);
      } finally {
        // Cleared before the host is told, so that its reaction already finds the form ready for
        // another try.
        saveUnderWay.value = undefined;
        // The host also hears which feed the post belongs to: the store's, or that of the
        // communication view.
        const view = edited.isForStore.value ? FeedViewType.storeFeed : FeedViewType.communicationFeed;
        await raise(props.PostCreateOrUpdate, isSaved, view);
      }
    }

    // The form needs all three, so they are shown as one source: it counts as fetched when each of
    // them is, and its error is the first one found in this order.
    const sources = [GetPostById, attachments.GetAttachments, edited.GetLocalUserStore];
    const loading = computed(() => ({
      isFetched: sources.every((source) => source.isFetched),
      error: sources.find((source) => source.error)?.error,
      async refresh() {
        // Only what is still lacking is asked for again. If just the attachments failed, the post
        // and the stores stay as they were loaded.
        await Promise.all(sources.filter((source) => !source.isFetched).map((source) => source.refresh()));
      },
    }));

    // The form is hidden and not removed while a choice is open, so its fields and pickers keep
    // their state until the choice closes.
    const form = () => (
      <div hidden={!!openChoice.value}>
        <PostForm
          {...{ edited, attachments }}
          IsOnline={own.IsOnline}
          open={(choice) => toggle(choice, true)}
          onTyping={Handler_TextArea}
          ToggleLoading={toggling(IsLoading)}
        />
      </div>
    );
    return () => {
      const choice = openChoice.value;
      return (
        <div id="PostEditBlock">
          {!isGone.value && <SourceView source={loading.value}>{form}</SourceView>}
          {choice && (
            <OpenChoice
              {...{ choice, edited, inputs: own }}
              close={() => toggle(choice, false)}
              ToggleLoading={toggling(isChoiceLoading)}
            />
          )}
          {(IsLoading.value || saveUnderWay.value || (choice && isChoiceLoading.value)) && (
            <WB_LoaderPageOverlay />
          )}
          <WB_PostConfirmationPopup
            IsOpen={ShowConfirmationPopup.value}
            Audience={audienceNames(edited).join(', ')}
            ConfirmClick={Handler_ConfirmationPopupClick}
            CancelClick={ConfirmationPopup_Hide}
          />
        </div>
      );
    };
  },
});
