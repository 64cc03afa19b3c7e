/*
 * Lets a user pick a video, uploads it and then plays the result, with one reactive object that
 * says which stage is on screen. A pick starts send, which shows a busy button while it reads a
 * setting and uploads. A successful upload yields the asset name for UploadedVideo; a failed one
 * shows its message instead.
 */
import { defineComponent, reactive } from 'vue';
import { LocalGeneralSetting_GetByCode } from '#app/libraries/DOvuri_Lib/settings';
import { WB_UploadVideo } from '#app/libraries/DOvuri_Pat/WB_UploadVideo';
import { Button } from '#app/look/Button';
import { UploadedVideo } from '#app/media/AzureMediaServices_IS/UploadedVideo';
import { UploadVideoBinaryToAzure } from '#app/media/AzureMediaServices_IS/upload';
import { Icon } from '#app/platform/blocks/Icon';
import { showError } from '#app/platform/screens/messages';
import { GallerySection } from '../GallerySection';

/** A picked video on its way: sent, encoded, played. */
export const VideoSection = defineComponent({
  name: 'VideoSection',
  setup() {
    const state = reactive({ isSheetOpen: false, isSending: false, asset: '' });

    async function send(FileName: string, FileBinary: Blob, ContentType: string) {
      // Raised before the first await, so the busy button also covers the reading of the setting.
      // The asset of an earlier pick is dropped in the same step.
      Object.assign(state, { isSending: true, asset: '' });
      const { TextValue } = await LocalGeneralSetting_GetByCode('KOVAVIDEOTRANSFNAME');
      const { Jobname, Result, ErrorMessage } = await UploadVideoBinaryToAzure({
        FileName,
        FileBinary,
        ContentType,
        TransformName: TextValue,
        VideoDescription: FileName,
      });
      state.isSending = false;
      // A refused upload comes back as a result with a message. Returning here leaves the asset
      // unset, so no player appears.
      if (!Result) return showError(ErrorMessage);
      // The asset name is the job name without its prefix: "job-abc" becomes "abc". A name without
      // "job-" stays as it is.
      state.asset = Jobname.replace('job-', '');
    }
    return () => (
      <GallerySection title="Video versturen en afspelen">
        {() => (
          <>
            <div class="buttons" style={{ margin: '8px 12px' }}>
              <WB_UploadVideo
                ShowActionSheet={state.isSheetOpen}
                MaxVideoFileSize={1000}
                ToggledActionSheet={() => {
                  // Flips the flag that is handed back to the picker as ShowActionSheet.
                  state.isSheetOpen = !state.isSheetOpen;
                }}
                FileSelected={(name, _uri, _size, content, type) => send(name, content, type)}
                InvalidVideoSize={() => showError('Deze video is te groot')}
              >
                {() => (
                  <>
                    <Icon name="videocam" />
                    Video kiezen
                  </>
                )}
              </WB_UploadVideo>
              {state.isSending && <Button busy>{() => 'Versturen'}</Button>}
            </div>
            {state.asset && (
              <div class="section">
                <UploadedVideo key={state.asset} AssetName={state.asset} />
              </div>
            )}
          </>
        )}
      </GallerySection>
    );
  },
});
