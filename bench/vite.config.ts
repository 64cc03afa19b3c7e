// The shipped app with one more script: what the measures need inside the page.
import { fileURLToPath } from 'node:url';
import { mergeConfig } from 'vite';
import app from '../vite.config';

export default mergeConfig(app, {
  build: {
    rollupOptions: {
      input: { bench: fileURLToPath(new URL('inPage.ts', import.meta.url)) },
      output: {
        entryFileNames: ({ name }: { name: string }) =>
          name === 'bench' ? 'bench.js' : 'assets/[name]-[hash].js',
      },
      preserveEntrySignatures: 'strict',
    },
  },
});
