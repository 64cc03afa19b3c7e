import { createPostButton } from './createPostButton';

/** In the communication view: what goes to the stores does not depend on the store in session. */
export const WB_CreatePostIcon = createPostButton('WB_CreatePostIcon', () => true);
