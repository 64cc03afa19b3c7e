// A server for one measure alone, filled with far more than the demonstration holds.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import type { ServerAction } from '#app/platform/calls/serverActions';
import { openDatabase } from '#server/core/database';
import { useDataFolder } from '#server/core/dataFolder';
import { startServer } from '../e2e/server';
import { median } from './inSight';

/** `fill` writes in the server's tables; what it answers goes on to `take`. */
export async function withOwnServer<Made, T>(
  fill: () => Promise<Made>,
  take: (address: string, made: Made) => Promise<T>,
): Promise<T> {
  const DATA_DIR = await mkdtemp(join(tmpdir(), 'velaro-'));
  const { address, stop } = await startServer({ DATA_DIR });
  try {
    useDataFolder(DATA_DIR); // for the files that it stores
    const close = openDatabase(join(DATA_DIR, 'velaro.db'));
    return await take(address, await fill().finally(close));
  } finally {
    await stop();
    await rm(DATA_DIR, { recursive: true, force: true });
  }
}

/** Milliseconds for the slowest of these actions, each asked with each of these inputs as the phone's user. */
export async function slowestAnswer(
  page: Page,
  actions: Pick<ServerAction, 'endpoint' | 'version'>[],
  wishes: object[],
): Promise<number> {
  const cookie = (await page.context().cookies()).map(({ name, value }) => `${name}=${value}`).join('; ');
  const headers = { cookie, 'x-velaro': '1', 'content-type': 'application/json' };
  async function timeOf(endpoint: string, body: string) {
    const since = performance.now();
    const reply = await fetch(new URL(`/${endpoint}`, page.url()), { method: 'POST', headers, body });
    await reply.arrayBuffer();
    if (!reply.ok) throw new Error(`${endpoint} answers ${reply.status}`);
    return performance.now() - since;
  }
  const medians: number[] = [];
  for (const { endpoint, version } of actions)
    for (const inputs of wishes) {
      const times: number[] = [];
      for (let run = 0; run < 9; run++)
        times.push(await timeOf(endpoint, JSON.stringify({ version, inputs })));
      medians.push(median(times));
    }
  return Math.max(...medians);
}
