/*
 * Draws the form of a post: the writing fields, the attachments, the rows for stores, audience and
 * period, and the tick for a notification. It keeps no state of its own: it reads from `edited`
 * and `attachments` at each drawing, and a change goes straight into them or up through a
 * callback. Whether the user may change the post is worked out once at the top and then decides
 * which callbacks and controls the parts get.
 */
import type { FunctionalComponent } from 'vue';
import { WB_CheckBox } from '#app/libraries/DOvuri_Pat/WB_CheckBox';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { AttachmentPickers } from './AttachmentPickers';
import type { Attachments } from './attachments';
import { ChoiceRow } from './ChoiceRow';
import type { EditedPost } from './editedPost';
import type { ChoiceName } from './OpenChoice';
import { audienceNames, periodLine, storeNames } from './summaries';
import { WritingSection } from './WritingSection';

interface Props {
  edited: EditedPost;
  attachments: Attachments;
  IsOnline: boolean;
  open: (choice: ChoiceName) => unknown;
  /**
   * Comes with true when a field that can be changed gets the focus, and with false on blur or
   * when a read-only field gets the focus.
   */
  onTyping: (IsFocus: boolean) => unknown;
  ToggleLoading: (IsLoading: boolean) => unknown;
}

/** What the editor shows while no choice is open; only to be read for who may not change the post. */
export const PostForm: FunctionalComponent<Props> = (props) => {
  const { edited, attachments, IsOnline, ToggleLoading } = props;
  const post = edited.post.value;
  const loaded = edited.GetPostById.data;
  const isReadOnly = !edited.mayChange.value;
  // For a reader this gives undefined instead of a function, and a `ChoiceRow` without `open`
  // draws no arrow and has nothing to click. Otherwise `opening('period')` gives a function that
  // calls `props.open('period')`.
  const opening = (choice: ChoiceName) => (isReadOnly ? undefined : () => props.open(choice));
  // a post is announced once, when it is placed
  const offersNotification = edited.isForStore.value && (!post.Post.Id || post.Post.IsDraft);
  // A post that waits to be placed can be read-only for somebody who still has something to do
  // with it, so it gets a line of its own.
  const whyReadOnly = edited.isToBePlaced.value
    ? 'Dit bericht van ICT plaats je zoals het is.'
    : 'Je mag dit bericht niet wijzigen.';
  return (
    <>
      {isReadOnly && <WB_IconMessage MaterialIconNameId="lock" Message={whyReadOnly} />}
      <WritingSection post={post} isReadOnly={isReadOnly} onTyping={props.onTyping} />
      <AttachmentPickers
        {...{ attachments, isReadOnly, IsOnline, ToggleLoading }}
        IsVideoSharingEnabled={loaded.IsVideoSharingEnabled}
      />
      <div class="section">
        {edited.isICT.value && (
          <ChoiceRow
            icon="storefront"
            title="Winkels"
            chosen={storeNames(edited)}
            prompt="Kies de winkels"
            open={opening('stores')}
            remove={post.Post.Id ? undefined : edited.OnClick_RemoveStore}
          />
        )}
        <ChoiceRow
          icon="groups"
          title="Zichtbaar voor"
          chosen={audienceNames(edited)}
          prompt="Kies wie het mag zien"
          open={opening('audience')}
          remove={isReadOnly ? undefined : edited.OnClick_RemoveChannel}
        />
        <ChoiceRow
          icon="date_range"
          title="Zichtbaar van - tot"
          chosen={[periodLine(post.Post)]}
          open={opening('period')}
        />
      </div>
      {offersNotification && (
        // biome-ignore lint/a11y/noLabelWithoutControl: the control is in the check box
        <label class="checkbox-line">
          <WB_CheckBox
            id="SendNotificationCheckbox"
            IsSelected={loaded.IsToSendNotification}
            CheckboxChanged={(isTicked) => {
              // Written into the loaded data itself, where the save in `WB_PostEdit` reads it as
              // `IsToSendFeed`.
              loaded.IsToSendNotification = isTicked;
            }}
          />
          {edited.hasSeveralStores.value
            ? 'Dit bericht is belangrijk. (De ontvangers ontvangen een notificatie indien zijn notificaties zijn geactiveerd)'
            : 'Stuur een notificatie naar de ontvangers van het bericht.'}
        </label>
      )}
    </>
  );
};
PostForm.props = ['edited', 'attachments', 'IsOnline', 'open', 'onTyping', 'ToggleLoading'];
