import { boolean, integer, longInteger, text } from '#app/platform';
import { clientVariables } from '#app/platform/records/clientVariables';

/** The store in session and the sign-in library in use. `LastUserId` is from older versions: see `LocalLastUser`. */
export const variables = clientVariables('Velaro', {
  SelectedStoreID: longInteger,
  SelectedStoreName: text,
  TotalUserStores: integer,
  UseMSAL: boolean,
  LastUserId: integer,
});
