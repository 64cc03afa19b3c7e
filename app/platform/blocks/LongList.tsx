import {
  computed,
  defineComponent,
  onBeforeUnmount,
  onMounted,
  onUpdated,
  shallowRef,
  useTemplateRef,
  type VNodeChild,
} from 'vue';

interface Rows<T> {
  rows: readonly T[];
  /** The same function at every drawing; give its rows no key. */
  draw: (row: T) => VNodeChild;
}
const drawing = ['rows', 'draw'] as const;

/** Few enough to be drawn within a frame while the user scrolls. */
const rowsTogether = 5;
/** Of a row that was never drawn. */
const usualHeight = 64;
/** How far above and below the screen rows are ready. */
const margin = 400;

/** Rows that come and go together. While they stay, nothing that happens around them draws them again. */
export const RowGroup = defineComponent(
  <T,>(props: Rows<T>) =>
    () => <div>{props.rows.map(props.draw)}</div>,
  {
    name: 'LongListPart',
    props: [...drawing],
  },
);

/**
 * `<LongList rows={files} draw={row} />` stands for `files.map(row)` where there can be thousands: only the rows near
 * the screen are in the page, between two gaps as high as the others.
 */
export const LongList = defineComponent(
  <T,>(props: Rows<T>) => {
    const list = useTemplateRef<HTMLElement>('list');
    /** A part that holds the same rows as before stays the same list, and so is not drawn again. */
    const parts = computed<(readonly T[])[]>((former = []) =>
      Array.from({ length: Math.ceil(props.rows.length / rowsTogether) }, (_, i) => {
        const rows = props.rows.slice(i * rowsTogether, (i + 1) * rowsTogether);
        const isSame = former[i]?.length === rows.length && rows.every((row, at) => row === former[i][at]);
        return isSame ? former[i] : rows;
      }),
    );
    /** The parts in the page: from one up to another. It begins with about a screen. */
    const near = shallowRef({ from: 0, until: 2 });
    const heights: number[] = [];
    const heightOf = (i: number) => heights[i] ?? parts.value[i].length * usualHeight;

    function update() {
      if (!list.value) return; // gone since it was asked
      const { from, until } = near.value;
      const drawn = [...list.value.children].slice(1, -1);
      for (const [i, part] of drawn.entries()) heights[from + i] = part.getBoundingClientRect().height;

      let edge = list.value.getBoundingClientRect().top;
      let first = 0;
      while (first < parts.value.length && edge + heightOf(first) < -margin) edge += heightOf(first++);
      let end = first;
      while (end < parts.value.length && edge < innerHeight + margin) edge += heightOf(end++);
      if (first !== from || end !== until) near.value = { from: first, until: end };
    }
    /** After the next picture: what the user sees already comes first. */
    const updateSoon = () => requestAnimationFrame(() => setTimeout(update));
    const whicheverScrolls = { capture: true, passive: true };
    onMounted(() => {
      addEventListener('scroll', update, whicheverScrolls);
      updateSoon();
    });
    onUpdated(updateSoon);
    onBeforeUnmount(() => removeEventListener('scroll', update, whicheverScrolls));

    const gap = (from: number, until: number) => {
      let height = 0;
      for (let i = from; i < until; i++) height += heightOf(i);
      return <div style={`height:${height}px`} />;
    };
    return () => {
      const from = Math.min(near.value.from, parts.value.length);
      const until = Math.min(near.value.until, parts.value.length);
      return (
        <div ref="list">
          {gap(0, from)}
          {parts.value.slice(from, until).map((rows, i) => (
            <RowGroup key={from + i} rows={rows} draw={props.draw} />
          ))}
          {gap(until, parts.value.length)}
        </div>
      );
    };
  },
  { name: 'LongList', props: [...drawing] },
);
