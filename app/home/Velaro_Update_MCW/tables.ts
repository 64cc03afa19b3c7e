/*
 * Defines the local table of versions set aside. Text and number are both kept: the text is shown,
 * the number is what the start compares.
 */
import { integer, longInteger, type RecordOf, record, text } from '#app/platform';
import { localTable } from '#app/platform/store/store';

/** An app version that the user has set aside. */
export const AppUpdateIgnoredRec = record('AppUpdateIgnoredRec', {
  Id: longInteger,
  VersionNumber: text,
  VersionInteger: integer,
});
export type AppUpdateIgnoredRec = RecordOf<typeof AppUpdateIgnoredRec>;

/**
 * `AppUpdate_SetIgnored` reuses the `Id` of the first row, so the table holds at most one version
 * through that path.
 */
export const AppUpdateIgnored = localTable('AppUpdateIgnored', AppUpdateIgnoredRec, { numbered: true });
