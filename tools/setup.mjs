// What a fresh clone needs before anything else runs. Only Node's own modules here: no package is there yet.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  accessSync,
  constants,
  cpSync,
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));
const inRoot = (path) => join(root, path);

/** Runs a command to its end; `output` holds everything that it printed. */
export function run(command, args, { env = {}, show = false, cwd = root } = {}) {
  return new Promise((done) => {
    const child = spawn(command, args, {
      cwd,
      env: { ...process.env, NO_COLOR: '1', ...env },
      stdio: ['ignore', show ? 'inherit' : 'pipe', show ? 'inherit' : 'pipe'],
    });
    let output = '';
    const keep = (part) => {
      output += part;
    };
    child.stdout?.setEncoding('utf8').on('data', keep);
    child.stderr?.setEncoding('utf8').on('data', keep);
    child.on('error', (error) => done({ ok: false, output: `${output}${error.message}\n` }));
    child.on('close', (code) => done({ ok: code === 0, output }));
  });
}

/** Runs a script on this Node, or on a newer one from the registry where the script needs that. */
export const runOnNode = (lowest, args, options) =>
  Number.parseInt(process.versions.node, 10) >= lowest
    ? run(process.execPath, args, options)
    : run('npx', ['--yes', `node@${lowest}`, ...args], options);

/** Runs a tool of node_modules. */
export const runTool = (name, args, options) => run(inRoot(`node_modules/.bin/${name}`), args, options);

function packagesFit() {
  const installed = inRoot('node_modules/.package-lock.json');
  if (!existsSync(installed)) return false;
  const packagesOf = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const present = packagesOf(installed);
  return Object.entries(packagesOf(inRoot('package-lock.json'))).every(
    ([path, { version, optional, devOptional }]) =>
      !path || (present[path] ? present[path].version === version : optional || devOptional),
  );
}

/** Installs the packages of the lock file, unless they are there. */
export async function ensurePackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    console.error(`Velaro needs Node.js 20.19 or newer; this is ${process.versions.node}.`);
    process.exit(1);
  }
  if (packagesFit()) return;
  console.log('Installing the packages …');
  const { ok, output } = await run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund']);
  if (ok) return;
  console.error(`${output}\nThe packages could not be installed.`);
  process.exit(1);
}

/** The full path of the first of these programs on the PATH. */
function findProgram(...names) {
  const folders = (process.env.PATH ?? '').split(delimiter).filter(Boolean);
  return names
    .flatMap((name) => folders.map((folder) => join(folder, name)))
    .find((path) => {
      try {
        accessSync(path, constants.X_OK);
        return true;
      } catch {
        return false;
      }
    });
}

/** This machine's Chromium: the setting CHROMIUM, or the one on the PATH. */
export const findChromium = () =>
  process.env.CHROMIUM ||
  findProgram('chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome');

/** Chromium for the roads, ffmpeg for the videos: installed where the machine lets us. */
export async function ensurePrograms() {
  const missing = [
    ...(findChromium() ? [] : ['chromium', 'fonts-liberation']),
    ...(findProgram('ffmpeg') ? [] : ['ffmpeg']),
  ];
  if (missing.length === 0) return;
  if (process.getuid?.() !== 0 || !findProgram('apt-get')) {
    console.log(`This machine lacks ${missing.join(', ')}: what needs them is skipped.`);
    return;
  }
  console.log(`Installing ${missing.join(', ')} …`);
  const env = { DEBIAN_FRONTEND: 'noninteractive' };
  await run('apt-get', ['update'], { env });
  const install = ['install', '-y', '--no-install-recommends', ...missing];
  const { ok, output } = await run('apt-get', install, { env });
  if (!ok) console.log(output);
}

const filesBelow = (folder) =>
  readdirSync(inRoot(folder), { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && !/\.test\.tsx?$/.test(entry.name))
    .map((entry) => join(entry.parentPath, entry.name))
    .sort();

/** A mark of everything that the build reads: contents count, not dates. */
function sourcesMark(folders, config, env) {
  const settings = Object.entries({ ...process.env, ...env }).filter(([name]) => name.startsWith('VITE_'));
  const hash = createHash('sha256').update(JSON.stringify([config, settings.sort()]));
  const files = ['vite.config.ts', 'package.json', 'package-lock.json'].map(inRoot);
  for (const file of [...files, ...['tools', ...folders].flatMap(filesBelow)]) {
    hash.update(`${file.slice(root.length)}\0`).update(readFileSync(file));
  }
  return hash.digest('hex');
}

/** A page that is open now still asks for parts of the build that it came from. */
function keepOpenPages(from, to) {
  if (!existsSync(join(from, 'assets'))) return;
  // the server makes its compressed copies itself
  const isRecent = (path) => !/\.(br|gz)/.test(path) && Date.now() - statSync(path).mtimeMs < 3_600_000;
  cpSync(join(from, 'assets'), join(to, 'assets'), {
    recursive: true,
    force: false,
    preserveTimestamps: true,
    filter: (path) => path.endsWith('assets') || isRecent(path),
  });
}

/** Builds the app when its sources changed. The finished build takes the old one's place at once. */
export async function ensureBuild(options = {}) {
  const { into = 'dist', config = 'vite.config.ts', folders = ['app'], env = {} } = options;
  const { keepsOpenPages = true } = options;
  const [place, fresh, old] = ['', `.${process.pid}`, `.${process.pid}.old`].map((end) => inRoot(into) + end);
  const mark = sourcesMark(folders, config, env);
  const markFile = join(place, '.sources');
  if (existsSync(markFile) && readFileSync(markFile, 'utf8') === mark) return { ok: true, output: '' };

  const result = await runTool(
    'vite',
    `build --logLevel warn --config ${config} --outDir`.split(' ').concat(fresh),
    { env },
  );
  if (result.ok) {
    writeFileSync(join(fresh, '.sources'), mark);
    if (keepsOpenPages) keepOpenPages(place, fresh);
    if (existsSync(place)) renameSync(place, old);
    renameSync(fresh, place);
  }
  for (const leftover of [fresh, old]) rmSync(leftover, { recursive: true, force: true });
  if (!result.output.includes('Found another Vite build process')) return result;
  // somebody else is building this: then theirs will do
  await new Promise((done) => setTimeout(done, 500));
  return ensureBuild(options);
}
