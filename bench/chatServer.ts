// The chat's syncs against a full server, without a browser.
import { execFileSync } from 'node:child_process';
import { measure } from './harness';

let figures: Record<string, number> | undefined;
/** Filling the server takes longer than all of the measures: one run serves them all. */
function figureOf(name: string): number {
  figures ??= JSON.parse(
    execFileSync(process.execPath, ['--import', 'tsx', 'bench/apart/fullServer.ts'], { encoding: 'utf8' }),
  );
  return figures![name];
}

const goals = {
  'first sync of a new phone': '3000 ms',
  'headers after a week away': '100 ms',
  'everything after a week away': '1000 ms',
  'a sync without news': '20 ms',
  'a pushed message': '20 ms',
};
for (const [name, goal] of Object.entries(goals))
  measure(`full server: ${name}`, goal, async () => figureOf(name));
