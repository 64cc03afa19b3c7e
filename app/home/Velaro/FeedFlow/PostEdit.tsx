/*
 * Wraps the post editor in a screen and decides when it saves, closes and where it goes next. Most
 * commands travel as refs that are passed down as props, and the editor answers through events: a
 * press on close raises CloseButtonPressed, the editor reports whether there are changes, and the
 * action sheet then asks what to do with them. Every way out passes through leave() and every
 * decision to remain through stay(), as these two also settle a navigation that waits for an
 * answer. The captions come from useCaptions.
 */
import { defineComponent, ref, useId } from 'vue';
import { Wrapper_DeleteDraftPost } from '#app/feed/Feed_MCS/drafts';
import { lastView } from '#app/feed/Feed_MCW/list/memory';
import { CheckIfCurrentUserIs_KOVAICTCommunication } from '#app/feed/Feed_MCW/roles';
import type { ChoiceName } from '#app/feed/Feed_MCW/WBFlowPostEdit/OpenChoice';
import { type PostEditCommands, WB_PostEdit } from '#app/feed/Feed_MCW/WBFlowPostEdit/WB_PostEdit';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { JS_NavigatedFromHistory } from '#app/libraries/DOvuri_Lib/navigation';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { Button } from '#app/look/Button';
import { boolean, currentUserId, integer, longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { closeMessage, showSuccess } from '#app/platform/screens/messages';
import {
  addressOf,
  holdWork,
  navigateBack,
  navigateTo,
  router,
  Transition,
  takeBackAsKey,
} from '#app/platform/screens/navigation';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { CONST_ApplicationName, CONST_DesktopApplicationName } from '../constants';
import { variables } from '../variables';
import { useCaptions } from './postEditCaptions';

const { postEditOptionsWithDraft, postEditOptionsWithoutDraft, postEditOptionsNewWithoutDraft } =
  ActionSheetCaller;

/** Writes, changes or places a post: the header, the main button and the ways out around the editor. */
export const PostEdit = defineComponent({
  name: 'PostEdit',
  props: inputs({ PostId: longInteger, RefreshPost: boolean, IsDraftPost: boolean, FeedViewTypeId: integer }),
  setup(props) {
    const { own, alive } = useBlock(props, { OnInitialize });
    const editor = ref<PostEditCommands>();
    const ButtonId = useId();
    const choice = ref<ChoiceName>();
    /** How often the open choice has been asked to hand itself over. */
    const saveRequests = ref(0);
    // Asks the editor to save while true. It is lowered again after a failure, so that the next
    // attempt is a change that the editor can notice.
    const CallCreateOrUpdatePost = ref(false);
    const CloseButtonPressed = ref(false);
    const ShowActionSheet = ref(false);
    /** The user lets the changes go. */
    const isDropped = ref(false);
    /** Answers whatever else was asked for meanwhile, such as a tapped notification. */
    let answerOther: ((mayOpen: boolean) => void) | undefined;
    let isGoingBack = false;
    /** The server may have the new post although its answer got lost. */
    let isInDoubt = false;
    // Taken from the props at setup and fixed from then on, although own.IsDraftPost changes while
    // saving. PostId 0 gives true, PostId 12 gives false, and PostId 12 with IsDraftPost gives
    // true.
    const isUnplaced = !props.PostId || props.IsDraftPost;
    /** Begun before, it knows nothing of a draft that was kept or placed since, and could not be kept itself. */
    const isStale = isUnplaced && JS_NavigatedFromHistory();
    // the same two buttons, but for a new post saving is placing
    const withoutDraft = props.PostId ? postEditOptionsWithoutDraft : postEditOptionsNewWithoutDraft;
    // Keeping a draft is offered only for something not yet placed, and not to users for whom the
    // ICT communication check holds. This value also tells the response handler which button is
    // which.
    const ActionSheetCallerId =
      isUnplaced && !CheckIfCurrentUserIs_KOVAICTCommunication() ? postEditOptionsWithDraft : withoutDraft;

    function OnInitialize(): unknown {
      // Returns before any work is held, so nothing can stop the way to the feed.
      if (isStale) return toFeed(own.FeedViewTypeId, Transition.none);
      takeBackAsKey();
      // Another navigation that wants to leave gets a promise here. It stays open until leave()
      // answers true or stay() answers false, so each path through the close dialogue must end in
      // one of them.
      holdWork({
        isUnsaved: () => !isDropped.value && !!editor.value?.hasChanges(),
        mayLeave: () =>
          new Promise((answer) => {
            answerOther?.(false); // the newest counts
            answerOther = answer;
            // With the sheet already open the user is being asked, and a second close request
            // would add nothing.
            if (!ShowActionSheet.value) CloseButtonPressed.value = true;
          }),
      });
    }
    // Refuses the waiting navigation, if there is one, and allows a new step back. Clearing the
    // answer keeps a later leave() from settling a question that is over.
    function stay() {
      isGoingBack = false;
      answerOther?.(false);
      answerOther = undefined;
    }
    // The waiting navigation, if there is one, goes ahead in place of the screen's own
    // destination; open() runs only when nobody waits.
    function leave(open: () => unknown) {
      // Back and Forward then find the news here: an editor begun anew knows nothing of the draft
      const { FeedViewTypeId: FeedTypeViewId } = own;
      // Rewrites the current history entry without navigating. A FeedViewTypeId of 0 names no
      // feed, so the entry then stays as it is.
      if (FeedTypeViewId) router.options.history.replace(addressOf('/Velaro/FeedList', { FeedTypeViewId }));
      return answerOther ? answerOther(true) : open();
    }

    const GetUser = useSource(LocalUser_KOVARec(), () =>
      LocalUser_KOVA.firstOrEmpty((q) => q.where('Id', '=', currentUserId())),
    );
    const { title, caption } = useCaptions({
      own,
      isUnplaced,
      choice,
      // Before the editor is mounted its ref is empty, which counts as false.
      isToBePlaced: () => !!editor.value?.isToBePlaced(),
    });

    // Called without a name it returns to the editor itself. The count must go back to 0, or the
    // next choice to open would at once be told to save.
    function show(shown?: ChoiceName) {
      closeMessage(); // it was about the view that goes
      editor.value?.handlerTextArea(false); // and so was the field in it, which does not tell that it loses the focus
      choice.value = shown;
      saveRequests.value = 0;
    }
    const Handler_Toggle = (name: ChoiceName) => (isOpen: boolean) => show(isOpen ? name : undefined);
    // Only the open choice sees the count, the others get 0. After two presses in the period
    // choice it receives 2, so the second press is a change too; stores and audience are passed
    // only whether the count is above 0.
    const requestsFor = (name: ChoiceName) => (choice.value === name ? saveRequests.value : 0);

    // With a choice open the button saves that choice and leaves the post alone. Otherwise it
    // places or changes the post: through the editor's validation when the user has several
    // stores, directly when there is just one.
    function OnClick_MainActionButton() {
      if (choice.value) {
        saveRequests.value += 1;
        return;
      }
      // Set before the save is asked for, as the editor gets this value as a prop and would
      // otherwise save a draft once more.
      own.IsDraftPost = false;
      if (variables.TotalUserStores > 1) editor.value?.handlerValidatePost();
      else CallCreateOrUpdatePost.value = true;
    }
    async function Handler_PostCreateOrUpdate(Success: boolean, FeedViewTypeId: number) {
      if (!Success) {
        CallCreateOrUpdatePost.value = false;
        // Only a new post can be in doubt, since an existing one has an id by which it is known.
        // Once true it stays true, even after later failures.
        isInDoubt ||= !own.PostId;
        // While a close request still waits for the editor, the question is left open for
        // Handler_CloseButton to carry on.
        if (!CloseButtonPressed.value) stay();
        return;
      }
      showSuccess(own.PostId ? 'Wijzigingen zijn opgeslagen.' : 'Het bericht is aangemaakt.');
      // A kept draft returns to where the reader was. A placed post opens the feed type that the
      // save reported, or the one this screen was opened with when that is 0.
      await leave(() =>
        own.IsDraftPost
          ? backToFeed(Transition.slideFromTop)
          : toFeed(FeedViewTypeId || own.FeedViewTypeId, Transition.slideFromTop),
      );
    }

    // Closes one level at a time: first an open choice, and only at the next press the editor. The
    // device's back button takes the same path.
    function OnClick_CloseButton() {
      if (choice.value) show();
      else CloseButtonPressed.value = true;
    }
    async function Handler_CloseButton(PostHasChanges: boolean) {
      // Lowered as soon as the editor has answered, so that a later press is a change again.
      CloseButtonPressed.value = false;
      if (PostHasChanges) ShowActionSheet.value = true;
      else await Handler_CloseEditRedirect();
    }
    function Handler_ActionSheet_Cancel() {
      ShowActionSheet.value = false;
      stay();
    }
    // Keep and drop trade places between the sheets. Index 1 keeps the work on the sheet with a
    // draft, but drops it on the others, where 2 keeps it. Any other index only closes the sheet.
    async function Handler_ActionSheet_Response(ButtonIndex: number) {
      ShowActionSheet.value = false;
      const withDraft = ActionSheetCallerId === postEditOptionsWithDraft;
      const [keep, drop] = withDraft ? [1, 2] : [2, 1];
      if (ButtonIndex === keep) {
        // Keeping through the draft sheet makes it a draft; through the other sheets the flag
        // stays as it was, so a placed post is saved as a post.
        own.IsDraftPost ||= withDraft;
        CallCreateOrUpdatePost.value = true;
      } else if (ButtonIndex === drop) {
        // Set before the deletion, because it shows the loader and makes isUnsaved false. It is
        // taken back when the deletion fails, so that the changes count as unsaved again.
        isDropped.value = true;
        try {
          // A stored draft is deleted before leaving, and a failure keeps the user here with the
          // error passed on. The doubtful new post has no id, so it is named by 0 and the editor's
          // session.
          if (withDraft && own.PostId) await Wrapper_DeleteDraftPost(own.PostId, editor.value?.session());
          // on a line that may still be dead nobody waits for it
          else if (isInDoubt)
            void Wrapper_DeleteDraftPost(0, editor.value?.session()).catch(unlessUnreachable);
          // The screen may have gone during the wait, and must not navigate after that.
          if (alive()) await Handler_CloseEditRedirect();
        } catch (error) {
          isDropped.value = false;
          stay();
          throw error;
        }
      }
    }
    const Handler_CloseEditRedirect = () =>
      leave(() => (own.FeedViewTypeId ? backToFeed(Transition.default) : navigateBack()));
    /** To the place that the reader left; an app that was started anew meanwhile does not know it. */
    function backToFeed(transition: number) {
      if (isGoingBack) return; // a second tap would go back once more
      // Stepping back is right only if the last view of this store was the same feed type and the
      // previous history entry is the feed list. If either fails, for example type 2 here but type
      // 1 viewed last, the feed is opened by address.
      const isKnown = lastView(variables.SelectedStoreID) === own.FeedViewTypeId;
      isGoingBack = isKnown && !!history.state?.back?.startsWith('/Velaro/FeedList');
      return isGoingBack ? navigateBack(transition) : toFeed(own.FeedViewTypeId, transition);
    }
    /** In the editor's place: going back must not open it again. */
    const toFeed = (FeedTypeViewId: number, transition: number) =>
      navigateTo('/Velaro/FeedList', { FeedTypeViewId }, { transition, replace: true });

    const header = () => (
      <HeaderFullLayout>
        {{
          headerLeft: () => (
            <MenuIcon
              IsSymbolACross
              BackButtonHasDifferentBehavior
              MenuAction="back"
              BackButton={OnClick_CloseButton}
            />
          ),
          title: () => title.value,
        }}
      </HeaderFullLayout>
    );
    const content = () => (
      <>
        <WB_PostEdit
          ref={editor}
          PostId={own.PostId}
          FeedViewTypeId={own.FeedViewTypeId}
          IsDraftPost={own.IsDraftPost}
          CurrentUserName={GetUser.data.Name}
          CurrentUserAvatar={GetUser.data.BinaryDataAvatar}
          ApplicationId={CONST_ApplicationName()}
          DesktopApplicationId={CONST_DesktopApplicationName()}
          ButtonId={ButtonId}
          IsOnline={isOnline()}
          ShowStoreSelection={choice.value === 'stores'}
          ShowChannelSelection={choice.value === 'audience'}
          ShowTimeSpanSelection={choice.value === 'period'}
          CallSelectStores={requestsFor('stores') > 0}
          CallSelectChannels={requestsFor('audience') > 0}
          CallSelectTimeSpan={requestsFor('period')}
          CallCreateOrUpdatePost={CallCreateOrUpdatePost.value}
          CloseButtonClicked={CloseButtonPressed.value}
          ToggleStoreSelection={Handler_Toggle('stores')}
          ToggleChannelSelection={Handler_Toggle('audience')}
          ToggleTimeSpanSelection={Handler_Toggle('period')}
          CloseButtonClickedEvent={Handler_CloseButton}
          PostCreateOrUpdate={Handler_PostCreateOrUpdate}
        />
        {isDropped.value && <WB_LoaderPageOverlay />}
        <WB_ActionSheet
          ActionSheetCallerId={ActionSheetCallerId}
          IsOpen={ShowActionSheet.value}
          Action={Handler_ActionSheet_Response}
          Cancel={Handler_ActionSheet_Cancel}
        />
      </>
    );
    const bottom = () => (
      <div id={ButtonId} class="footer">
        <Button disabled={!isOnline()} onClick={OnClick_MainActionButton}>
          {() => caption.value}
        </Button>
      </div>
    );
    // A stale editor renders nothing while OnInitialize sends the user to the feed, so its content
    // is never mounted.
    return () =>
      !isStale && (
        <Layout
          AddKeyboardHeightWhenKeyboardOpen
          BackButtonPressed={OnClick_CloseButton}
          KeyboardDidHide={() => editor.value?.handlerTextArea(false)}
        >
          {{ header, content, bottom }}
        </Layout>
      );
  },
});
