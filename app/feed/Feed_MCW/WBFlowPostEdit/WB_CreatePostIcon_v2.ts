import { createPostButton } from './createPostButton';

/** In the store view, where the store lets its staff write. */
export const WB_CreatePostIcon_v2 = createPostButton(
  'WB_CreatePostIcon_v2',
  (store) => store?.LocalUserStoreFeedFeatures.IsPostCreationAvailable ?? false,
);
