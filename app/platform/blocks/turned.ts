import { onBeforeUnmount, onMounted } from 'vue';

/** Measures anew when the phone is turned, for as long as the block stands: what was measured no longer fits then. */
export function whenTurned(measure: () => unknown): void {
  onMounted(() => addEventListener('resize', measure));
  onBeforeUnmount(() => removeEventListener('resize', measure));
}
