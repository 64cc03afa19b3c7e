// npm test: everything that must hold, side by side where it can. Ends with "N passed, N failed".
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { ensureBuild, ensurePackages, ensurePrograms, findChromium, root, run, runTool } from './setup.mjs';

const started = Date.now();
const seconds = (since) => `${((Date.now() - since) / 1000).toFixed(1)} s`;
const scratch = join(root, '.scratch');
const unitResults = join(scratch, `unit-${process.pid}.json`);
const tests = { passed: 0, failed: 0 };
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

async function unitTests() {
  const result = await runTool('vitest', [
    'run',
    '--reporter=dot',
    '--reporter=json',
    `--outputFile.json=${unitResults}`,
  ]);
  let counts = { numPassedTests: 0, numFailedTests: 0 };
  try {
    counts = JSON.parse(readFileSync(unitResults, 'utf8'));
    rmSync(unitResults);
  } catch {
    // it ended before it could write: its output tells why
  }
  tests.passed += counts.numPassedTests;
  // a file that does not even load counts as one
  tests.failed += counts.numFailedTests || (result.ok ? 0 : 1);
  return { ...result, told: `${counts.numPassedTests} tests` };
}

async function browserRoads() {
  const result = await run(process.execPath, ['--import', 'tsx', 'e2e/run.ts']);
  const [, passed, failed] = /(\d+) passed, (\d+) failed\s*$/.exec(result.output) ?? [];
  tests.passed += Number(passed ?? 0);
  tests.failed += Number(failed ?? 0) || (result.ok ? 0 : 1);
  return { ...result, told: `${passed} steps` };
}

async function inBrowser() {
  if (findChromium()) return step('browser', browserRoads);
  if (!process.env.CI) return console.log('- browser   skipped: it needs Chromium');
  tests.failed += 1;
  return step('browser', async () => ({ ok: false, output: 'Chromium is missing.' }));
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
if (isBuilt) await inBrowser();

if (notRight.length) console.log(`Not right: ${notRight.join(', ')}.`);
console.log(`\n${seconds(started)}\n${tests.passed} passed, ${tests.failed} failed`);
process.exitCode = notRight.length ? 1 : 0;
