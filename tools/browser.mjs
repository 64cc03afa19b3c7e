// npm run e2e, npm run bench: builds what changed, then runs that folder's `run.ts` with the real browser.
import { spawnSync } from 'node:child_process';
import { ensureBuild, ensurePackages, ensurePrograms, findChromium, root } from './setup.mjs';

const [folder, ...words] = process.argv.slice(2);
function stop(reason) {
  console.error(reason);
  process.exit(1);
}

await Promise.all([ensurePackages(), ensurePrograms()]);
if (!findChromium()) stop('Chromium is missing: install it, or name its path with CHROMIUM.');
const builds = [{}];
if (folder === 'bench') {
  builds.push({ into: '.scratch/bench', config: 'bench/vite.config.ts', folders: ['app', 'bench'] });
}
for (const build of builds) {
  const { ok, output } = await ensureBuild(build);
  if (!ok) stop(output);
}
const run = ['--import', 'tsx', `${folder}/run.ts`, ...words];
process.exitCode = spawnSync(process.execPath, run, { cwd: root, stdio: 'inherit' }).status ?? 1;
