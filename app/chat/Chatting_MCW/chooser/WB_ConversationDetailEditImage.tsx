/*
 * Shows the group's picture as a button that opens a sheet to take, pick or remove one. A new
 * picture passes the checks and goes to the server under the SessionGUID, where it waits until the
 * group is saved. Until then it is shown from memory, in front of the one in the local
 * conversation row. The parent hears OnChangeImage when the work begins and ImageChanged when it
 * ends, and can hold back saving in between.
 */
import { defineComponent, ref, shallowRef } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { FileRec } from '#app/libraries/DOvuri_Lib/records';
import { useFileLoading } from '#app/libraries/DOvuri_Pat/fileLoading';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { boolean, longInteger, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import type { Answer } from '#app/platform/phone/answer';
import { pickPicture, takePicture } from '#app/platform/phone/camera';
import type { PhoneFile } from '#app/platform/phone/files';
import { showError } from '#app/platform/screens/messages';
import { ConversationType } from '../../Chatting_MCS/staticLists';
import { refusalOf, validate } from '../attachments/checks';
import { fileIn } from '../attachments/picking';
import { useConversationRow } from '../conversationRow';
import { ConversationAvatar } from '../list/ConversationAvatar';
import { TemporaryBlobWrapper_CreateImageAndThumbnail } from './serverActions';

/** As large as the server keeps it. */
const size = { width: 1280, height: 1280 };

/** The picture of a group that is being made or changed. A new one goes to the server at once, and waits there. */
export const WB_ConversationDetailEditImage = defineComponent({
  name: 'WB_ConversationDetailEditImage',
  props: {
    ...inputs({ IsOnline: boolean, SessionGUID: text, ConversationId: longInteger }),
    OnChangeImage: event(),
    ImageChanged: event<[IsImageToBeDeleted: boolean, IsImageChanged: boolean]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, {
      OnParametersChanged: (): unknown => GetLocalConversationById.refresh(),
    });
    const GetLocalConversationById = useConversationRow(() => own.ConversationId);
    /** What the server holds for this run: empty after removing, nothing before the first change. */
    const handedOver = shallowRef<Uint8Array>();
    // Undefined falls back to the stored picture, but an empty array does not: after removing, the
    // old picture must stay out of sight. With || in place of ?? the result would be the same for
    // undefined, yet ?? states that emptiness counts.
    const picture = () => handedOver.value ?? GetLocalConversationById.data.Avatar;
    const IsActionSheetOpen = ref(false);
    let IsImageToBeDeleted = false;

    function toggleSheet() {
      IsActionSheetOpen.value = !IsActionSheetOpen.value;
    }
    // a group that is made meanwhile would lack the picture
    const { whileLoading, sinceChosen } = useFileLoading((isChanging) =>
      isChanging
        ? raise(props.OnChangeImage)
        : raise(props.ImageChanged, IsImageToBeDeleted, Boolean(handedOver.value?.length)),
    );
    // Button 3 removes the picture by handing over an empty file, button 1 opens the camera, and
    // another index opens the picker. The sheet is closed first, so it does not stay open during
    // the upload.
    function Handler_ActionSheetAction(ButtonIndex: number) {
      toggleSheet();
      if (ButtonIndex === 3) return whileLoading(() => handOver(FileRec()));
      return sinceChosen(async (chosen) =>
        Handler_Picked(await (ButtonIndex === 1 ? takePicture : pickPicture)({ ...size, chosen })),
      );
    }
    async function Handler_Picked(picked: Answer<PhoneFile>) {
      const file = fileIn(picked);
      // Without a file there is nothing to send, and the current picture stays.
      if (!file) return;
      // an empty file would ask the server to remove the picture
      const refusal = file.size
        ? await refusalOf(file.type, await validate(file))
        : 'Deze afbeelding is leeg.';
      if (refusal) return showError(refusal);
      const FileContent = new Uint8Array(await file.content.arrayBuffer());
      await handOver(FileRec({ FileName: file.name, MimeType: file.type, FileSize: file.size, FileContent }));
    }
    async function handOver(File: FileRec) {
      const { SessionGUID, ConversationId } = own;
      const answer = await TemporaryBlobWrapper_CreateImageAndThumbnail({
        File,
        SessionGUID,
        ConversationId,
      });
      // After a refusal the flag and the picture keep their values, so the screen goes on showing
      // what was last accepted.
      if (!isAccepted(answer)) return;
      // Both values have to be set before this method ends, since the ImageChanged event that
      // follows reads them. A removal leaves a length of 0, which makes IsImageChanged false; a
      // picture of 200000 bytes makes it true.
      IsImageToBeDeleted = answer.IsImageToBeDeleted;
      handedOver.value = File.FileContent;
    }

    return () => {
      const hasPicture = picture().length > 0;
      // The type is set by hand, because a group that is still to be made has no stored row to
      // take it from.
      const group = {
        ...GetLocalConversationById.data,
        ConversationTypeId: ConversationType.group,
        Avatar: picture(),
      };
      return (
        <div>
          <button type="button" class="avatar-upload" disabled={!own.IsOnline} onClick={toggleSheet}>
            <ConversationAvatar conversation={group} size={64} />
            <span class={['avatar-upload-text', !own.IsOnline && 'avatar-upload-text--disabled']}>
              {hasPicture ? 'Foto wijzigen' : 'Foto toevoegen'}
            </span>
          </button>
          <WB_ActionSheet
            ActionSheetCallerId={
              hasPicture ? ActionSheetCaller.chatGroupPicture : ActionSheetCaller.postUploadPictureOptions
            }
            IsOpen={IsActionSheetOpen.value}
            Action={Handler_ActionSheetAction}
            Cancel={toggleSheet}
          />
        </div>
      );
    };
  },
});
