import { type Ref, ref, watch } from 'vue';

/** An address for content that the phone holds, for as long as the block shows it; "" for none. */
export function useContentAddress(content: () => Blob | undefined): Ref<string> {
  const address = ref('');
  watch(
    content,
    (blob, _before, onCleanup) => {
      const made = blob?.size ? URL.createObjectURL(blob) : '';
      address.value = made;
      onCleanup(() => URL.revokeObjectURL(made));
    },
    { immediate: true },
  );
  return address;
}
