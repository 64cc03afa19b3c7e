// The life of screens and blocks: inputs as local copies, events that can be awaited, handlers in a fixed order.
import {
  callWithAsyncErrorHandling,
  getCurrentInstance,
  onBeforeMount,
  onBeforeUnmount,
  onMounted,
  onUpdated,
  type PropType,
  reactive,
  type SlotsType,
  toRaw,
  watch,
} from 'vue';
import { refusalIn } from '../failures';
import type { Field } from '../records/records';
import { useReadAgain } from './readAgain';

interface InputProp<T> {
  type: PropType<T>;
  required: false;
  default: () => T;
  field: Field<T>;
}

/** Props from the same kinds that records use: `props: { ...inputs({ IsOpen: boolean }), Click: event<[number]>() }`. */
export function inputs<F extends Record<string, Field<any>>>(fields: F) {
  const props: Record<string, unknown> = {};
  for (const [name, field] of Object.entries(fields)) {
    props[name] = { type: null, required: false, default: () => field.make(), field };
  }
  return props as { [K in keyof F]: F[K] extends Field<infer T> ? InputProp<T> : never };
}

type Handler<A extends unknown[]> = (...args: A) => unknown;

/** An event is an input that holds a function; one that nobody handles is fine. */
export const event = <A extends unknown[] = []>() => ({
  type: Function as PropType<Handler<A>>,
  required: false as const,
  default: undefined,
});

/** The named places that the host fills: `slots: places<'left' | 'right'>()`. */
export const places = <Name extends string>() => Object as SlotsType<{ [K in Name]?: () => unknown }>;

interface LifeHandlers {
  /** Before the first drawing and before anything is fetched. */
  OnInitialize?(): unknown;
  /** Once, with the elements in the page. */
  OnReady?(): unknown;
  /** After every drawing; the first time after `OnReady`. */
  OnRender?(): unknown;
  /** When the host gives another value than the one it gave last; never at the start. */
  OnParametersChanged?(): unknown;
  /** Once, while the elements can still be reached. */
  OnDestroy?(): unknown;
}

type Inputs<P> = { -readonly [K in keyof P as P[K] extends Handler<any> | undefined ? never : K]: P[K] };

type Timer = ReturnType<typeof setTimeout>;
interface Life {
  alive: boolean;
  starting: (() => unknown)[];
  timers: Set<Timer>;
}
const lives = new WeakMap<object, Life>();

function lifeOf(instance: object): Life {
  const known = lives.get(instance);
  if (known) return known;
  const life: Life = { alive: true, starting: [], timers: new Set() };
  lives.set(instance, life);
  return life;
}

/** Records and lists are handed over as copies; files and other objects as they are. */
function copied(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(copied);
  if (!value || Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, copied(member)]));
}

/**
 * Gives a block its own copy of its inputs (`own`), which it may change until the host gives another value, and
 * runs its handlers in their order. Call it once in `setup`; handlers may use what is declared below it. One that
 * answers something of the block itself needs `(): unknown`, or TypeScript goes round in circles.
 */
export function useBlock<P extends object>(props: P, handlers: LifeHandlers = {}) {
  const instance = getCurrentInstance();
  if (!instance) throw new Error('useBlock belongs in setup');
  const life = lifeOf(instance);
  const declared = (instance.type as { props?: Record<string, { field?: Field<any> }> }).props ?? {};
  const fields = Object.entries(declared).filter(([, prop]) => prop?.field) as [string, InputProp<unknown>][];
  const given = props as Record<string, unknown>;
  const last: Record<string, unknown> = {};
  const own = reactive({}) as Record<string, unknown>;
  const take = (name: string, field: Field<unknown>) => {
    last[name] = field.copy(given[name]);
    own[name] = field.copy(given[name]);
  };
  for (const [name, { field }] of fields) take(name, field);

  if (fields.length > 0)
    watch(
      // copying reads every attribute, so a change inside a host's record counts too
      () => fields.map(([name, { field }]) => field.copy(given[name])),
      (values) => {
        const changed = fields.filter(([name, { field }], i) => !field.equal(values[i], last[name]));
        if (changed.length === 0) return;
        for (const [name, { field }] of changed) take(name, field);
        return handlers.OnParametersChanged?.();
      },
    );
  onBeforeMount(() => {
    const initialised = handlers.OnInitialize?.();
    for (const start of life.starting) callWithAsyncErrorHandling(start, instance, 0);
    return initialised as undefined;
  });
  if (handlers.OnReady) onMounted(handlers.OnReady as () => void);
  if (handlers.OnRender) {
    onMounted(handlers.OnRender as () => void);
    onUpdated(handlers.OnRender as () => void);
  }
  onBeforeUnmount(() => {
    const ended = handlers.OnDestroy?.();
    life.alive = false;
    for (const timer of life.timers) clearTimeout(timer);
    return ended as undefined;
  });

  return {
    own: own as Inputs<P>,
    /** False once the block has gone: look after an await, before acting on the page. */
    alive: () => life.alive,
    /** Raises an event and waits for its handler; a block that has gone raises nothing. */
    raise: async <A extends unknown[]>(handler: Handler<A> | undefined, ...args: A): Promise<void> => {
      if (life.alive) await handler?.(...(copied(args) as A));
    },
    /** Runs a handler after some milliseconds unless the block has gone by then; `clearTimeout` calls it off. */
    later(handler: () => unknown, milliseconds = 0): Timer | undefined {
      if (!life.alive) return;
      const timer = setTimeout(() => {
        life.timers.delete(timer);
        callWithAsyncErrorHandling(handler, instance, 0);
      }, milliseconds);
      life.timers.add(timer);
      return timer;
    },
  };
}

export interface Source<T> {
  /** The last answer, the initial value before the first. Screens may change it in place. */
  data: T;
  /** Whether an answer has ever come. */
  isFetched: boolean;
  isLoading: boolean;
  /** Why the last fetch failed; the data are then the former ones. With data, one that nobody asked for leaves none. */
  error: Error | undefined;
  /** Fetches again and ends after the after-fetch handler; an overtaken call waits for the later answer. */
  refresh(): Promise<void>;
}

/**
 * Data of a block from the server or the local store. Fetches as the block starts unless `onDemand`. What a fetch
 * asks for, its limits too, it reads from the block's variables: change them and refresh. A `live` one fetches again
 * by itself when the phone may have missed something; `synced` is for tables that a sync writes.
 */
export function useSource<T extends object>(
  initial: NoInfer<T>,
  fetch: () => Promise<T>,
  {
    after,
    onDemand = false,
    live = false,
  }: { after?: () => unknown; onDemand?: boolean; live?: boolean | 'synced' } = {},
): Source<T> {
  const instance = getCurrentInstance();
  if (!instance) throw new Error('useSource belongs in setup');
  const life = lifeOf(instance);
  let turns = 0;
  let latest: Promise<void> | undefined;
  /** Nobody has asked for what is on its way: when it fails, the old data stay as if nothing had happened. */
  let isQuiet = false;

  async function run(turn: number) {
    const counts = () => turn === turns && life.alive;
    source.isLoading = true;
    try {
      const data = await fetch();
      if (!counts()) return;
      Object.assign(source, { data, isFetched: true, isLoading: false, error: undefined });
    } catch (error) {
      if (!counts()) return;
      source.isLoading = false;
      if (!isQuiet || !source.isFetched || refusalIn(error)) source.error = error as Error;
      throw error;
    }
    await after?.();
  }

  async function read(quietly: boolean) {
    if (!life.alive) return;
    // one that overtakes what the user waits for is waited for itself
    isQuiet = quietly && (isQuiet || !source.isLoading);
    latest = run(++turns);
    // whoever was overtaken goes on when the later answer has landed
    let waited: Promise<void> | undefined;
    while (waited !== latest) {
      waited = latest;
      await waited;
    }
  }

  const source = reactive({
    data: initial,
    isFetched: false,
    isLoading: !onDemand,
    error: undefined,
    refresh: () => read(false),
  }) as Source<T>;
  if (!onDemand) life.starting.push(source.refresh);
  if (live) useReadAgain(() => read(true), source, live === 'synced');
  return source;
}

/** The plain value behind a reactive one: for work over long lists. */
export const plain = toRaw;
