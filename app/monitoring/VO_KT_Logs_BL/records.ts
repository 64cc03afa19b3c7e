/*
 * Declares the record shapes for monitoring: traced operations, exceptions and the members read
 * from auxiliary texts. Each record that other code annotates with has a type of the same name
 * beside it.
 */
import { dateTime, integer, type RecordOf, record, text } from '#app/platform';

/**
 * Spread into both monitoring records below, so a field changed here changes the two together.
 */
const operation = {
  GlobalType: text,
  CreationDateTime: dateTime,
  Action: text,
  Duration: integer,
  ExternalApp: text,
  Message: text,
  Flow: text,
};

/** One traced operation, as the phone sends it in lists. */
export const MonitoringTraceRec = record('MonitoringTraceRec', { ...operation, AuxJSON: text });
export type MonitoringTraceRec = RecordOf<typeof MonitoringTraceRec>;

/**
 * Adds the application and environment by name, which `MonitoringTraceRec` does without.
 */
export const MonitoringRec = record('MonitoringRec', {
  ...operation,
  ApplicationName: text,
  Environment: text,
  AuxJSON: text,
});
export type MonitoringRec = RecordOf<typeof MonitoringRec>;

/**
 * Apart from `CreatedOn` all members are texts, `RequestKey` and `User` included.
 */
export const LogExceptionStrRec = record('LogExceptionStrRec', {
  Environment: text,
  Customer: text,
  ApplicationName: text,
  ExceptionType: text,
  ExceptionSubTypeName: text,
  RequestKey: text,
  Module: text,
  Screen: text,
  Action: text,
  User: text,
  Message: text,
  ExceptionMessage: text,
  CreatedOn: dateTime,
  CreatedBy: text,
});
export type LogExceptionStrRec = RecordOf<typeof LogExceptionStrRec>;

/** The members that the auxiliary JSON texts of all features share. */
export const AuxJSONToMonitoringRec = record('AuxJSONToMonitoringRec', {
  UserId: text,
  StoreId: text,
  LoginIP: text,
  CreatedOn: dateTime,
});
export type AuxJSONToMonitoringRec = RecordOf<typeof AuxJSONToMonitoringRec>;
