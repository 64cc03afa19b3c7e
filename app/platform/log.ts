// The phone's own log: the newest entries in memory, for the diagnostics screen and the developers' console.
// Callers write names of actions and kinds of failures, never tokens, people's names or message texts.
export interface LogEntry {
  at: string;
  kind: 'trace' | 'error' | 'log';
  source: string;
  message: string;
}

const entries: LogEntry[] = [];
const kept = 500;

function add(kind: LogEntry['kind'], source: string, message: string) {
  entries.push({ at: new Date().toISOString(), kind, source, message });
  if (entries.length > kept) entries.shift();
  if (import.meta.env?.DEV && kind === 'error') console.error(`${source}: ${message}`);
}

/** A step of a handler: its name and, after a failure, what kind it was. */
export const trace = (source: string, message = '') => add('trace', source, message);
export const log = (source: string, message: string) => add('log', source, message);
export const logError = (source: string, error: unknown) =>
  add('error', source, error instanceof Error ? `${error.name}: ${error.message}` : String(error));

export const logEntries = (): readonly LogEntry[] => entries;
export const clearLog = () => {
  entries.length = 0;
};
