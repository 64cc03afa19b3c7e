import { defineComponent, onBeforeUnmount, reactive } from 'vue';
import { LocalGeneralSetting_GetByCode } from '#app/libraries/DOvuri_Lib/settings';
import { WB_UploadVideo } from '#app/libraries/DOvuri_Pat/WB_UploadVideo';
import { Button } from '#app/look/Button';
import { AzureMediaPlayer } from '#app/media/AzureMediaServices_IS/AzureMediaPlayer';
import { GetStreamingUrlForAsset } from '#app/media/AzureMediaServices_IS/streaming';
import { UploadVideoBinaryToAzure } from '#app/media/AzureMediaServices_IS/upload';
import { Icon } from '#app/platform/blocks/Icon';
import { showError } from '#app/platform/screens/messages';
import { GallerySection } from '../GallerySection';

/** A picked video on its way: sent, encoded, played. */
export const VideoSection = defineComponent({
  name: 'VideoSection',
  setup() {
    const state = reactive({ isSheetOpen: false, isSending: false, asset: '', looks: 0 });
    let timer: ReturnType<typeof setTimeout> | undefined;
    onBeforeUnmount(() => clearTimeout(timer));

    async function send(FileName: string, FileBinary: Blob, ContentType: string) {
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
      if (!Result) return showError(ErrorMessage);
      state.asset = Jobname.replace('job-', '');
      timer = setTimeout(lookAgain, 1000);
    }
    /** The player itself looks only once. */
    async function lookAgain() {
      if ((await GetStreamingUrlForAsset(state.asset)).Is404NotFound) timer = setTimeout(lookAgain, 1000);
      else state.looks++;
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
                <AzureMediaPlayer key={state.looks} AssetName={state.asset} />
              </div>
            )}
          </>
        )}
      </GallerySection>
    );
  },
});
