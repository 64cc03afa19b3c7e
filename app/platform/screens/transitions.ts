import { staticList } from '../records/staticLists';

/** The transitions of a screen change, as the runtime numbers them. */
export const Transition = staticList({
  default: {},
  none: {},
  fade: {},
  slideFromRight: {},
  slideFromLeft: {},
  slideFromTop: {},
  slideFromBottom: {},
});
