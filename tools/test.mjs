// npm test: everything that must hold, side by side where it can. Ends with "N passed, N failed, N skipped".
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { ensureBuild, ensurePackages, ensurePrograms, root, run, runTool } from './setup.mjs';

const started = Date.now();
const seconds = (since) => `${((Date.now() - since) / 1000).toFixed(1)} s`;
const scratch = join(root, '.scratch');
const unitResults = join(scratch, `unit-${process.pid}.json`);
const tests = { passed: 0, failed: 0, skipped: 0 };
const notRight = [];

/** Runs one step and tells how it went; a failed one shows what it printed. */
async function step(name, work) {
  const since = Date.now();
  const { ok, output, told = '' } = await work();
  if (ok) console.log(`✓ ${name.padEnd(9)} ${seconds(since).padStart(7)}  ${told}`.trimEnd());
  else {
    notRight.push(name);
    console.log(`\n✗ ${name}\n${output.trim()}\n`);
  }
  return ok;
}

/** Adds a step's tests to the sum. One that ends before it can count them, or has a file that does not load, failed one. */
function count({ ok, output }, passed, failed, skipped, what) {
  tests.passed += passed;
  tests.failed += failed || (ok ? 0 : 1);
  tests.skipped += skipped;
  return { ok, output, told: `${passed} ${what}${skipped ? `, ${skipped} skipped` : ''}` };
}

async function unitTests() {
  const result = await runTool('vitest', [
    'run',
    '--reporter=dot',
    '--reporter=json',
    `--outputFile.json=${unitResults}`,
  ]);
  let counts = { numPassedTests: 0, numFailedTests: 0, numPendingTests: 0 };
  try {
    counts = JSON.parse(readFileSync(unitResults, 'utf8'));
    rmSync(unitResults);
  } catch {
    // it ended before it could write: its output tells why
  }
  return count(result, counts.numPassedTests, counts.numFailedTests, counts.numPendingTests, 'tests');
}

async function browserRoads() {
  const result = await run(process.execPath, ['--import', 'tsx', 'e2e/run.ts']);
  const counts = /(\d+) passed, (\d+) failed, (\d+) skipped\s*$/.exec(result.output) ?? [0, 0, 0, 0];
  return count(result, ...counts.slice(1).map(Number), 'steps');
}

await Promise.all([ensurePackages(), ensurePrograms()]);
mkdirSync(scratch, { recursive: true });
const [isBuilt] = await Promise.all([
  step('build', ensureBuild),
  step('phone', () => run(process.execPath, ['phone/check.mjs'])),
  step('types', () => runTool('tsc', ['-p', 'tsconfig.json'])),
  step('lint', () => runTool('biome', ['check', '--error-on-warnings', '--colors=off', '.'])),
  step('imports', () => run(process.execPath, ['tools/layers.mjs'])),
  step('unit', unitTests),
]);
// after the others: beside the workers of the unit tests a slow machine would not answer a page in time
if (isBuilt) await step('browser', browserRoads);
// there, everything must have been tried
if (process.env.CI && tests.skipped) notRight.push('skipped tests');

if (notRight.length) console.log(`Not right: ${notRight.join(', ')}.`);
console.log(
  `\n${seconds(started)}\n${tests.passed} passed, ${tests.failed} failed, ${tests.skipped} skipped`,
);
process.exitCode = notRight.length ? 1 : 0;
