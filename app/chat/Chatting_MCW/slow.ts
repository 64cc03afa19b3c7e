import { onBeforeUnmount, ref } from 'vue';

/** Work of which one runs at a time. `isSlow` rises only when it lasts: most of it ends without a sign being drawn. */
export function useSlowWork() {
  const isSlow = ref(false);
  let timer: ReturnType<typeof setTimeout> | undefined;
  onBeforeUnmount(() => clearTimeout(timer));
  async function run<T>(work: () => Promise<T>): Promise<T> {
    timer = setTimeout(() => {
      isSlow.value = true;
    }, 200);
    try {
      return await work();
    } finally {
      clearTimeout(timer);
      timer = undefined;
      isSlow.value = false;
    }
  }
  return { isSlow, isRunning: () => timer !== undefined, run };
}
