// npm start: the whole app on http://localhost:8080. With --dev it builds again after every change.
import { spawn } from 'node:child_process';
import { ensureBuild, ensurePackages, root } from './setup.mjs';

await ensurePackages();
const { ok, output } = await ensureBuild();
if (!ok) {
  console.error(output);
  process.exit(1);
}

const children = [];
function start(command, args) {
  const child = spawn(command, args, { cwd: root, stdio: 'inherit' });
  children.push(child);
  return child;
}
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, () => {
    for (const child of children) child.kill(signal);
  });
}

const server = start(process.execPath, ['--import', 'tsx', 'server/main.ts']);
if (process.argv.includes('--dev')) {
  start(process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--watch', '--logLevel', 'warn']);
}
server.on('exit', (code) => {
  for (const child of children) child.kill();
  process.exitCode = code ?? 0;
});
