// A build of its own for what the measures need inside the page; the shipped app holds none of it.
import { fileURLToPath } from 'node:url';
import { mergeConfig } from 'vite';
import app from '../vite.config.ts';

const config = mergeConfig(app, {
  base: '/bench/',
  publicDir: false,
  build: {
    rollupOptions: { output: { entryFileNames: 'bench.js' }, preserveEntrySignatures: 'allow-extension' },
  },
});
config.build.rollupOptions.input = { bench: fileURLToPath(new URL('inPage.ts', import.meta.url)) };
export default config;
