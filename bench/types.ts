/*
 * Times one run of the TypeScript compiler over the project of tsconfig.json, in seconds.
 */
import { spawnSync } from 'node:child_process';
import { measure } from './harness';

measure('the types of the whole tree', '10 s', async () => {
  const since = Date.now();
  spawnSync('node_modules/.bin/tsc', ['-p', 'tsconfig.json']);
  return (Date.now() - since) / 1000;
});
