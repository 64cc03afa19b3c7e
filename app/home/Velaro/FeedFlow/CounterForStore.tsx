/*
 * Shows a badge for one store, read from the local counters and read again whenever the background
 * counters report a write.
 */
import { defineComponent, watch } from 'vue';
import { Badge } from '#app/look/Badge';
import { longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { refersTo } from '#app/platform/store/store';
import { timesWritten } from '../background/counters';
import { LocalMenuCounter } from '../tables';

/** The highest badge number of a store. */
export const CounterForStore = defineComponent({
  name: 'CounterForStore',
  props: inputs({ StoreId: longInteger }),
  setup(props) {
    const { own } = useBlock(props);
    const GetLocalMenuCountersByStoreId = useSource({ CounterMax: 0 }, async () => {
      // Sorting downwards makes the first row the highest: counters 2, 5 and 3 give 5, not their
      // sum. A store without rows gives 0.
      const highest = await LocalMenuCounter.first((q) =>
        q.where(refersTo('StoreId', own.StoreId)).orderBy('Counter', 'desc'),
      );
      return { CounterMax: highest?.Counter ?? 0 };
    });
    watch(timesWritten, () => GetLocalMenuCountersByStoreId.refresh());
    return () => <Badge count={GetLocalMenuCountersByStoreId.data.CounterMax} />;
  },
});
