import { boolean } from '#app/platform';
import { clientVariables } from '#app/platform/records/clientVariables';

export const variables = clientVariables('DocumentSharing_MCW', {
  /** Files open in the phone's own browser, as the server said last. */
  DownloadUsingBrowser: boolean,
});
