import { defineComponent, onBeforeUnmount, onMounted, useTemplateRef } from 'vue';
import { event } from './blocks';

/**
 * Stands below a list and tells when the user gets there. Give it the list's length as `key`: then a list that does
 * not fill the screen is asked for more too.
 */
export const ScrollEnd = defineComponent({
  name: 'ScrollEnd',
  props: { Reached: event() },
  setup(props) {
    const mark = useTemplateRef<HTMLElement>('mark');
    let watching: IntersectionObserver | undefined;
    onMounted(() => {
      const seen: IntersectionObserverCallback = (entries) =>
        entries.at(-1)?.isIntersecting && props.Reached?.();
      watching = new IntersectionObserver(seen, { rootMargin: '200px' });
      watching.observe(mark.value!);
    });
    onBeforeUnmount(() => watching?.disconnect());
    return () => <div ref="mark" />;
  },
});
