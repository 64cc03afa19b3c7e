// A row of a query on the server. The phone declares it as part of the model and reads none of it; where the
// server keeps the layout to itself, a record holds only its `Id`.
import { UserBinaryDataRec } from '#app/libraries/DOvuri_Lib/serverRecords';
import { longInteger, record } from '#app/platform';
import { UserRec } from '#app/users/UserManagement_CS/userRecords';

export const UserExtendedRec = record('UserExtendedRec', { Id: longInteger });
export const UserVersionPrivacyAcceptanceRec = record('UserVersionPrivacyAcceptanceRec', { Id: longInteger });

export const UserUserExtendedUserVersionPrivacyAcceptanceUserBinaryDataRecord = record(
  'UserUserExtendedUserVersionPrivacyAcceptanceUserBinaryDataRecord',
  {
    User: UserRec,
    UserExtended: UserExtendedRec,
    UserVersionPrivacyAcceptance: UserVersionPrivacyAcceptanceRec,
    UserBinaryData: UserBinaryDataRec,
  },
);
