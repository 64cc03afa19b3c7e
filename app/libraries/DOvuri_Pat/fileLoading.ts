import { ref } from 'vue';

/** Whether a block is busy with a picked file, told to its host at every change. */
export function useFileLoading(tellHost: (isLoading: boolean) => Promise<void>) {
  const IsFileLoading = ref(false);
  async function Toggle_IsFileLoading(isLoading: boolean) {
    IsFileLoading.value = isLoading;
    await tellHost(IsFileLoading.value);
  }
  return {
    IsFileLoading,
    Toggle_IsFileLoading,
    async whileLoading(work: () => Promise<void>) {
      await Toggle_IsFileLoading(true);
      try {
        await work();
      } finally {
        await Toggle_IsFileLoading(false);
      }
    },
  };
}
