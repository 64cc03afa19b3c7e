/*
 * Declares the settings record for the server's agent; the browser agent's record of the same name
 * has no `SecretToken`.
 */
import { integer, type RecordOf, record, text } from '#app/platform';

/** What the application server's agent is told. */
export const APM_SettingsRec = record('APM_SettingsRec', {
  ServerURL: text,
  ServiceName: text,
  ServiceVersion: text,
  SecretToken: text,
  MetricsIntervalMS: integer,
  EnvironmentName: text,
});
export type APM_SettingsRec = RecordOf<typeof APM_SettingsRec>;
