import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const jsx = here('app/platform/jsx.ts');

export default defineConfig({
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
    include: ['{app,server,tools}/**/*.test.{ts,tsx}'],
  },
});
