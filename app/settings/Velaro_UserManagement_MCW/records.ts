// Rows and lists around the records of other modules follow the rule: `wrapper('UserStore', UserStoreRec)`, `UserStoreRec[]`.
import { boolean, type RecordOf, record, text, wrapper } from '#app/platform';
import { UserExtendedRec } from '#app/users/Velaro_UserManagement_MCS/serverRecords';

/** One duration to choose for do not disturb. */
export const DoNotDisturbDurationRec = record('DoNotDisturbDurationRec', {
  Code: text,
  Label: text,
  IsSelected: boolean,
});
export type DoNotDisturbDurationRec = RecordOf<typeof DoNotDisturbDurationRec>;

// under another name on the wire than in code
export const UserExtended_KOVARecord = wrapper('UserExtended', UserExtendedRec, 'UserExtended_KOVA');
