import { defineComponent, ref } from 'vue';
import { boolean, integer, startingAt, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { whenTurned } from '#app/platform/blocks/turned';

/** 18 px at the standard text size */
const lineHeight = 1.125;

/**
 * A text cut after some lines. Its host puts it as the first child into an element with the class `ElementId`:
 * from there the text frame is found, three first children down.
 */
export const WB_TextWithReadMore = defineComponent({
  name: 'WB_TextWithReadMore',
  props: {
    ...inputs({
      Text: text,
      NumberLines: startingAt(integer, 3),
      ElementId: text,
      HasCustomImplementation: boolean,
    }),
    ClickShowMore: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, { OnRender: Measure });
    whenTurned(Measure);
    const root = ref<HTMLElement>();
    const IsMessageCollapsed = ref(true);
    const ShowShowMoreLessOptions = ref(false);

    /** What was measured draws the block again, and need not be measured for that. */
    let isMeasured = false;

    function Measure() {
      if (isMeasured) {
        isMeasured = false;
        return;
      }
      if (!IsMessageCollapsed.value) return; // an open text always fits
      // a screen that is leaving may show the same text
      const host = (root.value?.closest('.screen') ?? document).getElementsByClassName(own.ElementId)[0];
      const frame = host?.firstElementChild?.firstElementChild?.firstElementChild as HTMLElement | null;
      if (!frame) throw new Error('no text frame in the element of this class');
      const isCut = frame.scrollHeight - frame.offsetHeight > 1;
      isMeasured = isCut !== ShowShowMoreLessOptions.value;
      ShowShowMoreLessOptions.value = isCut;
    }
    function OnClick_ShowMoreLess() {
      if (own.HasCustomImplementation) return raise(props.ClickShowMore);
      IsMessageCollapsed.value = !IsMessageCollapsed.value;
    }
    return () => {
      const collapsed = IsMessageCollapsed.value;
      const lines = own.NumberLines;
      return (
        <div ref={root}>
          <div>
            <div
              class={['read-more-text', collapsed && 'collapsed']}
              style={{
                maxHeight: collapsed ? `${lines * lineHeight}rem` : 'none',
                '-webkit-line-clamp': lines,
              }}
            >
              {own.Text}
            </div>
            {ShowShowMoreLessOptions.value && (
              <button type="button" class="read-more-toggle" onClick={OnClick_ShowMoreLess}>
                {collapsed ? 'Lees meer' : 'Lees minder'}
              </button>
            )}
          </div>
        </div>
      );
    };
  },
});
