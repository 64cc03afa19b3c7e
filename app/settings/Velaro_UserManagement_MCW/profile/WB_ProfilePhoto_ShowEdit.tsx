/*
 * Shows the user's photo and name as one button and lets the user replace the photo. A tap opens
 * an action sheet, the chosen action gets a picture from the camera or the album, and the upload
 * prepares and stores it. Along the way the host hears through events whether work is going on,
 * and at the end whether the photo has changed or may have changed.
 */
import { defineComponent, ref } from 'vue';
import { tellFailure } from '#app/libraries/DOvuri_Lib/failures';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { Avatar } from '#app/look/Avatar';
import { binary, boolean, CommunicationFailure, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { pickPicture, takePicture } from '#app/platform/phone/camera';
import type { PhoneFile } from '#app/platform/phone/files';
import { showError } from '#app/platform/screens/messages';
import { preparedPhoto, storePhoto } from './changePhoto';

/** The user's photo; a tap replaces it. */
export const WB_ProfilePhoto_ShowEdit = defineComponent({
  name: 'WB_ProfilePhoto_ShowEdit',
  props: {
    ...inputs({ Name: text, UserPhoto: binary, IsOnline: boolean }),
    IsSubmittingToServer: event<[IsSubmitting: boolean]>(),
    ImageChanged: event(),
    /** No answer came: colleagues may see the new photo already. */
    ImageUnsure: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const IsActionSheetOpen = ref(false);
    // The sheet follows this ref through IsOpen, so both an action and a cancel have to set it
    // back to false.
    function showSheet(isOpen: boolean) {
      IsActionSheetOpen.value = isOpen;
    }

    // Takes the button of the sheet: 1 uses the camera, any other index picks an existing picture.
    async function Handler_ActionSheetAction(ButtonIndex: number) {
      // Closes the sheet before the picture is asked for, so it is not still open when the user
      // comes back.
      showSheet(false);
      // Handed to the camera or picker as a callback, to let the host show that work has begun
      // before the picture itself is returned.
      const chosen = () => raise(props.IsSubmittingToServer, true);
      const { value, code, message } = await (ButtonIndex === 1 ? takePicture : pickPicture)({ chosen });
      if (value) return Handler_PhotoUpload(value);
      // Without a picture there is no upload to end the work, so it is reported as over here;
      // chosen may have been called already.
      await raise(props.IsSubmittingToServer, false);
      // Cancelling is the user's own choice and gets no message; other failures do.
      if (code !== 'cancelled') showError(message);
    }
    // Prepares, stores and reports, in that order. A failure in any of these steps lands in the
    // catch below, so ImageChanged is raised only after storePhoto has succeeded.
    async function Handler_PhotoUpload({ content, name }: PhoneFile) {
      try {
        const photo = await preparedPhoto(content, own.IsOnline);
        // Raised here too, so that storing never starts without the host having been told.
        await raise(props.IsSubmittingToServer, true);
        await storePhoto(photo, name);
        await raise(props.ImageChanged);
      } catch (error) {
        // Ends the busy state before the message is shown, whichever step failed.
        await raise(props.IsSubmittingToServer, false);
        // A communication failure leaves open whether the photo was stored, so the host is told of
        // that doubt. It is not awaited, which lets the failure message follow without delay.
        if (error instanceof CommunicationFailure) void raise(props.ImageUnsure);
        await tellFailure('WB_ProfilePhoto_ShowEdit.Handler_PhotoUpload', error);
      }
    }

    // The sheet stands beside the button and not inside it, so a tap in the sheet does not also
    // count as a tap on the photo.
    return () => (
      <>
        <button type="button" class="profile-photo" onClick={() => showSheet(true)}>
          <Avatar Name={own.Name} Image={own.UserPhoto} />
          <strong>{own.Name}</strong>
          <span class="link">
            <Icon name="photo_camera" size={20} />
            Foto wijzigen
          </span>
        </button>
        <WB_ActionSheet
          ActionSheetCallerId={ActionSheetCaller.profilePhotoOptions}
          IsOpen={IsActionSheetOpen.value}
          Action={Handler_ActionSheetAction}
          Cancel={() => showSheet(false)}
        />
      </>
    );
  },
});
