// Whether the phone still takes what the store writes.
import { shallowRef } from 'vue';

const full = shallowRef(false);
/** A view that asks is drawn again when the answer changes. */
export const isPhoneFull = () => full.value;
export const setPhoneFull = (isFull: boolean) => {
  full.value = isFull;
};
