import { ref } from 'vue';

/** Whether a block is busy with a picked file, told to its host at every change. */
export function useFileLoading(tellHost: (isLoading: boolean) => Promise<void> = async () => {}) {
  const IsFileLoading = ref(false);
  async function Toggle_IsFileLoading(isLoading: boolean) {
    IsFileLoading.value = isLoading;
    await tellHost(IsFileLoading.value);
  }
  /** For a file that the user is asked for: busy from the moment that it is `chosen`, long before it may be ready. */
  async function sinceChosen(work: (chosen: () => Promise<void>) => Promise<void>) {
    try {
      await work(() => Toggle_IsFileLoading(true));
    } finally {
      if (IsFileLoading.value) await Toggle_IsFileLoading(false);
    }
  }
  return {
    IsFileLoading,
    Toggle_IsFileLoading,
    sinceChosen,
    whileLoading: (work: () => Promise<void>) => sinceChosen((chosen) => chosen().then(work)),
  };
}
