// npm run bench: the app's speed in a real browser, each measure beside its goal.
import { spawnSync } from 'node:child_process';
import { ensureBuild, ensureChromium, ensurePackages, root } from './setup.mjs';

await ensurePackages();
if (!(await ensureChromium())) {
  console.error('Chromium is missing: install it, or name its path in the setting CHROMIUM.');
  process.exit(1);
}
const builds = [
  await ensureBuild(),
  await ensureBuild({ into: '.scratch/bench', config: 'bench/vite.config.ts', folders: ['app', 'bench'] }),
];
for (const { ok, output } of builds) {
  if (ok) continue;
  console.error(output);
  process.exit(1);
}
const { status } = spawnSync(
  process.execPath,
  ['--import', 'tsx', 'bench/run.ts', ...process.argv.slice(2)],
  { cwd: root, stdio: 'inherit' },
);
process.exitCode = status ?? 1;
