// What the phone keeps of the stores; the server's own rows stand in the files beside this one.
import { boolean, longInteger, type RecordOf, record, text } from '#app/platform';

/** One row per store that the signed-in user works for. */
export const LocalUserStoreRec = record('LocalUserStoreRec', {
  Id: longInteger,
  StoreId: longInteger,
  /** The user's main department in this store. */
  DepartmentId: longInteger,
  StoreName: text,
  DepartmentName: text,
  IsInSession: boolean,
});
export type LocalUserStoreRec = RecordOf<typeof LocalUserStoreRec>;
