import { boolean, integer, longInteger, type RecordOf, record, text } from '#app/platform';

/** A known version of the app for one build and phone platform, as the server keeps it. */
export const App_VersionNumberRec = record('App_VersionNumberRec', {
  Id: longInteger,
  ApplicationId: integer,
  AppMobileBuildId: longInteger,
  Device_Type: integer,
  VersionNumber: text,
  VersionInteger: integer,
  SystemFlagMustInstallNewBuil: boolean,
  UserFlagMustInstallNewBuild: boolean,
  IsLastVersion: boolean,
  IsReleased: boolean,
});
export type App_VersionNumberRec = RecordOf<typeof App_VersionNumberRec>;

/** The phone's copy of a known version. */
export const LocalAppVersionsRec = record('LocalAppVersionsRec', {
  Id: longInteger,
  VersionNumber: text,
  VersionInteger: integer,
  MustInstallNewBuild: boolean,
  IsLastVersion: boolean,
});
export type LocalAppVersionsRec = RecordOf<typeof LocalAppVersionsRec>;
