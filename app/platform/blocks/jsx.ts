// What JSX becomes. Vue's own version writes "false" for `{isOpen && <p/>}` as an element's only child.
import { Fragment, h } from 'vue';

declare module 'vue' {
  interface ComponentCustomProps {
    /** Lands on the block's outer element. */
    id?: string;
  }
  interface ReservedProps {
    /** Once an element, such as a row of a list, is in the page. */
    onVnodeMounted?(): unknown;
  }
}

type Props = { children?: unknown } & Record<string, unknown>;

export function jsx(type: never, { children, ...props }: Props, key?: unknown) {
  if (key !== undefined) props.key = key;
  return h(type, props, typeof children === 'boolean' ? undefined : (children as never));
}

export { Fragment, jsx as jsxDEV, jsx as jsxs };
