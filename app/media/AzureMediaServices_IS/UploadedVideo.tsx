import { defineComponent, ref } from 'vue';
import { text } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { isOnline } from '#app/platform/phone/network';
import { AzureMediaPlayer } from './AzureMediaPlayer';

/** The video of a message or a post. One that is still being encoded is looked for again, ever less often. */
export const UploadedVideo = defineComponent({
  name: 'UploadedVideo',
  props: inputs({ AssetName: text }),
  setup(props) {
    const { later } = useBlock(props);
    const looks = ref(0);
    const lookAgain = () => later(() => (looks.value += 1), 3000 * 1.5 ** looks.value);
    return () =>
      isOnline() ? (
        <AzureMediaPlayer key={looks.value} AssetName={props.AssetName} BeingProcessed={lookAgain} />
      ) : (
        <div class="media-player">
          <div class="loader">
            <Icon name="videocam_off" size={32} />
            Deze video speelt zodra je weer verbinding hebt.
          </div>
        </div>
      );
  },
});
