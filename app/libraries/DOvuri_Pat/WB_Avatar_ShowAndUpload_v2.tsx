/*
 * Lets a user replace or remove a profile picture. A tap raises a flag that opens the action
 * sheet; the sheet's answer leads to the camera, the picture library or removal, and the outcome
 * goes to the host as an event. The picture shown is the `Image` input throughout, so it changes
 * only when the host passes a new one.
 */
import { defineComponent, ref } from 'vue';
import { Avatar } from '#app/look/Avatar';
import { binary, boolean, startingAt, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { pickPicture, takePicture } from '#app/platform/phone/camera';
import { showError } from '#app/platform/screens/messages';
import { ActionSheetCaller } from './staticLists';
import { WB_ActionSheet } from './WB_ActionSheet';

/** A profile picture that can be replaced; its host stores the new one. */
export const WB_Avatar_ShowAndUpload_v2 = defineComponent({
  name: 'WB_Avatar_ShowAndUpload_v2',
  props: {
    ...inputs({ Name: text, Image: binary, IsUploadPossible: startingAt(boolean, true) }),
    AvatarChosen: event<[Image: Uint8Array]>(),
    AvatarRemoved: event(),
  },
  setup(props) {
    const { raise } = useBlock(props);
    const IsActionSheetOpen = ref(false);
    const CloseActionSheet = () => {
      IsActionSheetOpen.value = false;
    };
    // Button 1 takes a picture, 3 removes the current one, and any other answer picks an existing
    // picture. A cancelled sheet does not come here.
    async function Handler_ActionSheetAction(ButtonIndex: number) {
      // Lowered before the camera or library is awaited: setting a flag that is still up changes
      // nothing, so the next tap would open no sheet.
      CloseActionSheet();
      if (ButtonIndex === 3) return raise(props.AvatarRemoved);
      const { value: picture, code, message } = await (ButtonIndex === 1 ? takePicture() : pickPicture());
      if (picture) return raise(props.AvatarChosen, new Uint8Array(await picture.content.arrayBuffer()));
      // Backing out of the camera or library is no error and stays silent.
      if (code !== 'cancelled') showError(message);
    }
    return () => (
      <div>
        <button
          type="button"
          class="avatar-upload"
          disabled={!props.IsUploadPossible}
          onClick={() => {
            IsActionSheetOpen.value = true;
          }}
        >
          <Avatar Name={props.Name} Image={props.Image} size={64} />
          <span class={['avatar-upload-text', !props.IsUploadPossible && 'avatar-upload-text--disabled']}>
            Foto wijzigen
          </span>
        </button>
        <WB_ActionSheet
          ActionSheetCallerId={ActionSheetCaller.avatarOptions}
          IsOpen={IsActionSheetOpen.value}
          Action={Handler_ActionSheetAction}
          Cancel={CloseActionSheet}
        />
      </div>
    );
  },
});
