import { ref } from 'vue';

/** What the screens of one request share: when to read it again, and whether a colleague is available. */
export function useRequestScreen() {
  const Refresh = ref(0);
  const HasUsersAvailable = ref(false);
  return {
    Refresh,
    HasUsersAvailable,
    readAgain() {
      Refresh.value += 1;
    },
    Handler_NumberAvailable(available: number) {
      HasUsersAvailable.value = available > 0;
    },
  };
}
