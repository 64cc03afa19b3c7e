// Stores, departments and core values, as the server keeps them.
import {
  boolean,
  dateTime,
  integer,
  list,
  longInteger,
  type RecordOf,
  record,
  reference,
  staticListRec,
  text,
} from '#app/platform';
import { created, updated } from './auditFields';

export const StoreTypeRec = record('StoreTypeRec', {
  Id: integer,
  Label: text,
  DomainTypeId: integer,
  Order: integer,
  ShowInApps: boolean,
  Is_Active: boolean,
});
export const CoreValueRec = staticListRec('CoreValueRec');
export const StoreImageTypeRec = staticListRec('StoreImageTypeRec');
export const StoreExternalSystemRec = staticListRec('StoreExternalSystemRec');
export const ExploitationTypeRec = staticListRec('ExploitationTypeRec');

export const StoreRec = record('StoreRec', {
  Id: longInteger,
  Name: text,
  /** Its number in the chain, by which people look it up. */
  ExternalId: text,
  City: text,
});
export type StoreRec = RecordOf<typeof StoreRec>;

export const DepartmentRec = record('DepartmentRec', {
  Id: longInteger,
  ExternalId: text,
  Name: text,
  DomainTypeId: integer,
  ...created,
  ...updated,
});
export type DepartmentRec = RecordOf<typeof DepartmentRec>;

/** A user's membership of a store, with the main department there. */
export const UserStoreRec = record('UserStoreRec', {
  Id: longInteger,
  UserId: reference,
  StoreId: reference,
  DepartmentId: reference,
});
export type UserStoreRec = RecordOf<typeof UserStoreRec>;

export const StoreCoreValueRec = record('StoreCoreValueRec', {
  Id: longInteger,
  StoreId: longInteger,
  CoreValueId: integer,
  CustomCoreValue: text,
  ...created,
  ...updated,
});

export const StoreAlternativeExternalIdRec = record('StoreAlternativeExternalIdRec', {
  Id: longInteger,
  StoreId: longInteger,
  AlternativeExternalId: text,
  StoreExternalSystemId: integer,
  CreatedOn: dateTime,
});

export const DepartmentStrRec = record('DepartmentStrRec', {
  DepartmentId: longInteger,
  DepartmentName: text,
});

export const DateTimeStoreCoreValueRecord = record('DateTimeStoreCoreValueRecord', {
  AddedOn: dateTime,
  StoreCoreValue: StoreCoreValueRec,
});
/** The introduction of a store to somebody new. */
export const StoreOnboardingDataRec = record('StoreOnboardingDataRec', {
  StoreId: longInteger,
  IntroductionText: text,
  StoreCoreValueList: list(DateTimeStoreCoreValueRecord),
});

export const StoreIdentifierRecord = record('StoreIdentifierRecord', { StoreId: longInteger });
export const UserStoreStoreRecord = record('UserStoreStoreRecord', {
  UserStore: UserStoreRec,
  Store: StoreRec,
});
export const StoreCoreValueCoreValueRecord = record('StoreCoreValueCoreValueRecord', {
  StoreCoreValue: StoreCoreValueRec,
  CoreValue: CoreValueRec,
});
