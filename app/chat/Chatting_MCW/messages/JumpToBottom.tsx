import { defineComponent, useId, watch } from 'vue';
import { integer } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import {
  JS_ChangeVisibility,
  JS_IntersectionObserverShowHide,
  JS_IntersectionObserverUnobserve,
  JS_ScrollIntoViewSmooth,
} from './pageHelpers';
import { WB_ConversationNewMessage } from './WB_ConversationNewMessage';
import { WB_DisplayScrollDown } from './WB_DisplayScrollDown';

/** The mark below the newest message, and the way back to it while it is out of sight. */
export const JumpToBottom = defineComponent({
  name: 'JumpToBottom',
  props: {
    ...inputs({ NewMessagesCounter: integer }),
    IsScrolledDown: Boolean,
    /** On its way down after a tap. */
    IsGliding: Boolean,
    Jumped: event(),
  },
  setup(props) {
    const { raise, later } = useBlock(props, {
      OnReady: watchBottom,
      OnDestroy: () => JS_IntersectionObserverUnobserve(IntersectionObserverObj),
    });
    const [BottomOfList, LoadMore] = [useId(), useId()];
    let IntersectionObserverObj: IntersectionObserver | undefined;

    function watchBottom() {
      JS_IntersectionObserverUnobserve(IntersectionObserverObj);
      IntersectionObserverObj = JS_IntersectionObserverShowHide(BottomOfList);
    }
    // it was hidden at the tap, and a finger may have stopped the list halfway
    watch(
      () => props.IsGliding,
      (glides) => glides || watchBottom(),
    );
    function Handler_ScrollDown() {
      later(() => JS_ScrollIntoViewSmooth(BottomOfList), 100);
      JS_ChangeVisibility(LoadMore, false);
      return raise(props.Jumped);
    }
    const LoadMoreText = (count: number) => (count === 1 ? '1 nieuw bericht' : `${count} nieuwe berichten`);
    return () => (
      <>
        <div id={LoadMore} class="chat-jump js-load-more hidden">
          <div>
            <WB_ConversationNewMessage
              LoadMoreText={props.NewMessagesCounter ? LoadMoreText(props.NewMessagesCounter) : ''}
            />
            <WB_DisplayScrollDown Event_ScrollDownClick={Handler_ScrollDown} />
          </div>
        </div>
        {/* the layout goes to this mark when the keyboard opens: not for somebody who reads further up */}
        <div
          id={BottomOfList}
          class="chat-bottom"
          data-value={props.IsScrolledDown ? 'bottomoflist' : undefined}
        />
      </>
    );
  },
});
