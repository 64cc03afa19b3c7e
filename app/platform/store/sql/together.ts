import type { Statement, StatementResult } from './database';

/** Runs the statements in order on an engine; more than one is all or nothing, also inside a transaction. */
export const together =
  (exec: (sql: string) => unknown, runOne: (statement: Statement) => StatementResult) =>
  (statements: Statement[]): StatementResult[] => {
    if (statements.length === 1 && !statements[0].many) return [runOne(statements[0])];
    exec('savepoint batch');
    try {
      const results = statements.map(runOne);
      exec('release batch');
      return results;
    } catch (error) {
      exec('rollback to batch; release batch');
      throw error;
    }
  };
