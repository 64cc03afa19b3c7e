import { ref } from 'vue';
import { isOnline } from '../phone/network';
import { onSync } from './sync';

const syncs = ref(0);
onSync({
  complete() {
    syncs.value += 1;
  },
});
/** Changes whenever a fetch that failed is worth another try. */
export const chance = (): string => `${isOnline()} ${syncs.value}`;
