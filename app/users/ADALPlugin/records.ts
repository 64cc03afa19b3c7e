// The older sign-in plug-in's answers, and who is signed in through it.
import {
  boolean,
  dateTime,
  integer,
  longInteger,
  type RecordOf,
  record,
  reference,
  text,
  wire,
} from '#app/platform';
import { UserRec } from '#app/users/UserManagement_CS/userRecords';

/** The signed-in person as the plug-in describes one. */
export const UserInfoRec = record('UserInfoRec', {
  displayableId: text,
  userId: text,
  familyName: text,
  givenName: text,
  identityProvider: text,
  passwordExpiresOn: text,
  uniqueId: text,
});

export const UserAccessRec = record('UserAccessRec', {
  accessToken: text,
  expiresOn: dateTime,
  idToken: text,
  isMultipleResourceRefreshToken: boolean,
  statusCode: text,
  tenantId: text,
  userInfo: UserInfoRec,
});
export type UserAccessRec = RecordOf<typeof UserAccessRec>;

export const DetailRec = record('DetailRec', {
  ErrorDescription: wire('errorDescription', text),
  ErrorCode: wire('errorCode', text),
});
export const ErrorRec = record('ErrorRec', { Code: wire('code', text), Details: wire('details', DetailRec) });
export type ErrorRec = RecordOf<typeof ErrorRec>;

const signedInUser = {
  AccessToken: text,
  IdToken: text,
  IsMultipleResourceRefreshTok: boolean,
  StatusCode: text,
  TenantId: text,
  DisplayableId: text,
  UserId: text,
  FamilyName: text,
  GivenName: text,
  IdentityProvider: text,
  PasswordExpiresOn: text,
  UniqueId: text,
};

export const LocalADALUserRec = record('LocalADALUserRec', {
  Id: longInteger,
  ADALUserId: reference,
  ...signedInUser,
});
export type LocalADALUserRec = RecordOf<typeof LocalADALUserRec>;

/** The server's row of such a user. */
export const ADALUserRec = record('ADALUserRec', {
  Id: integer,
  ...signedInUser,
  CreatedOn: dateTime,
  UpdatedOn: dateTime,
});
export type ADALUserRec = RecordOf<typeof ADALUserRec>;

export const UserADALUserRecord = record('UserADALUserRecord', { User: UserRec, ADALUser: ADALUserRec });
