// npm run bench [part of a measure's name]: prints every measure beside its goal.
import { readdir } from 'node:fs/promises';
import { openBrowser } from '../e2e/harness';
import { holdBuild, makeDemonstrationOnce, startServer } from '../e2e/server';
import { benchOn, measures } from './harness';

const wanted = process.argv[2]?.toLowerCase() ?? '';
const here = new URL('.', import.meta.url);
const others = ['run.ts', 'harness.ts', 'inPage.ts', 'vite.config.ts'];
for (const file of (await readdir(here)).sort()) {
  if (!others.includes(file) && /(?<!\.page)\.ts$/.test(file)) await import(new URL(file, here).href);
}

const letGo = await holdBuild();
const browser = await openBrowser();
const forgetDemonstration = await makeDemonstrationOnce();
let missed = 0;
for (const { name, goal, take } of measures.filter((one) => one.name.toLowerCase().includes(wanted))) {
  const [, most, unit] = /^([\d.]+) (.+)$/.exec(goal)!;
  // a server for each, so that none finds what another has written
  const server = await startServer();
  const bench = benchOn(browser, server.address, '.scratch/bench');
  try {
    const figure = await take(bench);
    const isMet = figure <= Number(most);
    if (!isMet) missed += 1;
    const shown = figure.toFixed(figure < 10 ? 2 : 0);
    console.log(
      `${isMet ? '✓' : '✗'} ${name.padEnd(76)} ${shown.padStart(6)} ${unit.padEnd(3)} goal ${goal}`,
    );
  } catch (error) {
    missed += 1;
    console.log(`✗ ${name}\n${error instanceof Error ? error.stack : error}`);
  }
  for (const context of browser.contexts()) await context.close();
  await server.stop();
}
await browser.close();
await forgetDemonstration();
await letGo();
process.exitCode = missed ? 1 : 0;
