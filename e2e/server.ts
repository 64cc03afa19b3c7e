// The real server as a process of its own, on a free port and with a fresh data folder.
import { spawn } from 'node:child_process';
import { cp, mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

export interface RunningServer {
  address: string;
  /** The faults that it reported so far. */
  faults(): string;
  stop(): Promise<void>;
}

const freePort = () =>
  new Promise<number>((done, fail) => {
    const probe = createServer();
    probe.on('error', fail);
    probe.listen(0, '127.0.0.1', () => {
      const { port } = probe.address() as { port: number };
      probe.close(() => done(port));
    });
  });

export async function startServer(env: Record<string, string> = {}): Promise<RunningServer> {
  const dataDir = await mkdtemp(join(tmpdir(), 'velaro-'));
  const port = await freePort();
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
    env: { ...process.env, PORT: String(port), DATA_DIR: dataDir, ...env },
    stdio: ['ignore', 'ignore', 'pipe'],
  });
  let faults = '';
  server.stderr.on('data', (part) => {
    faults += part;
  });
  const ended = new Promise<void>((done) => server.on('close', () => done()));
  const address = `http://localhost:${port}`;

  async function stop() {
    server.kill();
    const forced = setTimeout(() => server.kill('SIGKILL'), 5_000);
    await ended;
    clearTimeout(forced);
    await rm(dataDir, { recursive: true, force: true });
  }

  const answers = () =>
    fetch(address).then(
      () => true,
      () => false,
    );
  const deadline = Date.now() + 30_000;
  while (!(await answers())) {
    if (server.exitCode !== null || Date.now() > deadline) {
      await stop();
      throw new Error(`the server does not start:\n${faults}`);
    }
    await new Promise((done) => setTimeout(done, 50));
  }
  return { address, faults: () => faults, stop };
}

/** Copies the built app for this run, so that a build of the meantime changes nothing; answers how to end it. */
export async function holdBuild(): Promise<() => Promise<void>> {
  const copy = await mkdtemp(join(tmpdir(), 'velaro-app-'));
  await cp('dist', copy, { recursive: true, filter: (path) => !/\.(br|gz)/.test(path) });
  process.env.BUILD_DIR = copy; // where servers look for it
  return () => rm(copy, { recursive: true, force: true });
}
