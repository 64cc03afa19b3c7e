// Shows a block in a test's page, with its host's values and the events it raises.
import { type Component, createApp, h, nextTick, reactive } from 'vue';

export function showBlock(
  block: Component,
  {
    inputs = {},
    events = [],
    slots = {},
  }: { inputs?: object; events?: string[]; slots?: Record<string, () => unknown> } = {},
) {
  const raised: unknown[][] = [];
  const failures: unknown[] = [];
  const given = reactive<Record<string, unknown>>({ ...inputs });
  const listeners = Object.fromEntries(
    events.map((name) => [name, (...values: unknown[]) => void raised.push([name, ...values])]),
  );
  const place = document.body.appendChild(document.createElement('div'));
  const app = createApp(() => h(block, { ...given, ...listeners }, slots));
  app.config.errorHandler = (error) => void failures.push(error);
  app.mount(place);
  const find = <E extends HTMLElement>(selector: string) => place.querySelector<E>(selector);
  return {
    raised,
    failures,
    /** The host's values: change one and await `nextTick`. */
    given,
    place,
    find,
    async tap(selector = 'button') {
      find(selector)!.click();
      await nextTick();
    },
    end() {
      app.unmount();
      place.remove();
    },
  };
}
