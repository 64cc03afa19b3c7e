/*
 * Declares the action that answers with the download address for a platform.
 */
import { boolean, serverModule, text } from '#app/platform';

const action = serverModule('Velaro_Update_MCW', 10);
export const AppUpdate_GetDownloadURL = action(
  'AppUpdate_GetDownloadURL',
  'b7LzWn2yK_P8uQs5DmTv3w',
  { isIOS: boolean },
  { URL: text },
);
