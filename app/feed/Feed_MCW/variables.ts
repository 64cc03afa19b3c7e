import { longInteger } from '#app/platform';
import { clientVariables } from '#app/platform/records/clientVariables';

export const variables = clientVariables('Feed_MCW', {
  /** The post whose Vorje the user last gave or took back on its own page. The news does without it. */
  PostDetailScreen_LikedPostId: longInteger,
});
