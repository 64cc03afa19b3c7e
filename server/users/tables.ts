// Users, their roles, and the stores that they work for.
import { binary, boolean, date, dateTime, integer, record, text } from '#app/platform';
import { ADALUserRec } from '#app/users/ADALPlugin/records';
import { DepartmentRec, StoreRec, UserStoreRec } from '#app/users/UserManagement_CS/storeRecords';
import { RoleRec, User_RoleRec, UserRec } from '#app/users/UserManagement_CS/userRecords';
import { table } from '../core/database';

export const User = table(
  'User',
  record('User', {
    ...UserRec.fields,
    /** The person's object identifier in the directory: a token names people by it. */
    DirectoryId: text,
    PhoneNumber: text,
    IsPhoneNumberPublic: boolean,
    HasDoneMobileOnboarding: boolean,
    /** Never leaves the server. */
    BirthDate: date,
  }),
  { numbered: true, indexes: [['DirectoryId']] },
);
export const UserPhoto = table(
  'UserPhoto',
  record('UserPhoto', { UserId: integer, Content: binary, MimeType: text, ChangedOn: dateTime }),
  { key: ['UserId'] },
);

export const Role = table('Role', RoleRec, { numbered: true });
export const User_Role = table('User_Role', User_RoleRec, { numbered: true, indexes: [['User_Id']] });

export const Store = table('Store', StoreRec, { numbered: true });
export const Department = table('Department', DepartmentRec, { numbered: true });
export const UserStore = table('UserStore', UserStoreRec, {
  numbered: true,
  indexes: [['UserId'], ['StoreId']],
});

/** The published versions of the conditions; the newest one counts. */
export const ConditionsVersion = table(
  'ConditionsVersion',
  record('ConditionsVersion', { Id: integer, PublishedOn: dateTime }),
  { numbered: true },
);
export const AcceptedConditions = table(
  'AcceptedConditions',
  record('AcceptedConditions', { UserId: integer, ConditionsVersionId: integer, AcceptedOn: dateTime }),
  { key: ['UserId', 'ConditionsVersionId'] },
);

/** Who signed in through the older plug-in, under the user's own identifier. */
export const ADALUser = table('ADALUser', ADALUserRec);
