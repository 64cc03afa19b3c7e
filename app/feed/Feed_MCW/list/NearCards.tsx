import {
  defineComponent,
  type FunctionalComponent,
  onBeforeUnmount,
  onMounted,
  onUpdated,
  type PropType,
  ref,
  type VNode,
} from 'vue';
import type { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { holdPlace } from './holdPlace';
import type { Place } from './memory';

type Draw = (post: PostStr_ForSessionUserRec) => VNode;

/** Of a card that was never drawn. */
const usualHeight = 360;
/** About what fills a screen: these, and the first of a next page, do not wait to be seen. */
const drawnAtOnce = 2;

/** While its post stays the same, scrolling does not draw a card again. */
const Card: FunctionalComponent<{ post: PostStr_ForSessionUserRec; draw: Draw }> = ({ post, draw }) =>
  draw(post);
Card.props = ['post', 'draw'];

const ofList = {
  draw: { type: Function as PropType<Draw>, required: true },
  place: { type: Object as PropType<Place>, required: true },
} as const;

/** The card of one post, or a gap of its height. A scroll draws only the spots anew that come near or go. */
const Spot = defineComponent({
  name: 'FeedSpot',
  props: {
    ...ofList,
    post: { type: Object as PropType<PostStr_ForSessionUserRec>, required: true },
    /** The post before it; 0 for one that does not wait to be seen. */
    after: { type: Number, required: true },
  },
  setup(props) {
    function isDrawn() {
      const { near, heights } = props.place;
      const id = props.post.Post_Id;
      return near.has(id) || (!heights.has(id) && (!props.after || near.has(props.after)));
    }
    return () => {
      const { post, draw, place } = props;
      const id = post.Post_Id;
      return isDrawn() ? (
        <div data-post={id}>
          <Card post={post} draw={draw} />
        </div>
      ) : (
        <div data-post={id} style={{ height: `${place.heights.get(id) ?? usualHeight}px` }} />
      );
    };
  },
});

/**
 * Only the cards near the screen are in the page, and so only those load pictures and ask the server; each of the
 * others leaves a gap of its height. `place` is kept up to date, and the list opens at it.
 */
export const NearCards = defineComponent({
  name: 'NearCards',
  props: {
    posts: { type: Array as PropType<PostStr_ForSessionUserRec[]>, required: true },
    ...ofList,
  },
  setup(props) {
    const list = ref<HTMLElement>();
    const scroller = () => list.value!.closest('.content');
    const idOf = (spot: Element) => Number(spot.getAttribute('data-post'));
    let watching: IntersectionObserver;
    let letGo: (() => void) | undefined;

    function follow(entries: IntersectionObserverEntry[]) {
      const { near, heights } = props.place;
      for (const { target, isIntersecting, boundingClientRect } of entries) {
        if (target.isConnected) heights.set(idOf(target), boundingClientRect.height);
        if (isIntersecting) near.add(idOf(target));
        else near.delete(idOf(target));
      }
    }
    function watchAll() {
      for (const spot of list.value!.children) watching.observe(spot);
    }
    function takePlace() {
      const content = list.value && scroller();
      if (!list.value || !content) return;
      if (props.place.scrollTop) content.scrollTo({ top: props.place.scrollTop });
      letGo = holdPlace(list.value, content);
    }
    onMounted(() => {
      watching = new IntersectionObserver(follow, { root: scroller(), rootMargin: '600px 0px' });
      watchAll();
      // once the cards have found out whether their text needs "Lees meer"
      queueMicrotask(takePlace);
    });
    onUpdated(watchAll);
    onBeforeUnmount(() => {
      watching.disconnect();
      letGo?.();
      const { place } = props;
      place.scrollTop = scroller()?.scrollTop ?? 0;
      for (const spot of list.value!.querySelectorAll(':scope > :not(:empty)')) {
        const { top, bottom, height } = spot.getBoundingClientRect();
        place.heights.set(idOf(spot), height);
        // the way back draws what was in sight first
        if (bottom < 0 || top > innerHeight) place.near.delete(idOf(spot));
      }
    });

    return () => (
      <div ref={list} class="feed-cards">
        {props.posts.map((post, i) => (
          <Spot
            key={post.Post_Id}
            post={post}
            after={i < drawnAtOnce ? 0 : props.posts[i - 1].Post_Id}
            draw={props.draw}
            place={props.place}
          />
        ))}
      </div>
    );
  },
});
