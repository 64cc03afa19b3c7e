import { defineComponent } from 'vue';
import { inputs } from '#app/platform/blocks/blocks';
import { ReplyToMessageStrRec } from '../records';
import { Quoted } from './Quoted';

/** The message that a reply quotes; a tap leads to it when the list holds it. */
export const WB_ReplyMsg = defineComponent({
  name: 'WB_ReplyMsg',
  props: inputs({ ReplyMsg: ReplyToMessageStrRec }),
  setup(props) {
    function ScrollToMessage() {
      document
        .getElementsByName(props.ReplyMsg.ReplyMsgGUID)[0]
        ?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    }
    return () => (
      <button type="button" class="quote" onClick={ScrollToMessage}>
        <Quoted quote={props.ReplyMsg} />
      </button>
    );
  },
});
