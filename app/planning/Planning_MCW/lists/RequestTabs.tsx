import { defineComponent, type InjectionKey, type PropType, provide, type SlotsType } from 'vue';
import { Segments } from '#app/look/Segments';
import { integer } from '#app/platform';
import { event, inputs, type Source, useBlock } from '#app/platform/blocks/blocks';
import { keepInAddress } from '#app/platform/screens/navigation';
import { ScreenViewType } from '../staticLists';
import './lists.css';

/** The counts are out of reach together with the rows: the list's one "Opnieuw" brings back both. */
export const tabTotals: InjectionKey<Source<object> | undefined> = Symbol();

/** The tabs of a list with their counts, and the content of the one in view: the first, unless another is named. */
export const RequestTabs = defineComponent({
  name: 'RequestTabs',
  props: {
    ...inputs({ ScreenViewTypeId: integer }),
    tabs: { type: Array as PropType<[ScreenViewTypeId: number, Count: number][]>, required: true },
    /** Where the counts come from. */
    totals: Object as PropType<Source<object>>,
    Change: event<[ScreenViewTypeId: number]>(),
  },
  slots: Object as SlotsType<{ default: (ScreenViewTypeId: number) => unknown }>,
  setup(props, { slots }) {
    const { own, raise } = useBlock(props);
    provide(tabTotals, props.totals);
    function choose(id: number) {
      own.ScreenViewTypeId = id;
      keepInAddress({ ScreenViewTypeId: id });
      return raise(props.Change, id);
    }
    return () => {
      const options = props.tabs.map(([Id, Count]) => ({ Id, Count, Label: ScreenViewType.row(Id)!.Label }));
      const { Id: shown } = options.find(({ Id }) => Id === own.ScreenViewTypeId) ?? options[0];
      return (
        <>
          <div class="request-tabs">
            <Segments options={options} chosen={shown} onChoose={choose} />
          </div>
          {/* made anew for each tab: the rows of one never stand under another */}
          <div key={shown}>{slots.default(shown)}</div>
        </>
      );
    };
  },
});
