/*
 * Builds the shapes of the data that this library stores on the phone, exchanges with the server
 * or hands to screens. `record` takes a name and a set of typed fields and gives a maker: called
 * with some fields it leaves the others at their defaults, and called with none it gives an empty
 * record, which settings.ts uses for a missing setting. Where code needs the type as well,
 * `RecordOf` derives it from the maker, so a field is added in one place. Columns that several
 * records share are spread in from plain objects, and records can be nested or listed inside
 * others.
 */
import {
  binary,
  boolean,
  date,
  dateTime,
  decimal,
  fileContent,
  integer,
  list,
  longInteger,
  type RecordOf,
  record,
  reference,
  staticListRec,
  text,
  wire,
  wrapper,
} from '#app/platform';

// General settings

const settingValues = {
  NumberValue: decimal,
  DateTimeValue: dateTime,
  TextValue: text,
  BooleanValue: boolean,
};

/** One general setting as the phone keeps it; `ValueTypeId` says which column holds the value. */
export const LocalGeneralSettingRec = record('LocalGeneralSettingRec', {
  Id: longInteger,
  Code: text,
  ...settingValues,
  ValueTypeId: reference,
});
/**
 * The type may bear the maker's name because TypeScript keeps types and values apart. One import
 * brings both, and settings.ts uses both: as a return type and as a call.
 */
export type LocalGeneralSettingRec = RecordOf<typeof LocalGeneralSettingRec>;

/** One general setting as the server sends it. */
export const GeneralConfigurationListStrRec = record('GeneralConfigurationListStrRec', {
  Id: longInteger,
  Name: text,
  Description: text,
  ...settingValues,
  ValueTypeId: reference,
  Code: text,
  UpdatedOn: dateTime,
});
/**
 * The value columns come from the same `settingValues` as the phone's row, so the two cannot drift
 * apart. Name, Description and UpdatedOn have no column in `LocalGeneralSettingRec`.
 */
export type GeneralConfigurationListStrRec = RecordOf<typeof GeneralConfigurationListStrRec>;

/**
 * Unlike the other settings it has no value column and no `ValueTypeId`.
 */
export const GeneralImageConfigurationListStrRec = record('GeneralImageConfigurationListStrRec', {
  Id: longInteger,
  Name: text,
  Description: text,
});
export type GeneralImageConfigurationListStrRec = RecordOf<typeof GeneralImageConfigurationListStrRec>;

/** When the phone last synchronised; one row at most. */
export const LastSynchronizationDateTimeRec = record('LastSynchronizationDateTimeRec', {
  Id: longInteger,
  LastSyncDateTime: dateTime,
});
export type LastSynchronizationDateTimeRec = RecordOf<typeof LastSynchronizationDateTimeRec>;

// Pushes, in-app notifications and their counters

/** A push as screens get it: which module, what happened, and up to four texts about it. */
export const NotificationStrRec = record('NotificationStrRec', {
  ModuleId: integer,
  PushNotificationTypeId: integer,
  Attribute1: text,
  Attribute2: text,
  Attribute3: text,
  Attribute4: text,
});
export type NotificationStrRec = RecordOf<typeof NotificationStrRec>;

export const KeyValuePairRec = record('KeyValuePairRec', { Key: text, Value: text });
export type KeyValuePairRec = RecordOf<typeof KeyValuePairRec>;

/**
 * `SyncPushNotificationTypess` answers a list of these, so a change of fields here also changes
 * what that action declares as its output.
 */
export const LocalPushNotificationTypeRec = record('LocalPushNotificationTypeRec', {
  Id: integer,
  Label: text,
});
export type LocalPushNotificationTypeRec = RecordOf<typeof LocalPushNotificationTypeRec>;

/**
 * One count for one type within one module. There is no Id, so a row is told apart by its two
 * references: `NotificationType.feedPost`, for instance, has Id 201 and belongs to
 * `ModuleType.feed`.
 */
export const LocalNotificationCounterRec = record('LocalNotificationCounterRec', {
  NotificationTypeId: reference,
  ModuleTypeId: reference,
  NumberUnreadMessages: longInteger,
});
export type LocalNotificationCounterRec = RecordOf<typeof LocalNotificationCounterRec>;

/**
 * Holds the same three facts as `LocalNotificationCounterRec`, but the count is called Counter
 * here and NumberUnreadMessages there, so one cannot stand in for the other without copying that
 * field.
 */
export const LongIntegerModuleTypeIdentifierNotificationTypeIdentifierRecord = record(
  'LongIntegerModuleTypeIdentifierNotificationTypeIdentifierRecord',
  { Counter: longInteger, ModuleTypeId: reference, NotificationTypeId: reference },
);

/**
 * Spread into `NotificationRec` and `EventImageChangeRec`; a change here alters both.
 */
const audit = { CreatedBy: reference, CreatedOn: dateTime, UpdatedBy: reference, UpdatedOn: dateTime };

/** One in-app notification of a user. */
export const NotificationRec = record('NotificationRec', {
  Id: longInteger,
  Message: text,
  URL: text,
  URLAlternative: text,
  EntityId: reference,
  NotificationTypeId: reference,
  NotificationStatusId: reference,
  UserId: reference,
  ...audit,
});
export type NotificationRec = RecordOf<typeof NotificationRec>;

/**
 * Message, URL and URLAlternative occur here and in `NotificationRec`: here they belong to the
 * kind, there to one single notification.
 */
export const NotificationTypeRec = record('NotificationTypeRec', {
  Id: integer,
  ModuleTypeId: reference,
  Label: text,
  Order: integer,
  Is_Active: boolean,
  Message: text,
  URL: text,
  URLAlternative: text,
  IconIsUserAvatar: boolean,
});
export type NotificationTypeRec = RecordOf<typeof NotificationTypeRec>;

/**
 * Each half keeps its own key because both have Id, Message, URL and URLAlternative. Merged into
 * one flat record, the later half would overwrite those of the first.
 */
export const NotificationTypeNotificationRecord = record('NotificationTypeNotificationRecord', {
  NotificationType: NotificationTypeRec,
  Notification: NotificationRec,
});

/**
 * Tells whose change it was and when; the image itself is not in it.
 */
export const EventImageChangeRec = record('EventImageChangeRec', {
  Id: longInteger,
  UserId: reference,
  ...audit,
});

export const ModuleTypeIdentifierRecord = record('ModuleTypeIdentifierRecord', {
  ModuleTypeIdentifier: reference,
});

// Files and media

export const FileRec = record('FileRec', {
  FileName: text,
  MimeType: text,
  FileSize: longInteger,
  FileURI: text,
  FileContent: binary,
});
export type FileRec = RecordOf<typeof FileRec>;

/** One video to upload. */
export const PostVideoAttachmentRec = record('PostVideoAttachmentRec', {
  FileContent: fileContent,
  LocalFileURI: text,
  FileName: text,
  MimeType: text,
  Size: decimal,
});
/**
 * `FileContent` is of another field kind than the `binary` of `FileRec`: settings.test.ts puts a
 * Blob in it, and expects the upload to get that very content.
 */
export type PostVideoAttachmentRec = RecordOf<typeof PostVideoAttachmentRec>;

/**
 * Not interchangeable with `FileRec`: the type is called FileType instead of MimeType, and the
 * content BinaryContent instead of FileContent.
 */
export const MultipleFileUpload_FileRec = record('MultipleFileUpload_FileRec', {
  FileName: text,
  FileType: text,
  FileSize: integer,
  BinaryContent: binary,
});
export const MultipleFileUpload_FileRecord = wrapper(
  'File',
  MultipleFileUpload_FileRec,
  'MultipleFileUpload_File',
);

/** The published answer of a video service about one video. */
export const Youtube_Video_oEmbedRec = record('Youtube_Video_oEmbedRec', {
  Author_url: wire('author_url', text),
  Version: wire('version', text),
  Provider_name: wire('provider_name', text),
  Type: wire('type', text),
  Provider_url: wire('provider_url', text),
  Thumbnail_url: wire('thumbnail_url', text),
  Author_name: wire('author_name', text),
  Title: wire('title', text),
  Width: wire('width', longInteger),
  Height: wire('height', longInteger),
  Html: wire('html', text),
  Thumbnail_height: wire('thumbnail_height', longInteger),
  Thumbnail_width: wire('thumbnail_width', longInteger),
});
/**
 * `wire` ties a field to the key it has in the JSON. An answer with "title" and "thumbnail_width"
 * is thus read as `Title` and `Thumbnail_width`. The keys are fixed by the oEmbed format and are
 * in lower case, so a field may be renamed here but its key may not.
 */
export type Youtube_Video_oEmbedRec = RecordOf<typeof Youtube_Video_oEmbedRec>;

/**
 * The field names equal those that `Screen_GetWidthAndHeight` returns, so renaming one means
 * renaming it there too.
 */
export const Screen_WidthAndHeightRec = record('Screen_WidthAndHeightRec', {
  ScreenWidth: integer,
  ScreenHeight: integer,
});
export type Screen_WidthAndHeightRec = RecordOf<typeof Screen_WidthAndHeightRec>;

// Requests

export const URLQueryParameterRec = record('URLQueryParameterRec', { Name: text, Value: text });
/**
 * Name and value are two fields of a list item, not key and value of one object. A list can
 * therefore hold the same name twice, which HTTP permits for headers and query strings alike.
 */
export const HTTPHeaderRec = record('HTTPHeaderRec', { Name: text, Value: text });
/**
 * The address is kept in parts: base, path and query. The body has a text field and a binary
 * field, and no flag in the record tells which of them applies.
 */
export const HTTPRequestRec = record('HTTPRequestRec', {
  BaseURL: text,
  URLPath: text,
  URLQueryParameters: list(URLQueryParameterRec),
  HTTPMethod: text,
  Headers: list(HTTPHeaderRec),
  RequestText: text,
  RequestBinary: binary,
});
export type HTTPRequestRec = RecordOf<typeof HTTPRequestRec>;

// Plain values

export const IntegerValueRec = record('IntegerValueRec', { IntegerValue: integer });
export type IntegerValueRec = RecordOf<typeof IntegerValueRec>;
export const BooleanValueRec = record('BooleanValueRec', { BooleanValue: boolean });
export type BooleanValueRec = RecordOf<typeof BooleanValueRec>;
export const DateValueRec = record('DateValueRec', { DateValue: date });
export type DateValueRec = RecordOf<typeof DateValueRec>;
export const LongIntegerRecord = record('LongIntegerRecord', { LongInteger: longInteger });
export type LongIntegerRecord = RecordOf<typeof LongIntegerRecord>;
/**
 * Both fields are records themselves, so the number sits one level deeper. Week 23 of 2026 is `{
 * WeekNumber: { IntegerValue: 23 }, Year: { IntegerValue: 2026 } }`. The year is needed because
 * week numbers start again each year.
 */
export const IntegerValueIntegerValueRecord = record('IntegerValueIntegerValueRecord', {
  WeekNumber: IntegerValueRec,
  Year: IntegerValueRec,
});

export const CheckboxStrRec = record('CheckboxStrRec', { BooleanValue: boolean, Label: text });
export type CheckboxStrRec = RecordOf<typeof CheckboxStrRec>;

/**
 * Use and expiry are separate facts: a token can be used before its time is over, or expire
 * unused.
 */
export const ValidationTokenRec = record('ValidationTokenRec', {
  Token: text,
  ExpireDateTime: dateTime,
  IsUsed: boolean,
});

/**
 * Two limits, each as a number of minutes and as a moment. Nothing here derives one from the
 * other, so whoever fills the record sets all four.
 */
export const Timer_TimeoutDetailsRec = record('Timer_TimeoutDetailsRec', {
  TimeOut_Minutes: integer,
  TimeOut_Safe_Minutes: integer,
  TimeOut_DateTime: dateTime,
  TimeOut_SafeDateTime: dateTime,
});
export type Timer_TimeoutDetailsRec = RecordOf<typeof Timer_TimeoutDetailsRec>;

// Rows of static lists, where a record holds or a query answers one

export const ModuleTypeRec = staticListRec('ModuleTypeRec');
export const ValueTypeRec = staticListRec('ValueTypeRec');
/**
 * The second argument adds columns to those that a static list row has by itself. This one matches
 * the `ApplicationalEntityId` that the entries of `PushNotificationType` carry.
 */
export const PushNotificationTypeRec = staticListRec('PushNotificationTypeRec', {
  ApplicationalEntityId: reference,
});
export const PushNotificationFieldRec = staticListRec('PushNotificationFieldRec');
export const NotificationStatusRec = staticListRec('NotificationStatusRec');
export const MobileScreenTransitionRec = staticListRec('MobileScreenTransitionRec');
export const ConfirmDialogOptionRec = staticListRec('ConfirmDialogOptionRec');
export const GenderRec = staticListRec('GenderRec');
export const CountryRec = staticListRec('CountryRec', { CountryCode: text });
/**
 * From here on the columns are written out in full, so a column that is not named here is not in
 * the record.
 */
export const EventStatusRec = record('EventStatusRec', { Id: integer, Label: text });
export const ApplicationalEntityRec = record('ApplicationalEntityRec', { Id: integer, Label: text });
/**
 * Has no Abbreviation, although the entries of `DayOfWeek` do; `MonthRec` has one.
 */
export const DayOfWeekRec = record('DayOfWeekRec', { Id: integer, Label: text });
export const MonthRec = record('MonthRec', { Id: integer, Label: text, Abbreviation: text });
/**
 * The Id is a text, as with `Mobile_OperatingSystem`, whose values are texts such as 'android'.
 */
export const OperativeSystemRec = record('OperativeSystemRec', { Id: text });
export const DeviceOrientationRec = record('DeviceOrientationRec', { Id: text });
