// The page around the screens: shows the present one and moves between them.
import { type Component, defineComponent, h, shallowRef, Transition as VueTransition, watch } from 'vue';
import { platform } from '../phone/platform';
import { colourStatusBar } from '../phone/statusBar';
import type { Field } from '../records/records';
import { MessageHost } from './messages';
import { readParameter, Transition, visit } from './navigation';

type Loaded = { component: Component; number: number; parameters: Record<string, unknown> };

/**
 * Props declared without a field and query members that are no prop are passed over. A prop
 * missing from the query is left out, so that the component's own default holds. With PostId a
 * long integer, "PostId=7&x=1" gives { PostId: 7 }.
 */
function parametersOf(component: Component, query: Record<string, string>) {
  const props = (component as { props?: Record<string, { field?: Field<unknown> }> }).props ?? {};
  const fields = Object.entries(props).filter(([name, prop]) => prop.field && name in query);
  return Object.fromEntries(fields.map(([name, prop]) => [name, readParameter(prop.field!, query[name])]));
}

/** A screen that is leaving is still in sight for a moment, but takes no more taps, and scripts look past it. */
function leave(screen: Element) {
  screen.classList.remove('active-screen');
  (screen as HTMLElement).inert = true;
}

export const App = defineComponent({
  name: 'App',
  setup() {
    document.body.classList.add(platform());
    const current = shallowRef<Loaded>();
    watch(
      () => visit.number,
      async (number) => {
        // Read before the load is awaited, so that both belong to this visit. The watcher runs
        // only after the navigation has filled all of `visit`, although `number` is set first
        // there.
        const { screen, query } = visit;
        if (!screen) return;
        const component = await screen.load();
        // A later visit may have begun during the load; without this check a slow older screen
        // would take the place of the newer one.
        if (number !== visit.number) return;
        current.value = { component, number, parameters: parametersOf(component, query) };
      },
      { immediate: true },
    );
    // The visit's number is the key, so the same component opened twice in a row is still built
    // anew, and the old one gets its leaving transition.
    return () => {
      const { component: Present, number, parameters } = current.value ?? {};
      return (
        <>
          <VueTransition
            name={`screen-${Transition.memberOf(visit.transition)}`}
            css={visit.transition !== Transition.none}
            onBeforeLeave={leave}
            onAfterEnter={colourStatusBar}
          >
            {() =>
              Present && (
                <div class="screen active-screen" key={number}>
                  {h(Present, parameters)}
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
