// Modules import only what lies below them; ARCHITECTURE.md gives the order. Within a layer no two modules may
// need each other.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, posix, relative, sep } from 'node:path';
import { fileURLToPath } from 'node:url';

const layers = [
  'platform',
  'monitoring',
  'media',
  'libraries',
  'users',
  'services',
  'sync',
  'widgets',
  'home',
  'the app',
];
/** The folders of `server/`; its loose files stand above them all. */
const rooms = [
  'core',
  'users',
  'libraries',
  'monitoring',
  'media',
  'directory',
  'settings',
  'chat',
  'documents',
  'feed',
  'planning',
  'sync',
  'home',
];
const roomOf = (path) => (path.split('/').length > 2 ? rooms.indexOf(path.split('/')[1]) : rooms.length);

const featureAreas = ['chat', 'feed', 'planning', 'documents', 'settings', 'sync'];

/** The layer of a file below `app/`, as its place in the order; undefined when it has none. */
function layerOf(path) {
  const [area, module, file] = path.split('/');
  if (!module) return layers.indexOf('the app');
  if (area === 'gallery') return layers.indexOf('widgets');
  if (['look', 'art'].includes(area)) return 0;
  if (area !== 'home' && module.endsWith('_MCW')) return layers.indexOf('widgets');
  if (featureAreas.includes(area)) return file && layers.indexOf(area === 'sync' ? 'sync' : 'services');
  return layers.includes(area) ? layers.indexOf(area) : undefined;
}

/** "chat/Chatting_MCS"; the platform, the look and the drawings are one module each. */
const moduleOf = (path) => {
  const parts = path.split('/');
  return ['platform', 'look', 'art'].includes(parts[0]) ? parts[0] : parts.slice(0, 2).join('/');
};

const importPattern =
  /\b(?:import|export)\s+(type\s+)?(?:[\w*\s{},$]+?\s+from\s+)?'([^']+)'|\bimport\(\s*'([^']+)'\s*\)/g;

/** What a file imports: the specifier, and whether the import is there when the file runs. */
export function importsOf(source) {
  const code = source.replace(/\/\*[\s\S]*?\*\//g, '').replace(/^\s*\/\/.*$/gm, '');
  return [...code.matchAll(importPattern)].map(([, type, fixed, lazy]) => ({
    name: fixed ?? lazy,
    runs: !type && !lazy,
  }));
}

/** Checks a tree given as path → source; answers one line for each import that may not be. */
export function wrongImports(files) {
  const paths = Object.keys(files);
  const found = (path) =>
    [path, `${path}.ts`, `${path}.tsx`, `${path}/index.ts`, `${path}/index.tsx`].find((one) => one in files);
  const target = (from, name) => {
    if (name.startsWith('#')) return found(name.slice(1));
    return name.startsWith('.') ? found(posix.join(posix.dirname(from), name)) : undefined;
  };
  const graph = Object.fromEntries(
    paths.map((path) => [
      path,
      importsOf(files[path]).map((one) => ({ ...one, to: target(path, one.name) })),
    ]),
  );
  const wrong = [];
  const needs = new Map();

  for (const path of paths.filter((one) => one.startsWith('app/'))) {
    const from = path.slice(4);
    const layer = layerOf(from);
    if (layer === undefined) wrong.push(`${path} lies in no layer (tools/layers.mjs names them)`);
    for (const { name, to } of graph[path]) {
      if (name.startsWith('#server') || to?.startsWith('server/')) {
        wrong.push(`${path} imports '${name}': the app never imports the server`);
      }
      if (!to?.startsWith('app/') || layer === undefined) continue;
      const below = layerOf(to.slice(4));
      if (below > layer) {
        wrong.push(`${path} imports '${name}': ${layers[layer]} lies below ${layers[below]}`);
      }
      const [module, needed] = [moduleOf(from), moduleOf(to.slice(4))];
      if (below === layer && module !== needed) {
        needs.set(module, (needs.get(module) ?? new Map()).set(needed, `${path} imports '${name}'`));
      }
    }
  }
  wrong.push(...circles(needs));

  for (const path of paths.filter((one) => one.startsWith('server/'))) {
    if (roomOf(path) < 0) wrong.push(`${path} lies in no room (tools/layers.mjs names them)`);
    for (const { name, to } of graph[path]) {
      if (to?.startsWith('server/') && roomOf(path) >= 0 && roomOf(to) > roomOf(path)) {
        wrong.push(`${path} imports '${name}': ${path.split('/')[1]} lies below ${to.split('/')[1]}`);
      }
    }
    const road = roadToScreen(graph, path);
    if (road) wrong.push(`${road.join(' → ')}: the server cannot run what draws screens`);
  }
  return wrong;
}

/** Modules of one layer that need each other, told once for each circle. */
function circles(needs) {
  const told = [];
  const done = new Set();
  function follow(module, road) {
    if (road.includes(module)) {
      const circle = [...road.slice(road.indexOf(module)), module];
      told.push(`${circle.join(' → ')} need each other: ${needs.get(road.at(-1)).get(module)}`);
      return;
    }
    if (done.has(module)) return;
    for (const next of needs.get(module)?.keys() ?? []) follow(next, [...road, module]);
    done.add(module);
  }
  for (const module of needs.keys()) follow(module, []);
  return told;
}

/** The first way from a server file through the app's files to one that draws. */
function roadToScreen(graph, start) {
  const seen = new Set([start]);
  const roads = [[start]];
  for (const road of roads) {
    for (const { to, runs } of graph[road.at(-1)]) {
      if (!to?.startsWith('app/') || !runs || seen.has(to)) continue;
      if (to.endsWith('.tsx')) return [...road, to];
      seen.add(to);
      roads.push([...road, to]);
    }
  }
}

function main() {
  const root = join(dirname(fileURLToPath(import.meta.url)), '..');
  const files = {};
  for (const folder of ['app', 'server']) {
    for (const entry of readdirSync(join(root, folder), { recursive: true, withFileTypes: true })) {
      if (!entry.isFile() || !/(?<!\.test|\.d)\.tsx?$/.test(entry.name)) continue;
      const file = join(entry.parentPath, entry.name);
      files[relative(root, file).split(sep).join('/')] = readFileSync(file, 'utf8');
    }
  }
  const wrong = wrongImports(files);
  for (const line of wrong) console.error(line);
  process.exitCode = wrong.length ? 1 : 0;
}
if (process.argv[1] === fileURLToPath(import.meta.url)) main();
