import { boolean, integer, longInteger, text } from '#app/platform';
import { clientVariables } from '#app/platform/records/clientVariables';

/** The store in session, the sign-in library in use, and who signed in last (kept by logout). */
export const variables = clientVariables('Velaro', {
  SelectedStoreID: longInteger,
  SelectedStoreName: text,
  TotalUserStores: integer,
  UseMSAL: boolean,
  LastUserId: integer,
});
