import { integer, type RecordOf, record, text } from '#app/platform';

/** What the browser agent is told: no secret is among it. */
export const APM_SettingsRec = record('APM_SettingsRec', {
  ServerURL: text,
  ServiceName: text,
  ServiceVersion: text,
  MetricsIntervalMS: integer,
  EnvironmentName: text,
});
export type APM_SettingsRec = RecordOf<typeof APM_SettingsRec>;
