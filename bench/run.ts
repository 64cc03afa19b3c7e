// npm run bench [part of a measure's name]: prints every measure beside its goal.
import { readdir } from 'node:fs/promises';
import { openBrowser } from '../e2e/harness';
import { holdBuild, makeDemonstrationOnce, startServer } from '../e2e/server';
import { type Bench, benchOn, measures } from './harness';
import { withWholeBrowser } from './inSight';
import { compareWithOldPhone, pace } from './oldPhone';

/**
 * Without an argument this is empty, and as every name includes an empty text, all measures run.
 */
const wanted = process.argv[2]?.toLowerCase() ?? '';
const here = new URL('.', import.meta.url);
const others = ['run.ts', 'harness.ts', 'inPage.ts', 'vite.config.ts'];
// Importing a file runs its `measure` calls, so this has to come before the loop over `measures`.
// The pattern leaves out the `.page.ts` files, and sorting keeps the order the same each time.
for (const file of (await readdir(here)).sort()) {
  if (!others.includes(file) && /(?<!\.page)\.ts$/.test(file)) await import(new URL(file, here).href);
}

const letGo = await holdBuild();
const browser = await openBrowser();
const forgetDemonstration = await makeDemonstrationOnce();
let missed = 0;

// Comes before the measures because they count on `pace`, which is only a first guess until now.
await compareWithOldPhone(browser);
/**
 * A function, because `pace` is set again at the end and the last line has to show the new value.
 */
const timesAsFast = () => `${pace.toFixed(1)} times as fast as an old phone`;
console.log(`This machine is ${timesAsFast()}. ${
  pace > 1
    ? 'Where a measure says "page slowed", the page is slowed by as much.'
    : 'So no page is slowed, and a missed goal can be the machine’s own.'
}
All else, such as the server's answers, goes at its own speed; those goals are for a machine where it is about 4.
`);

/** On a server of its own, so that no measure finds what another has written. */
async function figureOf(take: (typeof measures)[number]['take']): Promise<number> {
  const server = await startServer();
  try {
    return await take(benchOn(browser, server.address, '.scratch/bench'));
  } finally {
    // The browser is shared by all measures, so the pages of this one are closed here, also when
    // it has failed.
    for (const context of browser.contexts()) await context.close();
    await server.stop();
  }
}
const shown = (figure: number) => figure.toFixed(figure < 10 ? 2 : 0);

for (const { name, goal, take, whole } of measures.filter((one) => one.name.toLowerCase().includes(wanted))) {
  // A goal has to be a number, a space and a unit: '1.5 s' gives 1.5 and 's'. Anything else throws
  // here, outside the `try`, and ends the run.
  const [, most, unit] = /^([\d.]+) (.+)$/.exec(goal)!;
  const beside =
    whole ??
    (name.includes('page slowed') && {
      with: 'all of the browser slowed',
      take: (bench: Bench) => withWholeBrowser(browser, () => take(bench)),
    });
  try {
    const figure = await figureOf(take);
    // A figure equal to the goal still meets it. The second figure, where there is one, is only
    // printed beside it.
    const isMet = figure <= Number(most);
    if (!isMet) missed += 1;
    const line = `${isMet ? '✓' : '✗'} ${name.padEnd(76)} ${shown(figure).padStart(6)} ${unit.padEnd(3)} goal ${goal}`;
    console.log(
      beside ? `${line.padEnd(105)} ${shown(await figureOf(beside.take))} with ${beside.with}` : line,
    );
  } catch (error) {
    // A measure that throws counts as missed, and the next one still runs.
    missed += 1;
    console.log(`✗ ${name}\n${error instanceof Error ? error.stack : error}`);
  }
}
// Measured once more, so that a machine that became slower or faster on the way can be told from
// the output.
await compareWithOldPhone(browser);
console.log(`\nAt the end the machine was ${timesAsFast()}.`);
await browser.close();
await forgetDemonstration();
await letGo();
process.exitCode = missed ? 1 : 0;
