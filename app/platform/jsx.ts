// What JSX becomes. Vue's own version writes "false" for `{isOpen && <p/>}` as an element's only child.
import { Fragment, h } from 'vue';

type Props = { children?: unknown } & Record<string, unknown>;

export function jsx(type: never, { children, ...props }: Props, key?: unknown) {
  if (key !== undefined) props.key = key;
  return h(type, props, typeof children === 'boolean' ? undefined : (children as never));
}

export { Fragment, jsx as jsxDEV, jsx as jsxs };
