/*
 * Lets the user add pictures to a post, crop them and take them out. The add tile opens an action
 * sheet, its answer chooses between camera and stored pictures, and the result goes through the
 * shared handOver to the parent. Cropping is an addition followed by a removal, so it relies on
 * the parent updating ImageList in between.
 */
import { defineComponent, nextTick, ref } from 'vue';
import { PostEditAttachmentRec } from '#app/feed/Feed_MCS/records';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { list } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { useBusy } from '#app/platform/blocks/busy';
import { pickPicture, takePicture } from '#app/platform/phone/camera';
import { cropImage } from '#app/platform/phone/cropImage';
import { holdFile } from '#app/platform/phone/files';
import { filePickerProps, keyOf, useFilePicker } from './filePicker';
import { addTile, Picker } from './Picker';
import { Thumbnail } from './Thumbnail';

export const WB_PostEditImages = defineComponent({
  name: 'WB_PostEditImages',
  props: { ...filePickerProps, ...inputs({ ImageList: list(PostEditAttachmentRec) }) },
  setup(props) {
    const { sinceChosen, handOver, remove } = useFilePicker(props, {
      types: 'KOVAIMGMIMEWHITELIST',
      size: 'KOVAIMAGEMAXSIZE',
      extensions: 'KOVAIMGEXTWHITELIST',
    });
    const ShowActionSheet = ref(false);

    function Handler_ActionSheetOpenCloseConfirmation(isOpen: boolean) {
      ShowActionSheet.value = isOpen;
    }
    // Button 1 of the sheet means the camera, any other index an existing picture.
    async function Handler_ActionSheetUploadImage(isFromCamera: boolean) {
      ShowActionSheet.value = false;
      await sinceChosen(async (chosen) =>
        handOver(await (isFromCamera ? takePicture : pickPicture)({ chosen })),
      );
    }
    const { run: Handler_Crop } = useBusy(async (image: PostEditAttachmentRec, content: Blob) => {
      const cropped = await cropImage(content);
      // handOver does not tell whether the file was accepted, so the length of the list has to.
      // With 3 images, an accepted crop makes 4 and the original is removed; after a refused one 3
      // is not more than 3 and the original stays.
      const before = props.ImageList.length;
      // A good answer gets the original's file name. Any other code is passed on as it is, so that
      // handOver stays silent on a cancelled crop and shows the message of a failed one.
      await handOver(
        cropped.code === '0'
          ? { ...cropped, value: holdFile(cropped.value, image.FileImageStr.FileName) }
          : cropped,
        image,
      );
      // The longer list reaches these props only when the parent has drawn again. Without the wait
      // the old length would be compared and the original would stay beside its cropped copy.
      await nextTick();
      // the whole picture goes only when the cropped one has come
      if (props.ImageList.length > before) await remove(image);
    });

    const add = () =>
      addTile('photo', 'Afbeelding toevoegen', props.IsOnline, () =>
        Handler_ActionSheetOpenCloseConfirmation(true),
      );
    // The number is the place in the list and shifts when an earlier image goes; the key comes
    // from the identifiers and does not.
    const tile = (image: PostEditAttachmentRec, i: number) =>
      image.IsAddAttachment ? (
        add()
      ) : (
        <Thumbnail
          key={keyOf(image)}
          Image={image}
          Number={i + 1}
          Remove={() => remove(image)}
          Crop={(content) => Handler_Crop(image, content)}
        />
      );
    return () => (
      <Picker isFilled={props.ImageList.length > 0}>
        {() => (
          <>
            {props.ImageList.length ? <div class="post-edit-images">{props.ImageList.map(tile)}</div> : add()}
            <WB_ActionSheet
              ActionSheetCallerId={ActionSheetCaller.postUploadPictureOptions}
              IsOpen={ShowActionSheet.value}
              Action={(ButtonIndex) => Handler_ActionSheetUploadImage(ButtonIndex === 1)}
              Cancel={() => Handler_ActionSheetOpenCloseConfirmation(false)}
            />
          </>
        )}
      </Picker>
    );
  },
});
