// Records of the server, its platform and its extensions. The phone declares them as part of the model and reads
// none of them; a type is `RecordOf<typeof X>`.
import { boolean, integer, list, longInteger, record, text } from '#app/platform';

/** What is stored for a user, such as a picture; the layout is the server's own. */
export const UserBinaryDataRec = record('UserBinaryDataRec', { Id: longInteger });

export const UserBinaryData_ExternalRec = record('UserBinaryData_ExternalRec', { Id: longInteger });
export const EventHistoryRec = record('EventHistoryRec', { Id: longInteger });
export const GeneralImageConfigurationRec = record('GeneralImageConfigurationRec', { Id: longInteger });

// of the queue of stored files that are to be deleted
export const BlobIdRec = record('BlobIdRec', { Id: longInteger });
export const StorageTypeRec = record('StorageTypeRec', { Id: integer });

// of the server's sender of pushes
export const DeeplinkParamRec = record('DeeplinkParamRec', { Name: text, Value: text });
export const DeeplinkRec = record('DeeplinkRec', { Screen: text, Params: list(DeeplinkParamRec) });
export const ExtraDataRec = record('ExtraDataRec', { Key: text, Value: text });
export const SendFirebaseServerNotificationRequestRec = record('SendFirebaseServerNotificationRequestRec', {
  Title: text,
  Text: text,
  Deeplink: DeeplinkRec,
  ExtraData: list(ExtraDataRec),
});

export const ParameterRec = record('ParameterRec', {
  Id: integer,
  Name: text,
  Val: text,
  Host: text,
  Host_Serial: text,
});

/** A job that the server runs by the clock. */
export const Meta_Cyclic_JobRec = record('Meta_Cyclic_JobRec', {
  Id: integer,
  Espace_Id: integer,
  Name: text,
  Default_Schedule: text,
  Priority: integer,
  Is_Active: boolean,
  SS_Key: text,
  Timeout: integer,
  Effective_Timeout: integer,
  Is_Shared: boolean,
});

/** What a group of a regular expression caught. */
export const RegexCaptureGroupRec = record('RegexCaptureGroupRec', {
  GroupName: text,
  Text: text,
  StartIndex: integer,
  EndIndex: integer,
  Length: integer,
});

export const TextLiteralRec = record('TextLiteralRec', { Value: text });
export const IntegerLiteralRec = record('IntegerLiteralRec', { Value: longInteger });
export const Mobile_OperatingSystemRec = record('Mobile_OperatingSystemRec', {
  Label: text,
  Order: integer,
  Is_Active: boolean,
});
