import { defineComponent, ref, watch } from 'vue';
import { text } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { chance } from '#app/platform/calls/chance';
import { AzureMediaPlayer } from './AzureMediaPlayer';

/**
 * The video of a message or a post. One that is still being encoded is looked for again, ever less often; one that a
 * dead line kept away comes with the next chance, or a tap.
 */
export const UploadedVideo = defineComponent({
  name: 'UploadedVideo',
  props: inputs({ AssetName: text }),
  setup(props) {
    const { later } = useBlock(props);
    const looks = ref(0);
    const hasFailed = ref(false);
    let taken = chance();
    function lookAgain() {
      hasFailed.value = false;
      taken = chance();
      looks.value += 1;
    }
    const tryAgain = () => hasFailed.value && lookAgain();
    const tapped = { onClick: tryAgain };
    watch(() => hasFailed.value && chance() !== taken, tryAgain);
    return () => (
      <AzureMediaPlayer
        key={looks.value}
        AssetName={props.AssetName}
        BeingProcessed={() => later(lookAgain, 3000 * 1.5 ** looks.value)}
        Failed={() => {
          hasFailed.value = true;
        }}
        {...tapped}
      />
    );
  },
});
