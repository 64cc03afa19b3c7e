import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const jsx = here('app/platform/jsx.ts');

/** Vant's icon font is in its style sheet; the address beside it is of a host that the app never asks. */
const ownFontsOnly: Plugin = {
  name: 'own-fonts-only',
  enforce: 'pre',
  transform: (code, id) =>
    /vant.*\.css$/.test(id) ? code.replace(/,url\(\/\/[^)]+\) ?format\("woff"\)/, '') : undefined,
};

export default defineConfig({
  plugins: [ownFontsOnly],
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
  worker: { format: 'es' },
  optimizeDeps: { exclude: ['@evolu/sqlite-wasm'] },
  build: {
    outDir: here('dist'),
    emptyOutDir: true,
    target: 'es2022',
    rollupOptions: { input: { index: here('app/index.html'), signin: here('app/signin-return.html') } },
  },
  test: {
    root: here('.'),
    environment: 'node',
    silent: 'passed-only',
    // only something that hangs takes this long, also on a machine with other work
    testTimeout: 30_000,
    hookTimeout: 30_000,
    include: ['{app,server,tools}/**/*.test.{ts,tsx}'],
  },
});
