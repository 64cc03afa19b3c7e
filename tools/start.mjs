// npm start: the whole app on http://localhost:8080. With --dev it builds again after every change.
import { spawn } from 'node:child_process';
import { watch } from 'node:fs';
import { join } from 'node:path';
import { ensureBuild, ensurePackages, root } from './setup.mjs';

await ensurePackages();
const { ok, output } = await ensureBuild();
if (!ok) {
  console.error(output);
  process.exit(1);
}

const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
  cwd: root,
  stdio: 'inherit',
});
// the terminal's own signal reaches the server without us: wait for it to end
process.on('SIGINT', () => {});
process.on('SIGTERM', () => server.kill());
// npm passes an end on to the shell between us only, which leaves us without a parent
const parent = process.ppid;
setInterval(() => process.ppid !== parent && server.kill(), 500).unref();
server.on('exit', (code) => process.exit(code ?? 0));

if (process.argv.includes('--dev')) {
  let building = Promise.resolve();
  let soon;
  async function buildAgain() {
    const built = await ensureBuild();
    console.log(built.ok ? 'Built: load the page again.' : built.output);
  }
  watch(join(root, 'app'), { recursive: true }, () => {
    clearTimeout(soon);
    soon = setTimeout(() => {
      building = building.then(buildAgain);
    }, 100);
  });
}
