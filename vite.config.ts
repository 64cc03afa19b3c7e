import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';
import { pluginPackages } from './phone/web.mjs';
import { licences, licencesFile } from './tools/licences.ts';
import { startFiles } from './tools/startFiles.ts';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const jsx = here('app/platform/blocks/jsx.ts');

/** The app has one typeface of icons, and `look/layers.css` takes the few of Vant's from it. */
const ownIconsOnly: Plugin = {
  name: 'own-icons-only',
  enforce: 'pre',
  transform: (code, id) =>
    /vant\/es\/icon\/index\.css$/.test(id)
      ? code.replace(/(@font-face|\.van-icon-[\w-]+:before)\{[^}]*\}/g, '')
      : undefined,
};

const neverOffline = ['serviceWorker.js', 'signin-return.html', licencesFile];
/** Writes into the service worker which files make this version of the app. */
const filesOfVersion: Plugin = {
  name: 'files-of-version',
  writeBundle({ dir = '' }, bundle) {
    const worker = join(dir, 'serviceWorker.js');
    if (!bundle['serviceWorker.js']) return;
    const files = readdirSync(dir, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile() && !neverOffline.includes(entry.name))
      .map((entry) => join(entry.parentPath, entry.name))
      .sort();
    const hash = createHash('sha256');
    for (const file of files) hash.update(file.slice(dir.length)).update(readFileSync(file));
    const version = hash.digest('base64url').slice(0, 12);
    const list = JSON.stringify({ version, files: files.map((file) => file.slice(dir.length)) });
    writeFileSync(worker, `self.filesOfVersion=${list};\n${readFileSync(worker, 'utf8')}`);
  },
};

/** What an installed app holds beside the page. */
const container = process.env.VITE_PHONE
  ? ['@capacitor/android', '@capacitor/ios', ...pluginPackages(true)]
  : [];

const pages = { index: here('app/index.html'), signin: here('app/signin-return.html') };

export default defineConfig({
  plugins: [ownIconsOnly, startFiles(here), licences({ alsoHolds: container }), filesOfVersion],
  root: here('app'),
  publicDir: here('app/public'),
  resolve: {
    alias: {
      '#app': here('app'),
      '#server': here('server'),
      'vue/jsx-runtime': jsx,
      'vue/jsx-dev-runtime': jsx,
    },
  },
  oxc: { jsx: { runtime: 'automatic', importSource: 'vue' } },
  worker: { format: 'es', plugins: () => [licences({ isWorker: true })] },
  optimizeDeps: { exclude: ['@evolu/sqlite-wasm'] },
  build: {
    outDir: here('dist'),
    emptyOutDir: true,
    target: 'es2022',
    // one sheet, so that which rule wins never depends on the way by which a screen was reached
    cssCodeSplit: false,
    modulePreload: { polyfill: false },
    rollupOptions: {
      // an installed app carries its files itself
      input: process.env.VITE_PHONE ? pages : { ...pages, serviceWorker: here('app/serviceWorker.ts') },
      output: {
        entryFileNames: ({ name }) =>
          name === 'serviceWorker' ? 'serviceWorker.js' : 'assets/[name]-[hash].js',
      },
    },
  },
  test: {
    root: here('.'),
    environment: 'node',
    silent: 'passed-only',
    // only something that hangs takes this long, also on a machine with other work
    testTimeout: 120_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 30_000, interval: 10 } },
    // newer Nodes have a storage of their own, which would hide the page's
    execArgv: process.allowedNodeEnvironmentFlags.has('--experimental-webstorage')
      ? ['--no-experimental-webstorage']
      : [],
    setupFiles: ['tools/patience.ts'],
    include: ['{app,server,tools}/**/*.test.{ts,tsx}'],
  },
});
