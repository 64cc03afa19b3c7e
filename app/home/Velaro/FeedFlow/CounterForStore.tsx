import { defineComponent } from 'vue';
import { Badge } from '#app/look/Badge';
import { integer, longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { refersTo } from '#app/platform/store/store';
import { LocalMenuCounter } from '../tables';

/** The highest badge number of a store. */
export const CounterForStore = defineComponent({
  name: 'CounterForStore',
  props: inputs({ StoreId: longInteger, Refresh: integer }),
  setup(props) {
    const { own } = useBlock(props, { OnParametersChanged: () => GetLocalMenuCountersByStoreId.refresh() });
    const GetLocalMenuCountersByStoreId = useSource({ CounterMax: 0 }, async () => {
      const highest = await LocalMenuCounter.first((q) =>
        q.where(refersTo('StoreId', own.StoreId)).orderBy('Counter', 'desc'),
      );
      return { CounterMax: highest?.Counter ?? 0 };
    });
    return () => <Badge count={GetLocalMenuCountersByStoreId.data.CounterMax} />;
  },
});
