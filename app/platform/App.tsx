// The page around the screens: shows the present one, moves between them, and takes the failures that no
// handler of a screen treated.
import {
  type Component,
  defineComponent,
  h,
  onErrorCaptured,
  shallowRef,
  Transition as VueTransition,
  watch,
} from 'vue';
import { trace } from './log';
import { MessageHost } from './messages';
import { readParameter, type Screen, Transition, visit } from './navigation';
import type { Field } from './records';

/**
 * Stands between App and the screen, because onErrorCaptured hears failures of descendants and not
 * of the component itself.
 */
const ScreenHost = defineComponent({
  name: 'ScreenHost',
  props: { flow: { type: String, required: true } },
  setup(props, { slots }) {
    onErrorCaptured((error) => trace(props.flow, error.name)); // goes on to the common handler
    return () => slots.default?.();
  },
});

/**
 * What belongs to one visit, replaced as a whole: a shallowRef does not notice a change inside it.
 */
type Loaded = { component: Component; screen: Screen; number: number; parameters: Record<string, unknown> };

/**
 * Takes from the query what the screen declares as an input. With an input StoreId, the query
 * StoreId=5&x=1 gives StoreId alone. Events have no field, so the query cannot fill them; an
 * absent input keeps its default.
 */
function parametersOf(component: Component, query: Record<string, string>) {
  const props = (component as { props?: Record<string, { field?: Field<unknown> }> }).props ?? {};
  const fields = Object.entries(props).filter(([name, prop]) => prop.field && name in query);
  return Object.fromEntries(fields.map(([name, prop]) => [name, readParameter(prop.field!, query[name])]));
}

export const App = defineComponent({
  name: 'App',
  setup() {
    const current = shallowRef<Loaded>();
    // Watches the number, so a second visit to the same screen counts too.
    watch(
      () => visit.number,
      async (number) => {
        // Read before the await, since visit may have moved on afterwards.
        const { screen, query } = visit;
        if (!screen) return;
        const component = await screen.load();
        // If visit 4 begins while 3 still loads, 3 stops here and cannot replace the newer screen.
        if (number !== visit.number) return;
        current.value = { component, screen, number, parameters: parametersOf(component, query) };
      },
      { immediate: true },
    );
    return () => {
      // Before the first screen has loaded all four are undefined, which is why Present is tested
      // before screen is used.
      const { component: Present, screen, number, parameters } = current.value ?? {};
      // The number as key gives each visit a new element, so the same screen starts afresh and the
      // transition has something to move.
      return (
        <>
          <VueTransition name={`screen-${Transition.memberOf(visit.transition)}`}>
            {() =>
              Present && (
                <div class="screen" key={number}>
                  <ScreenHost flow={screen!.flow}>{() => h(Present, parameters)}</ScreenHost>
                </div>
              )
            }
          </VueTransition>
          <MessageHost />
        </>
      );
    };
  },
});
