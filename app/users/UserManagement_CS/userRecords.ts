// Users, their roles, and the directory's applications and app roles that stand behind those roles.
import { boolean, integer, longInteger, type RecordOf, record, text, wrapper } from '#app/platform';
import { created, updated } from './auditFields';
import { UserStoreRec } from './storeRecords';

export const UserRec = record('UserRec', { Id: integer, Name: text, Username: text, Is_Active: boolean });
export type UserRec = RecordOf<typeof UserRec>;

/** The server's extension of a user, whose layout is its own. */
export const UserExtendedRec = record('UserExtendedRec', { Id: longInteger });

/** `Identity` is how the app's modules know the role. */
export const RoleRec = record('RoleRec', { Id: integer, Name: text, Identity: text });
export type RoleRec = RecordOf<typeof RoleRec>;

export const User_RoleRec = record('User_RoleRec', { Id: integer, User_Id: integer, Role_Id: integer });
/** A role that a user holds, by whatever way. */
export const User_Effective_RoleRec = record('User_Effective_RoleRec', {
  Tenant_Id: integer,
  User_Id: integer,
  Role_Id: integer,
});

/** The app role of the directory that a role stands for. */
export const RoleExtendedRec = record('RoleExtendedRec', {
  RoleId: integer,
  AzureID: text,
  ApplicationId: longInteger,
  ...updated,
  ...created,
});
export const RoleExtendedRecRec = record('RoleExtendedRecRec', RoleExtendedRec.fields);

/** An application registered in the directory. */
export const ApplicationRec = record('ApplicationRec', {
  Id: longInteger,
  AzureId: text,
  AzureAppId: text,
  AzureServicePrincipalId: text,
  Name: text,
  ...updated,
  ...created,
});
export type ApplicationRec = RecordOf<typeof ApplicationRec>;
export const ApplicationRecRec = record('ApplicationRecRec', ApplicationRec.fields);

export const AppRoleRec = record('AppRoleRec', {
  Id: longInteger,
  AzureAppRoleID: text,
  AzureAppRoleName: text,
});
export const UserAppRoleAssignmentRec = record('UserAppRoleAssignmentRec', {
  Id: longInteger,
  UserId: integer,
  ApplicationId: longInteger,
  AzureAppRoleID: text,
});

export const ApplicationIdRec = record('ApplicationIdRec', { ApplicationId: longInteger });
export const UserIdentifierRecord = record('UserIdentifierRecord', { UserId: integer });
export const RoleIdentifierRecord = record('RoleIdentifierRecord', { RoleId: integer });

// three wrappers that differ in their attribute's name alone; the names of their lists are crossed
export const ApplicationRecord = wrapper('Application', ApplicationRec);
export const Application1Record = wrapper('dummy', ApplicationRec);
export const Application2Record = wrapper('Dummy', ApplicationRec);
export type Application2RecordList = RecordOf<typeof ApplicationRecord>[];
export type ApplicationRecordList = RecordOf<typeof Application1Record>[];
export type Application1RecordList = RecordOf<typeof Application2Record>[];

const [Role, RoleExtended, Application, User_Role] = [RoleRec, RoleExtendedRec, ApplicationRec, User_RoleRec];
export const RoleRoleExtendedRecord = record('RoleRoleExtendedRecord', { Role, RoleExtended });
export const RoleRoleExtendedApplicationRecord = record('RoleRoleExtendedApplicationRecord', {
  Role,
  RoleExtended,
  Application,
});
export const User_RoleRoleExtendedApplicationRecord = record('User_RoleRoleExtendedApplicationRecord', {
  User_Role,
  RoleExtended,
  Application,
});
export const User_RoleUserRoleUserStoreRecord = record('User_RoleUserRoleUserStoreRecord', {
  User_Role,
  User: UserRec,
  Role,
  UserStore: UserStoreRec,
});
export const ApplicationUserAppRoleAssignmentRecord = record('ApplicationUserAppRoleAssignmentRecord', {
  Application,
  UserAppRoleAssignment: UserAppRoleAssignmentRec,
});
