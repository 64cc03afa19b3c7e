// npm run e2e [part of a road's or file's name]: walks the roads, some at a time. Needs the built app.
import { readdir } from 'node:fs/promises';
import { availableParallelism } from 'node:os';
import { findChromium } from '../tools/setup.mjs';
import { openBrowser, roads, type Walked, walk } from './harness';
import { holdBuild, makeDemonstrationOnce } from './server';

const wanted = process.argv[2]?.toLowerCase() ?? '';
const here = new URL('.', import.meta.url);
const files = (await readdir(here)).filter((file) => file.endsWith('.road.ts')).sort();
for (const file of files) {
  const before = roads.length;
  await import(new URL(file, here).href);
  if (file.toLowerCase().includes(wanted)) continue;
  const named = roads.splice(before).filter(({ name }) => name.toLowerCase().includes(wanted));
  roads.push(...named);
}

if (!findChromium()) {
  console.log(`0 passed, 0 failed, ${roads.length} skipped`);
  process.exit();
}

// a step that fails leaves others of its promises behind; their road tells about it already
process.on('unhandledRejection', () => {});

const endings = [await holdBuild()];
if (roads.length > 3) endings.push(await makeDemonstrationOnce());
const browser = await openBrowser();
const all: Walked[] = [];
const waiting = [...roads];
async function walkNext(): Promise<void> {
  const next = waiting.shift();
  if (!next) return;
  const since = Date.now();
  const walked = await walk(next, browser);
  all.push(walked);
  const seconds = ((Date.now() - since) / 1000).toFixed(1);
  console.log(
    walked.report ? `\n${walked.report}\n` : `✓ ${walked.name} (${walked.passed} steps, ${seconds} s)`,
  );
  return walkNext();
}
const atOnce = Math.max(1, Math.min(4, Math.floor(availableParallelism() / 2)));
await Promise.all(Array.from({ length: atOnce }, walkNext));
await browser.close();
for (const end of endings) await end();

const sum = (of: 'passed' | 'failed') => all.reduce((total, walked) => total + walked[of], 0);
console.log(`${sum('passed')} passed, ${sum('failed')} failed, 0 skipped`);
// also when a road left something open
process.exit(sum('failed') || all.length === 0 ? 1 : 0);
