/*
 * Starts the real server as separate processes on one data folder, to test what a single process
 * cannot show: the lock on the folder, and recovery after a kill. `start` returns two ways to
 * wait, for a text in the output and for the exit. The servers share `DATA_DIR`, so the order of
 * the starts matters.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtempSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';

const DATA_DIR = mkdtempSync(join(tmpdir(), 'velaro-'));
const running: ChildProcess[] = [];
afterAll(() => {
  for (const server of running) server.kill('SIGKILL');
  rmSync(DATA_DIR, { recursive: true, force: true });
});

/**
 * Spreads simultaneous test runs over the ports from 20000: process 45321 gets 25321, and its
 * second server the port after that.
 */
const firstPort = 20_000 + (process.pid % 20_000);
function start(port: number) {
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
    env: { ...process.env, PORT: String(port), DATA_DIR },
  });
  running.push(server);
  let printed = '';
  for (const stream of [server.stdout, server.stderr])
    stream.on('data', (part) => {
      printed += part;
    });
  return {
    printed: (text: string) => vi.waitFor(() => expect(printed).toContain(text)),
    stopped: (signal?: NodeJS.Signals) =>
      new Promise<number | null>((done) => {
        // The exit event does not come again for a process that has already ended, so its code is
        // checked first.
        if (server.exitCode !== null) return done(server.exitCode);
        server.on('exit', done);
        if (signal) server.kill(signal);
      }),
  };
}
/** Made with the data, so it tells whether they are the same ones. */
const directoryKey = async (port: number) => (await fetch(`http://localhost:${port}/directory/keys`)).text();

test('one server has the folder; a killed one leaves the data whole and the folder free', async () => {
  const first = start(firstPort);
  // The greeting is printed only after the server listens, so requests can follow at once.
  await first.printed('Sanne Vermeer');
  const key = await directoryKey(firstPort);
  expect(statSync(join(DATA_DIR, 'velaro.db')).mode & 0o077).toBe(0); // nobody else reads along

  const second = start(firstPort + 1);
  await second.printed('Another server is using');
  expect(await second.stopped()).toBe(1);

  // SIGKILL cannot be handled, so the server gets no chance to close its database or give up the
  // folder.
  await first.stopped('SIGKILL');
  const third = start(firstPort);
  await third.printed('Sanne Vermeer');
  expect(await directoryKey(firstPort)).toBe(key);
  expect(await third.stopped('SIGTERM')).toBe(0);
});
